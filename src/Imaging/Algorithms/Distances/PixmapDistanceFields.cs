namespace Pexil.Imaging;

/// <summary>Distances to the nearest pixel of a kind, in images of any pixels.</summary>
public static class PixmapDistanceFields
{
    public static void DistanceTransform(this Pixmap<Int2D> pixmap) => EuclideanDistanceField.DistanceTransform(pixmap);
    public static void DistanceTransform(this Pixmap<Short2D> pixmap) => EuclideanDistanceField.DistanceTransform(pixmap);
    public static void DistanceTransform(this Pixmap<int> pixmap) => EuclideanDistanceField.DistanceTransform(pixmap);
    public static void DistanceTransform(this Pixmap<float> pixmap) => EuclideanDistanceField.DistanceTransform(pixmap);

    /// <summary>The way from each pixel to the nearest one for which the predicate holds.</summary>
    public static Pixmap<Int2D> DistanceField<T>(this Pixmap<T> pixmap, Func<T, bool> predicate)
    {
        var far = pixmap.Size * 2;
        var field = pixmap.Convert(value => predicate(value) ? default : far);
        field.DistanceTransform();
        return field;
    }

    /// <summary>Squared distances from all pixels whose number is not negative; that number is added.</summary>
    public static Pixmap<int> DistanceField<T>(this Pixmap<T> pixmap, Func<T, int> conversion)
    {
        var far = 4 * pixmap.Size.SquaredMagnitude;
        var field = pixmap.Convert(value => conversion(value) is >= 0 and var start ? start : far);
        field.DistanceTransform();
        return field;
    }

    /// <summary>Squared distances from all pixels whose number is not negative; that number is added.</summary>
    public static Pixmap<float> DistanceField<T>(this Pixmap<T> pixmap, Func<T, float> conversion)
    {
        var far = (float)pixmap.Size.SquaredMagnitude * 4;
        var field = pixmap.Convert(value => conversion(value) is >= 0 and var start ? start : far);
        field.DistanceTransform();
        return field;
    }

    /// <summary>
    /// The distance to the border of a shape in pixels of the source: positive outside, negative inside. The image may have another size,
    /// and be worked out on one that is larger still by the quality.
    /// </summary>
    public static Pixmap<float> SignedDistanceField<T>(this Pixmap<T> pixmap, Func<T, bool> predicate, float scale, float quality)
    {
        var size = pixmap.Size;
        var outSize = Int2D.Round((Vector2)size * scale);
        var workSize = Int2D.Max(Int2D.Round((Vector2)outSize * quality), size);

        var mask = pixmap.Convert(value => predicate(value) ? 0 : -1);
        mask.Resample(workSize.X, workSize.Y);
        var far = 4 * workSize.SquaredMagnitude;
        var toOutside = mask.Convert(value => value < 0 ? 0 : far);
        var toInside = mask.Convert(value => value < 0 ? far : 0);
        toOutside.DistanceTransform();
        toInside.DistanceTransform();

        var unit = (size.X / (float)workSize.X + size.Y / (float)workSize.Y) * 0.5f;
        var field = new Pixmap<float>(workSize);
        for (var i = 0; i < field.Count; i++)
            field.Pixels[i] = unit * (MathF.Sqrt(toInside.Pixels[i]) - Math.Max(MathF.Sqrt(toOutside.Pixels[i]) - 1, 0));
        field.Resample(outSize.X, outSize.Y);
        return field;
    }
}
