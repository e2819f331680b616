namespace Pexil.CrossPromo;

/// <summary>A range of numbers, whichever bound is named first.</summary>
public readonly record struct FloatInterval(float min, float max)
{
    public FloatInterval(float value) : this(value, value) { }

    public float min { get; } = Math.Min(min, max);
    public float max { get; } = Math.Max(min, max);

    public float GetRandomValue() => Chance.Between(min, max);

    public override string ToString() => FormattableString.Invariant($"[{min}, {max}]");
}
