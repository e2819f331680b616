using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Pexil.Engine;

/// <summary>Takes a drawing apart at its groups with an id.</summary>
internal static class PictureSplitter
{
    private static readonly HashSet<string> NotDrawn = ["defs", "title", "desc", "metadata"];

    public static IReadOnlyList<PicturePart> Split(Stream file, SKRect frame)
    {
        var root = XDocument.Load(file).Root!;
        var parts = new List<PicturePart>();
        var shapeRuns = new List<ShapeRun>();
        var pivots = new Dictionary<PicturePart, string>();
        Collect(root, null);

        var layers = new PictureLayer?[shapeRuns.Count];
        Parallel.For(0, shapeRuns.Count, i =>
        {
            var picture = SvgDrawing.Read(Filter(root, shapeRuns[i].Shapes)!.ToString(SaveOptions.DisableFormatting));
            if (Measure(picture, frame) is { } area) layers[i] = new(picture, area, frame, i);
        });
        for (var i = 0; i < shapeRuns.Count; i++)
            if (layers[i] is { } layer) shapeRuns[i].Part.Layers.Add(layer);

        // From the innermost out: a group without shapes of its own stands where the first group in it stands.
        foreach (var part in parts.AsEnumerable().Reverse())
        {
            if (pivots.TryGetValue(part, out var pivot))
            {
                var n = Array.ConvertAll(pivot.Split(' '), t => float.Parse(t, CultureInfo.InvariantCulture));
                part.Pivot = new(n[0] - frame.Left - frame.Width / 2, frame.Top + frame.Height / 2 - n[1]);
            }
            else if (part.Layers.Count > 0) part.Pivot = part.Bounds.Center;
            else if (parts.Find(p => p.Parent == part) is { } first) part.Pivot = first.Pivot;
        }

        return parts;

        void Collect(XElement element, PicturePart? part)
        {
            foreach (var child in element.Elements())
            {
                if (NotDrawn.Contains(child.Name.LocalName)) continue;
                if (IsPart(child))
                {
                    var inner = new PicturePart((string)child.Attribute("id")!, part);
                    if ((string?)child.Attribute("data-pivot") is { } pivot) pivots[inner] = pivot;
                    parts.Add(inner);
                    Collect(child, inner);
                }
                else if (child.Descendants().Any(IsPart)) Collect(child, part);
                else if (part is not null)
                {
                    if (shapeRuns.Count == 0 || shapeRuns[^1].Part != part) shapeRuns.Add(new(part, []));
                    shapeRuns[^1].Shapes.Add(child);
                }
            }
        }
    }

    private static bool IsPart(XElement e) => e.Name.LocalName == "g" && e.Attribute("id") is not null;

    private sealed record ShapeRun(PicturePart Part, HashSet<XElement> Shapes);

    /// <summary>The drawing with some of its shapes only.</summary>
    private static XElement? Filter(XElement element, HashSet<XElement> shapes)
    {
        if (shapes.Contains(element) || element.Name.LocalName == "defs") return new(element);
        var inner = element.Elements().Select(e => Filter(e, shapes)).Where(e => e is not null).ToArray();
        return inner.Length == 0 ? null : new(element.Name, element.Attributes(), inner);
    }

    /// <summary>The box of what can be seen, from the drawing's upper left corner; strokes and curves make it hard to reckon, so it is looked at.</summary>
    private static SKRect? Measure(SKPicture picture, SKRect frame)
    {
        const float scale = 0.5f;
        var width = (int)MathF.Ceiling(frame.Width * scale);
        var height = (int)MathF.Ceiling(frame.Height * scale);
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.Scale(scale);
            canvas.DrawPicture(picture);
        }

        var pixels = bitmap.GetPixelSpan();
        int left = width, right = -1, top = height, bottom = -1;
        for (var y = 0; y < height; y++)
        {
            var row = pixels.Slice(y * bitmap.RowBytes, width);
            var first = row.IndexOfAnyExcept((byte)0);
            if (first < 0) continue;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept((byte)0));
            top = Math.Min(top, y);
            bottom = y;
        }

        if (right < 0) return null;
        return new(left / scale, top / scale, (right + 1) / scale, (bottom + 1) / scale);
    }
}
