using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// What drawings in packs may hold. They must not reach beyond their own file, since reading them would ask other servers, or the child's
/// own files; nor may a small file take the time or the memory of a large one.
/// </summary>
internal static partial class DrawingRules
{
    /// <summary>For all drawings of a pack together: ten times what a lavish one needs.</summary>
    public const int MostShapes = 3000;

    // Svg.Skia follows nested and referenced elements by recursion: too many levels overflow the stack and end the game.
    private const int MostDepth = 100;
    private const float LargestPicture = 8192, LargestImage = 4096;

    // So many letters or pixels are as much work as one shape; a named group or a mask is as much as so many shapes. A named group may become
    // a part of its own, for which all definitions of the drawing are read again.
    private const int TextOfShape = 1000, PixelsOfShape = 4096, ShapesOfGroup = 20, ShapesOfMask = 200;

    [GeneratedRegex(@"stroke-dasharray(?!\s*:\s*none)", RegexOptions.IgnoreCase)]
    private static partial Regex Dashes { get; }

    [GeneratedRegex(@"url\([\s'""]*#([^)'""]*)", RegexOptions.IgnoreCase)]
    private static partial Regex OwnReference { get; }

    /// <summary>Refuses a drawing that breaks the rules. Returns how many shapes it draws, those that are shown again counted again.</summary>
    public static double Check(string name, byte[] svg)
    {
        PackRules.CheckLength(name, svg);
        try
        {
            using (var reader = XmlReader.Create(new MemoryStream(svg, writable: false), new() { DtdProcessing = DtdProcessing.Prohibit }))
                while (reader.Read()) CheckNode(reader);
            return Count(XDocument.Load(new MemoryStream(svg, writable: false)).Root!);
        }
        catch (Exception e) when (e is XmlException or FormatException)
        {
            throw new InvalidDataException($"The drawing '{name}' cannot be used: {e.Message}");
        }
    }

    private static void CheckNode(XmlReader reader)
    {
        if (reader.Depth > MostDepth) throw TooDeep();
        if (reader.NodeType == XmlNodeType.ProcessingInstruction) throw new XmlException("it names another file");
        if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA) CheckStyle(reader.Value);
        if (reader.NodeType != XmlNodeType.Element) return;
        if (reader is { Depth: 0, LocalName: not "svg" }) throw new XmlException($"it is no drawing but '{reader.LocalName}'");
        if (reader.LocalName is "filter" or "marker" or "pattern") throw TooSlow($"a {reader.LocalName}");
        while (reader.MoveToNextAttribute())
        {
            CheckStyle(reader.Value);
            if (reader is { LocalName: "stroke-dasharray", Value: not "none" }) throw TooSlow("a dashed line");
            if (reader.LocalName == "viewBox") CheckSize(reader.Value);
            if (reader.LocalName == "base" || reader.LocalName is "href" or "src" && !IsOwn(reader.Value)) throw new XmlException($"it refers to '{reader.Value}'");
        }
    }

    private static bool IsOwn(string address) =>
        address.StartsWith('#') || address.StartsWith("data:image/png;", StringComparison.Ordinal) || address.StartsWith("data:image/jpeg;", StringComparison.Ordinal);

    private static void CheckStyle(string text)
    {
        if (text.Contains('\\')) throw new XmlException("its style may name another file");
        if (Dashes.IsMatch(text)) throw TooSlow("a dashed line");
        for (var at = 0; (at = text.IndexOf("url(", at, StringComparison.OrdinalIgnoreCase)) >= 0;)
        {
            at += 4;
            if (!text.AsSpan(at).TrimStart(" \t\r\n'\"").StartsWith("#")) throw new XmlException("its style refers to another file");
        }
    }

    private static void CheckSize(string box)
    {
        foreach (var number in box.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries))
            if (!float.TryParse(number, CultureInfo.InvariantCulture, out var n) || !(MathF.Abs(n) <= LargestPicture)) throw new XmlException($"its size is '{box}'");
    }

    private static double Count(XElement root)
    {
        var named = root.Descendants().Where(e => e.Attribute("id") is not null).ToLookup(e => e.Attribute("id")!.Value);
        // Of each element: the shapes that it draws, and how deep what it holds and shows goes. Nothing while it is being counted.
        var counts = new Dictionary<XElement, (double Shapes, int Depth)?>();
        return CountElement(root, 0).Shapes;

        (double Shapes, int Depth) CountElement(XElement e, int depth)
        {
            if (counts.TryGetValue(e, out var known)) return known ?? throw new XmlException("something in it shows itself");
            if (depth > MostDepth) throw TooDeep();
            counts[e] = null;
            double shapes = e.Name.LocalName == "mask" ? ShapesOfMask : e.Name.LocalName == "g" && e.Attribute("id") is not null ? ShapesOfGroup : 1;
            var inner = 0;
            if (e.Name.LocalName == "style") CheckSheet(e.Value);
            foreach (var text in e.Nodes().OfType<XText>()) shapes += text.Value.Length / TextOfShape;
            foreach (var a in e.Attributes())
            {
                if (a.Value.StartsWith("data:", StringComparison.Ordinal)) shapes += PixelsIn(a.Value) / PixelsOfShape;
                else shapes += a.Value.Length / TextOfShape;
                if (a.Name.LocalName == "href" && a.Value.StartsWith('#')) Add(named[a.Value[1..]].FirstOrDefault());
                foreach (Match m in OwnReference.Matches(a.Value)) Add(named[m.Groups[1].Value.Trim()].FirstOrDefault());
            }

            foreach (var child in e.Elements()) Add(child);
            if (inner > MostDepth) throw TooDeep();
            counts[e] = (shapes, inner + 1);
            return (shapes, inner + 1);

            void Add(XElement? shown)
            {
                if (shown is null) return;
                var more = CountElement(shown, depth + 1);
                (shapes, inner) = (shapes + more.Shapes, Math.Max(inner, more.Depth));
            }
        }

        // A style sheet applies to any number of shapes, so what it refers to cannot be counted: only gradients are allowed.
        void CheckSheet(string text)
        {
            if (text.Contains('@')) throw new XmlException("its style holds more than plain rules");
            foreach (Match m in OwnReference.Matches(text))
                if (named[m.Groups[1].Value.Trim()].Any(e => !e.Name.LocalName.EndsWith("Gradient", StringComparison.Ordinal)))
                    throw new XmlException("its style refers to more than colours");
        }
    }

    private static XmlException TooDeep() => new("too much lies within each other");
    private static XmlException TooSlow(string what) => new($"{what} takes too long");

    // A small file may hold an image that fills the memory.
    private static double PixelsIn(string address)
    {
        using var image = SKCodec.Create(new MemoryStream(Convert.FromBase64String(address[(address.IndexOf(',') + 1)..])));
        if (image is null || Math.Max(image.Info.Width, image.Info.Height) > LargestImage) throw new FormatException("an image in it is too large, or none");
        return (double)image.Info.Width * image.Info.Height;
    }
}
