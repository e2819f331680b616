namespace Pexil.Scenarios;

/// <summary>
/// Puts a copy of the line's object in the place of each object below the line, or under it with the word "children".
/// The letters of the first word say what a copy takes from there: place, rotation, size, tag, layer, animations.
/// </summary>
internal sealed class StageClone : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        var (flags, asChildren) = (ArgAt(args, 0), ArgsContain(args, "children"));
        foreach (var (target, text) in Targets().ToArray())
        {
            var prototype = MainObject<SceneObject>() ?? throw new InvalidOperationException($"'{commandName}' has no object to copy");
            var copy = prototype.Copy(prototype.Transform.Parent);
            copy.Name = commandName == "clone" ? prototype.Name : target.Name;
            if (commandName == "cloneB") copy.Add<CloneBDerivativeController>().Init(prototype);
            if (flags.Contains('T')) copy.Tag = target.Tag;
            if (flags.Contains('L')) copy.Layer = target.Layer;
            if (flags.Contains('A')) CopyAnimations(target, copy);

            copy.Transform.SetParent(asChildren ? target.Transform : target.Transform.Parent);
            Place(copy.Transform, asChildren ? null : target.Transform, flags);
            if (!asChildren) target.Destroy();
            if (text.Contains(":=", StringComparison.Ordinal)) ParentStage!.AssignVariable(text, copy);
        }
    }

    // On a line such as "{copy} := <../Tail>" the variable receives the copy; the object to replace is the one that is written there.
    private IEnumerable<(SceneObject, string Text)> Targets() => Source.Subentries.SelectMany(entry =>
        IterateGroup<SceneObject>(entry.ValueData.Contains(":=", StringComparison.Ordinal) ? entry.ObjectData : SubstituteObj(entry), useGroup: true)
            .Select(o => (o, entry.ValueData.Trim())));

    private static void Place(Transform copy, Transform? model, string flags)
    {
        if (flags.Contains('P')) copy.LocalPosition = model?.LocalPosition ?? Vector3.Zero;
        if (flags.Contains('R')) copy.LocalRotation = model?.LocalRotation ?? Quaternion.Identity;
        if (flags.Contains('S')) copy.LocalScale = model?.LocalScale ?? Vector3.One;
    }

    private static void CopyAnimations(SceneObject from, SceneObject to)
    {
        if (from.Get<ClipPlayer>() is { } clips)
        {
            var player = to.Get<ClipPlayer>();
            if (player is null) (player = to.Add<ClipPlayer>()).PlaysAtOnce = clips.PlaysAtOnce;
            foreach (var state in clips.States) player.Add(state.Clip, state.Name).Wrap = state.Wrap;
        }

        if (from.Get<Animator>() is { } animator && to.Get<Animator>() is null) to.Add<Animator>().Speed = animator.Speed;
    }
}

/// <summary>Shows and hides its object together with another, and then looks like it.</summary>
public sealed class CloneBDerivativeController : Component
{
    private const string Shader = "VemoUber/RGB+A/TC/Blend: Alpha";

    private Renderer? sourceRenderer, distanceRenderer;
    private bool lastState;

    public void Init(SceneObject? followed)
    {
        (sourceRenderer, distanceRenderer) = (Owner.Get<Renderer>(), followed.Live()?.Get<Renderer>());
        if (sourceRenderer is not null && distanceRenderer is not null)
        {
            var clear = new Material(Shader) { Color = Color.White with { A = 0 } };
            // An ordinary picture has no material of its own, and would get lost behind the clear one.
            var materials = sourceRenderer.SharedMaterials is { Length: > 0 } several ? several.Reverse() : [sourceRenderer.SharedMaterial!];
            sourceRenderer.SharedMaterials = [clear, .. materials];
            lastState = true;
        }

        Frame();
    }

    protected override void Frame()
    {
        if (!sourceRenderer.IsLive() || !distanceRenderer.IsLive())
        {
            Destroy();
            return;
        }

        if (distanceRenderer.IsEnabled == lastState) return;
        sourceRenderer.IsEnabled = lastState = distanceRenderer.IsEnabled;
        if (distanceRenderer.SharedMaterial is { } look) sourceRenderer.SharedMaterials = [look, .. sourceRenderer.SharedMaterials.Skip(1)];
    }
}
