using System.Globalization;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace Pexil.Engine;

/// <summary>A vector drawing from assets/pictures. Its file is read when it is first shown, or before that in the background.</summary>
public sealed class Picture : Texture
{
    private readonly SKRect frame;
    private readonly float detail;
    private readonly Lazy<Artwork> whole;
    private readonly Lazy<IReadOnlyList<PicturePart>> parts;

    internal Picture(string address, Func<Stream> open, Func<SKPicture?>? ready = null)
    {
        Name = address;
        (frame, detail) = ReadHead(address, open);
        whole = new(() => Named(() =>
        {
            var area = SKRect.Create(frame.Width, frame.Height);
            if (ready?.Invoke() is { } drawing) return new(area, canvas => canvas.DrawPicture(drawing));
            using var reader = new StreamReader(open());
            return Draw(reader.ReadToEnd(), area);
        }));
        parts = new(() => Named(() =>
        {
            using var stream = open();
            return PictureSplitter.Split(stream, frame);
        }));
    }

    private T Named<T>(Func<T> read)
    {
        try
        {
            return read();
        }
        catch (XmlException e)
        {
            throw new ContentException(Name, "svg", e.Message);
        }
    }

    /// <summary>The drawing's own size; one of its units is one unit of the world, unless its renderer says otherwise.</summary>
    public Vector2 Size => new(frame.Width, frame.Height);

    public override int Width => (int)frame.Width;
    public override int Height => (int)frame.Height;

    /// <summary>The groups with an id, in drawing order: those behind come first.</summary>
    public IReadOnlyList<PicturePart> Parts => parts.Value;

    internal static Picture? Load(string address) =>
        Assets.File("pictures", address) is { } file ? new(address, () => File.OpenRead(file), () => ReadyDrawings.Find(address, file)) : null;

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
        return !whole.IsValueCreated && DrawnAhead.Notes(this, scale, alone) ? null : Whole.Image(scale, alone);
    }

    public override Color Sample(Vector2 uv, bool blended = true) => whole.Value.Sample(uv, blended);

    /// <summary>An artwork that shows an area of a drawing, measured from the drawing's upper left corner.</summary>
    internal static Artwork Draw(string svg, SKRect area)
    {
        var picture = Read(svg);
        return new(area, canvas => canvas.DrawPicture(picture));
    }

    internal static SKPicture Read(string svg)
    {
        using var reader = new SKSvg();
        var read = reader.FromSvg(svg) ?? throw new FormatException("this is no drawing");
        // The reader disposes of the picture that it has read, but not of a recording of it.
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(read.CullRect).DrawPicture(read);
        return recorder.EndRecording();
    }

    // Large soft areas say data-detail="0.5": half as many pixels as on the screen are enough, and come sooner.
    private static (SKRect Frame, float Detail) ReadHead(string address, Func<Stream> open)
    {
        using var stream = open();
        using var reader = XmlReader.Create(stream, new() { DtdProcessing = DtdProcessing.Ignore });
        reader.MoveToContent();
        if (reader.GetAttribute("viewBox")?.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries) is not { Length: 4 } box)
            throw new ContentException(address, "svg", "a drawing needs a viewBox");
        var n = Array.ConvertAll(box, t => float.Parse(t, CultureInfo.InvariantCulture));
        return (SKRect.Create(n[0], n[1], n[2], n[3]), float.Parse(reader.GetAttribute("data-detail") ?? "1", CultureInfo.InvariantCulture));
    }
}
