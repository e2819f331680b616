using SkiaSharp;

namespace Pexil.Engine;

/// <summary>A vector drawing from assets/pictures. It is read when it is first shown, or before that in the background.</summary>
public sealed class Picture : Texture
{
    private readonly SKRect frame;
    private readonly float detail;
    private readonly Lazy<Artwork> whole;
    private readonly Lazy<IReadOnlyList<PicturePart>> parts;

    internal Picture(string address, IDrawing drawing)
    {
        Name = address;
        (frame, detail) = (drawing.Frame, drawing.Detail);
        whole = new(() =>
        {
            var recording = drawing.ReadWhole();
            return new(SKRect.Create(frame.Width, frame.Height), canvas => canvas.DrawPicture(recording));
        });
        parts = new(drawing.ReadParts);
    }

    /// <summary>The drawing's own size; one of its units is one unit of the world, unless its renderer says otherwise.</summary>
    public Vector2 Size => new(frame.Width, frame.Height);

    public override int Width => (int)frame.Width;
    public override int Height => (int)frame.Height;

    /// <summary>The groups with an id, in drawing order: those behind come first.</summary>
    public IReadOnlyList<PicturePart> Parts => parts.Value;

    internal static Picture? Load(string address) =>
        Assets.File("pictures", address) is { } file ? new(address, ReadyDrawings.Find(address, file)) : null;

    /// <summary>Reads pictures in the background, so that showing them later does not wait for their files.</summary>
    public static Task Prepare(IEnumerable<string> addresses, bool inParts = false)
    {
        var pictures = addresses.Select(Assets.Find<Picture>).OfType<Picture>().ToArray();
        return Task.Run(() => Parallel.ForEach(pictures, new() { MaxDegreeOfParallelism = 2 }, picture =>
        {
            if (inParts) _ = picture.parts.Value;
            else _ = picture.whole.Value;
        }));
    }

    /// <summary>All of it; the file is read now if nobody did before.</summary>
    internal Artwork Whole => whole.Value;

    /// <summary>Draws all of it in its own size, from the canvas's origin.</summary>
    public void DrawOn(SKCanvas canvas) => Whole.DrawOn(canvas);

    internal override Pixels? Image(float scale, bool alone = false)
    {
        scale = Artwork.Limit(scale * detail, frame.Width, frame.Height);
        return !whole.IsValueCreated && DrawnAhead.Postpones(this, scale, alone) ? null : Whole.Image(scale, alone);
    }

    public override Color Sample(Vector2 uv, bool blended = true) => whole.Value.Sample(uv, blended);
}
