namespace Pexil.Game;

/// <summary>Shares the parts of the picture out among the boxes: a group for each, the largest part in the first.</summary>
public sealed class PEX_DetaliPickByLetter : MachineAction
{
    public In<SceneObject> PartsParent = new();
    public In<int> LetterNum = new(), PersKey = new();

    /// <summary>How a part behaves.</summary>
    public MachineGraph Detal = null!;

    public override void OnEnter()
    {
        Finish();
        if (PartsParent.Value is not { } parent) return;
        var byLetters = RoundNames.ByLetters;
        var word = RoundNames.SpellingOf(LetterNum.Value, PersKey.Value, byLetters);
        var groups = word.Count - (word.Contains(RoundNames.Dash) ? 1 : 0) - (word.Contains(" ") ? 1 : 0);
        var parts = parent.Transform.Children.Where(c => !c.IsDestroyed).ToList();
        foreach (var part in parts) Prepare(part);
        parts = [.. parts.OrderByDescending(p => p.Get<Renderer>()?.Bounds.Size.Length() ?? 0)];
        if (groups > 0) Distribute(parent, parts, groups);
        parent.IsOn = false;
    }

    private void Prepare(SceneObject part)
    {
        part.GetOrAdd<StateMachine>().Graph = Detal;
        part.GetOrAdd<BoxCollider>();
        if (part.Get<Renderer>() is { } renderer) renderer.IsEnabled = true;
    }

    private static void Distribute(SceneObject parent, List<SceneObject> parts, int groups)
    {
        var (partsToShare, next) = (parts.Count - 1, 1);
        for (var i = 0; i < groups; i++)
        {
            var group = new SceneObject($"{i}", parent.Transform).Transform;
            if (i == 0 && parts.Count > 0) Move(parts[0], group);
            var isLast = i == groups - 1;
            var end = (int)MathF.Floor((float)partsToShare / groups * (i + 1) + 0.01f) + (isLast ? 0 : 1);
            for (; next < Math.Min(end, parts.Count); next++) Move(parts[next], group);
            if (isLast && parts.Count > 1) Move(parts[^1], group);
        }

        static void Move(SceneObject part, Transform group) => part.Transform.SetParent(group, keepWorld: false);
    }
}

/// <summary>Takes the picture apart. It does not end by itself.</summary>
public sealed class Detali_Unpack_Starter : MachineAction
{
    public In<SceneObject> Par = new();

    public override void OnEnter() => Par.Value?.Get<Detali_Storing>()?.UnPack();
}

/// <summary>Puts a part in its place: the picture's own part is shown there, and the dragged one goes, with the silhouette.</summary>
public sealed class Detali_Action_End : MachineAction
{
    public In<SceneObject> Detal = new(), Pers = new();

    public override void OnEnter()
    {
        Finish();
        if (Detal.Value is not { } part) return;
        var name = part.Name;
        part.Destroy();
        Pers.Value?.FindChild(name + RoundNames.Copy)?.Destroy();
        if (Pers.Value?.FindChild(name)?.Get<Renderer>() is { } renderer) renderer.IsEnabled = true;
    }
}

/// <summary>Throws an object to its goal.</summary>
public sealed class PEX_DetalMoveByCurve : GameAction
{
    private Arc arc;

    // Goes on when the state is entered again: an object flies only once, and from then on is at its goal at once.
    private float time;

    public In<Vector3> TargetPosition = new();
    public In<float> Gravity = new();
    public Out<float> StoreTime = new();

    public override void OnEnter()
    {
        if (Object is not { } o || MainCamera is not { } camera)
        {
            Finish();
            return;
        }

        arc = new(o.Transform.Position, TargetPosition.Value, Gravity.Value, camera);
        StoreTime.Value = arc.Duration;
    }

    public override void OnUpdate()
    {
        time += Clock.Delta;
        var isOver = time > arc.Duration;
        if (Object is { } o) o.Transform.Position = isOver ? TargetPosition.Value : arc.At(time);
        if (isOver || Object is null) Finish();
    }
}
