namespace Pexil.Engine;

/// <summary>Reads an object's name, world position or world scale.</summary>
public sealed class ReadAction : MachineAction
{
    public In<SceneObject> Of = new();
    public Out<string> Name = new();
    public Out<Vector3> Position = new();
    public Out<Vector3> Scale = new();

    public override void OnEnter()
    {
        Finish();
        if (Of.Value is not { } o) return;
        Name.Value = o.Name;
        Position.Value = o.Transform.Position;
        Scale.Value = o.Transform.WorldScale;
    }
}

/// <summary>Counts an object's children.</summary>
public sealed class CountAction : MachineAction
{
    public In<SceneObject> Of = new();
    public Out<int> To = new();

    public override void OnEnter()
    {
        Finish();
        if (Of.Value is { } o) To.Value = o.Transform.Children.Count(c => !c.IsDestroyed);
    }
}

/// <summary>The n-th child, or any one; null if there is none.</summary>
public sealed class ChildAction : MachineAction
{
    public In<SceneObject> Of = new();
    public In<int> Number = new();
    public bool Random;
    public Out<SceneObject> To = new();

    public override void OnEnter()
    {
        Finish();
        if (Of.Value is not { } o) return;
        var children = o.Transform.Children.Where(c => !c.IsDestroyed).ToList();
        To.Value = children.Count == 0 ? null : Random ? Chance.OneOf(children) : children.ElementAtOrDefault(Number.Value);
    }
}

/// <summary>Puts an object under another without moving it in the world.</summary>
public sealed class ParentAction : MachineAction
{
    public In<SceneObject> Of = new();
    public In<SceneObject> To = new();

    public override void OnEnter()
    {
        Finish();
        if (Of.Value is { } o && To.Value is { } parent) o.Transform.SetParent(parent.Transform);
    }
}

/// <summary>Switches one component on or off.</summary>
public sealed class EnableAction : MachineAction
{
    public In<SceneObject> Of = new();
    public string Component = "";
    public bool On = true;

    public override void OnEnter()
    {
        Finish();
        if (Of.Value is not { } o) return;
        foreach (var component in o.Components)
            for (var type = component.GetType(); type != typeof(Component) && type is not null; type = type.BaseType)
                if (type.Name == Component) component.IsEnabled = On;
    }
}

/// <summary>What <see cref="PlaceAction"/> and <see cref="TweenAction"/> share: which value of an object they change, and where to.</summary>
public abstract class PlacementAction : MachineAction
{
    public In<SceneObject> Of = new();

    /// <summary>World values, unless <see cref="Local"/> is set; a turn in degrees. A scale is always local.</summary>
    public In<Vector3> Position = new(), Rotation = new(), Scale = new();

    /// <summary>The axes that change; the others stay.</summary>
    public string Axes = "xyz";

    public bool Local;

    /// <summary>The value is added to the present one.</summary>
    public bool By;

    protected (Vector3 From, Vector3 To, Action<Vector3> Set)? Plan()
    {
        if (Of.Value is not { } o) return null;
        var t = o.Transform;
        if (Position.IsSet) return Local ? PlanAxes(t.LocalPosition, Position, v => t.LocalPosition = v) : PlanAxes(t.Position, Position, v => t.Position = v);
        if (Rotation.IsSet) return Local ? PlanAxes(t.LocalDegrees, Rotation, v => t.LocalDegrees = v) : PlanAxes(t.Degrees, Rotation, v => t.Degrees = v);
        return PlanAxes(t.LocalScale, Scale, v => t.LocalScale = v);
    }

    private (Vector3, Vector3, Action<Vector3>) PlanAxes(Vector3 from, In<Vector3> value, Action<Vector3> set)
    {
        var to = from;
        var amounts = value.Value;
        for (var i = 0; i < 3; i++)
            if (Axes.Contains("xyz"[i])) to[i] = By ? from[i] + amounts[i] : amounts[i];
        return (from, to, set);
    }
}

/// <summary>Puts an object somewhere, at once.</summary>
public sealed class PlaceAction : PlacementAction
{
    public override void OnEnter()
    {
        Finish();
        if (Plan() is var (_, to, set)) set(to);
    }
}

/// <summary>Moves, turns or scales an object over some seconds. It stays where it is when the state is left.</summary>
public sealed class TweenAction : PlacementAction
{
    public In<float> Seconds = new();
    public Ease Ease = Ease.InOutQuad;

    /// <summary>Runs so many times; with <see cref="Return"/> there and back counts as one.</summary>
    public int Times = 1;

    public bool Return;
    public MachineEvent Then;

    private (Vector3 From, Vector3 To, Action<Vector3> Set)? plan;
    private float time;

    public override void OnEnter()
    {
        time = 0;
        plan = Plan();
        if (plan is null) Finish();
    }

    public override void OnUpdate()
    {
        if (plan is not var (from, to, set) || Of.Value is null)
        {
            Finish();
            return;
        }

        time += Clock.Delta;
        var part = Seconds.Value <= 0 ? Times : time / Seconds.Value;
        var isOver = part >= Times - 1e-4f;
        var round = isOver ? 1 : part % 1;
        if (Return) round = 1 - MathF.Abs(1 - round * 2);
        set(from + (to - from) * Ease.At(round));
        if (!isOver) return;
        Finish();
        Raise(Then);
    }
}
