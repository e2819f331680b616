namespace Pexil.Imaging;

/// <summary>Works out in place how far the nearest feature lies from each pixel.</summary>
public static class EuclideanDistanceField
{
    /// <summary>Pixels hold the way to the nearest feature found, zero in a feature itself. The result is a close approximation.</summary>
    public static void DistanceTransform(Pixmap<Int2D> pixmap) => VectorPropagation.Run<Int2D, IntOffsets>(pixmap);
    public static void DistanceTransform(Pixmap<Short2D> pixmap) => VectorPropagation.Run<Short2D, ShortOffsets>(pixmap);

    /// <summary>Pixels hold squared distances. Exact where all start as zero or far away.</summary>
    public static void DistanceTransform(Pixmap<int> pixmap) => IntegerDistances.Run(pixmap);

    /// <summary>Pixels hold squared distances, or any finite values to measure from.</summary>
    public static void DistanceTransform(Pixmap<float> pixmap) => FloatDistances.Run(pixmap);
}
