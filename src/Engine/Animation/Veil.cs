namespace Pexil.Engine;

/// <summary>Covers what lies behind it while somebody is asked something. Loops stand still there: none of it need be drawn anew.</summary>
public sealed class Veil : Component
{
    private static readonly List<Veil> All = [];

    static Veil() => Statics.Begin(All.Clear);

    /// <summary>Whether a veil lies before an object. Whatever moves by itself all the time should ask, and stand still behind one.</summary>
    public static bool Covers(Transform t)
    {
        foreach (var veil in All)
            if (t.Position.Z > veil.Transform.Position.Z) return true;
        return false;
    }

    protected internal override void Enabled() => All.Add(this);

    protected internal override void Disabled() => All.Remove(this);
}
