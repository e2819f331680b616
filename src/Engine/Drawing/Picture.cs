using System.Globalization;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace Pexil.Engine;

/// <summary>A vector drawing from assets/pictures. Its file is read when it is first shown.</summary>
public sealed class Picture : Texture
{
    private readonly string file;
    private readonly SKRect frame;
    private Artwork? whole;

    private Picture(string address, string file)
    {
        Name = address;
        this.file = file;
        frame = ReadFrame(file);
    }

    /// <summary>The drawing's own size; one of its units is one unit of the world, unless its renderer says otherwise.</summary>
    public Vector2 Size => new(frame.Width, frame.Height);

    public override int Width => (int)frame.Width;
    public override int Height => (int)frame.Height;

    internal static Picture? Load(string address) => Assets.File("pictures", address) is { } file ? new(address, file) : null;

    internal override SKImage? Image(float scale) => (whole ??= Read()).Image(scale);

    private Artwork Read()
    {
        using var svg = new SKSvg();
        // The picture outlives its reader.
        using var read = svg.Load(file) ?? throw new ContentException(file, "file", "this is no drawing");
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(read.CullRect).DrawPicture(read);
        var picture = recorder.EndRecording();
        var offset = new SKPoint(-picture.CullRect.Left, -picture.CullRect.Top);
        return new(SKRect.Create(frame.Width, frame.Height), canvas => canvas.DrawPicture(picture, offset));
    }

    private static SKRect ReadFrame(string file)
    {
        using var reader = XmlReader.Create(file, new() { DtdProcessing = DtdProcessing.Ignore });
        reader.MoveToContent();
        if (reader.GetAttribute("viewBox")?.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries) is not { Length: 4 } box)
            throw new ContentException(file, "svg", "a drawing needs a viewBox");
        var n = Array.ConvertAll(box, t => float.Parse(t, CultureInfo.InvariantCulture));
        return SKRect.Create(n[0], n[1], n[2], n[3]);
    }
}
