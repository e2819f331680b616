namespace Pexil.Imaging;

/// <summary>
/// A weighted sum of pixels that becomes a pixel again. The algorithms are written over this interface: with a struct for it,
/// the compiler makes a version for each pixel type in which no call is left.
/// </summary>
public interface ISum<T>
{
    void Reset();

    /// <summary>Starts anew with one value.</summary>
    void Set(in T value, float weight);

    void Add(in T value, float weight);

    /// <summary>Makes a pixel of the sum times the weight; the sum stays as it is.</summary>
    void SetTo(ref T value, float weight);

    /// <summary>As <see cref="SetTo"/>, on top of what the pixel holds. Only the whole is rounded.</summary>
    void AddTo(ref T value, float weight);
}
