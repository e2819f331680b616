namespace Pexil.Imaging;

/// <summary>The arithmetic of one pixel type. Derive from it to blur, resample or dither pixels of your own.</summary>
public abstract class Accumulator<T> : ISum<T>
{
    public abstract void Reset();
    public abstract void Set(in T value, float weight);
    public abstract void Add(in T value, float weight);
    public abstract void SetTo(ref T value, float weight);
    public abstract void AddTo(ref T value, float weight);

    /// <summary>Prepares a value for a cast to a whole number, which then rounds it, halves away from zero.</summary>
    protected static float PreRound(float value) => Rounding.PreRound(value);
    protected static double PreRound(double value) => Rounding.PreRound(value);
    protected static float PreRound(float value, float min, float max) => Rounding.PreRound(value, min, max);
    protected static double PreRound(double value, double min, double max) => Rounding.PreRound(value, min, max);

    /// <summary>Runs an algorithm with the sum in its most direct form, which for the types of this library is a struct.</summary>
    internal virtual void Run<TWork>(TWork work) where TWork : ISumWork<T>
    {
        var sum = this;
        work.Run(ref sum);
    }
}

/// <summary>The accumulator of a sum that is kept in a struct.</summary>
public abstract class Accumulator<T, TSum> : Accumulator<T> where TSum : struct, ISum<T>
{
    private TSum accumulated;

    public sealed override void Reset() => accumulated.Reset();
    public sealed override void Set(in T value, float weight) => accumulated.Set(value, weight);
    public sealed override void Add(in T value, float weight) => accumulated.Add(value, weight);
    public sealed override void SetTo(ref T value, float weight) => accumulated.SetTo(ref value, weight);
    public sealed override void AddTo(ref T value, float weight) => accumulated.AddTo(ref value, weight);

    internal sealed override void Run<TWork>(TWork work) => work.Run(ref accumulated);
}

/// <summary>An algorithm that waits for its sum.</summary>
internal interface ISumWork<T>
{
    void Run<TSum>(ref TSum sum) where TSum : ISum<T>;
}
