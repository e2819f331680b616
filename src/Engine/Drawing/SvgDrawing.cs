using System.Globalization;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace Pexil.Engine;

/// <summary>A drawing in an SVG file.</summary>
internal sealed class SvgDrawing : IDrawing
{
    private readonly string address;
    private readonly Func<Stream> open;

    public SvgDrawing(string address, Func<Stream> open)
    {
        (this.address, this.open) = (address, open);
        (Frame, Detail) = FromFile(ReadHead);
    }

    public SKRect Frame { get; }
    public float Detail { get; }

    public SKPicture ReadWhole() => FromFile(stream =>
    {
        using var reader = new StreamReader(stream);
        return Read(reader.ReadToEnd());
    });

    public IReadOnlyList<PicturePart> ReadParts() => FromFile(stream => PictureSplitter.Split(stream, Frame));

    public static SKPicture Read(string svg)
    {
        using var reader = new SKSvg();
        var picture = reader.FromSvg(svg) ?? throw new FormatException("this is no drawing");
        // The reader disposes of the picture that it has read, but not of a recording of it.
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(picture.CullRect).DrawPicture(picture);
        return recorder.EndRecording();
    }

    private (SKRect Frame, float Detail) ReadHead(Stream stream)
    {
        using var reader = XmlReader.Create(stream, new() { DtdProcessing = DtdProcessing.Ignore });
        reader.MoveToContent();
        if (reader.GetAttribute("viewBox")?.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries) is not { Length: 4 } box)
            throw new ContentException(address, "svg", "a drawing needs a viewBox");
        var n = Array.ConvertAll(box, Number);
        // Large soft areas say data-detail="0.5": half as many pixels as on the screen are enough, and come sooner.
        return (SKRect.Create(n[0], n[1], n[2], n[3]), Number(reader.GetAttribute("data-detail") ?? "1"));
    }

    private T FromFile<T>(Func<Stream, T> read)
    {
        try
        {
            using var stream = open();
            return read(stream);
        }
        catch (XmlException e)
        {
            throw new ContentException(address, "svg", e.Message);
        }
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
