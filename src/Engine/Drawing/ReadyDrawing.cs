using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// A prepared drawing. Its file holds the frame, then the whole and each part's layers as Skia's own pictures, and in the end a mark. Somebody may
/// build the game while it runs: what can no longer be read is read from the SVG file.
/// </summary>
internal sealed class ReadyDrawing : IDrawing
{
    // To be changed with the file's form: a file from another version of the game ends otherwise, and so does one that was cut short.
    private const uint Mark = 0x5058_0001;

    private readonly string path;
    private readonly Func<IDrawing> source;

    public ReadyDrawing(string path, Func<IDrawing> source)
    {
        (this.path, this.source) = (path, source);
        using var from = Open();
        (Frame, Detail) = ReadHead(from);
    }

    public SKRect Frame { get; }
    public float Detail { get; }

    public static void Write(BinaryWriter to, IDrawing drawing)
    {
        WriteArea(to, drawing.Frame);
        to.Write(drawing.Detail);
        WritePicture(to, drawing.ReadWhole());
        var parts = drawing.ReadParts().ToList();
        to.Write(parts.Count);
        foreach (var part in parts)
        {
            to.Write(part.Name);
            to.Write(part.Parent is null ? -1 : parts.IndexOf(part.Parent));
            to.Write(part.Pivot.X);
            to.Write(part.Pivot.Y);
            to.Write(part.Layers.Count);
            foreach (var layer in part.Layers)
            {
                to.Write(layer.Order);
                WriteArea(to, layer.Area);
                WritePicture(to, layer.Picture);
            }
        }

        to.Write(Mark);
    }

    public SKPicture ReadWhole() => Read(ReadPicture, svg => svg.ReadWhole());

    public IReadOnlyList<PicturePart> ReadParts() => Read(ReadParts, svg => svg.ReadParts());

    private PicturePart[] ReadParts(BinaryReader from)
    {
        var wholeLength = from.ReadInt32();
        from.BaseStream.Position += wholeLength;
        var parts = new PicturePart[from.ReadInt32()];
        for (var i = 0; i < parts.Length; i++)
        {
            var (name, parent) = (from.ReadString(), from.ReadInt32());
            parts[i] = new(name, parent < 0 ? null : parts[parent]) { Pivot = new(from.ReadSingle(), from.ReadSingle()) };
            for (var layers = from.ReadInt32(); layers > 0; layers--)
            {
                var (order, area) = (from.ReadInt32(), ReadArea(from));
                parts[i].Layers.Add(new(ReadPicture(from), area, Frame, order));
            }
        }

        return parts;
    }

    private T Read<T>(Func<BinaryReader, T> read, Func<IDrawing, T> readSource)
    {
        try
        {
            using var from = Open();
            ReadHead(from);
            return read(from);
        }
        catch (Exception)
        {
            return readSource(source());
        }
    }

    private BinaryReader Open()
    {
        var content = File.ReadAllBytes(path);
        if (content.Length < sizeof(uint) || BitConverter.ToUInt32(content, content.Length - sizeof(uint)) != Mark)
            throw new InvalidDataException($"{path} is no drawing of this version");
        return new(new MemoryStream(content));
    }

    private static (SKRect Frame, float Detail) ReadHead(BinaryReader from) => (ReadArea(from), from.ReadSingle());

    private static void WriteArea(BinaryWriter to, SKRect area)
    {
        foreach (var side in (ReadOnlySpan<float>)[area.Left, area.Top, area.Right, area.Bottom]) to.Write(side);
    }

    private static SKRect ReadArea(BinaryReader from) => new(from.ReadSingle(), from.ReadSingle(), from.ReadSingle(), from.ReadSingle());

    private static void WritePicture(BinaryWriter to, SKPicture picture)
    {
        using var data = picture.Serialize();
        to.Write((int)data.Size);
        to.Write(data.AsSpan());
    }

    private static SKPicture ReadPicture(BinaryReader from) =>
        SKPicture.Deserialize(from.ReadBytes(from.ReadInt32())) ?? throw new InvalidDataException("Skia cannot read this picture");
}
