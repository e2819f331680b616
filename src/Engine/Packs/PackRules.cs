using System.Globalization;
using System.Xml;
using SkiaSharp;

namespace Pexil.Engine;

/// <summary>A component that packs may name, but not with everything that could stand in its fields.</summary>
public interface IPackable
{
    /// <summary>What is wrong with them; nothing, if they may come from outside.</summary>
    string? FindFault();
}

/// <summary>What may stand in a pack. It comes from outside: it shows, sounds and can be touched, but does nothing of its own accord.</summary>
public static class PackRules
{
    internal const int MostEntries = 1000;
    internal const long MostPackedBytes = 32 << 20, MostBytes = 64 << 20;
    private const float LargestPicture = 8192, LargestImage = 4096;

    private static readonly HashSet<Type> Components =
    [
        typeof(UIRect), typeof(PictureRenderer), typeof(TextRenderer), typeof(GlyphRenderer), typeof(MeshFilter), typeof(MeshRenderer),
        typeof(SkinnedMeshRenderer), typeof(LineRenderer), typeof(ParticleSystem), typeof(BoxCollider), typeof(BoxCollider2D), typeof(ClipPlayer),
        typeof(Animator), typeof(AudioSource),
    ];

    /// <summary>Lets packs name one more component: only one that can do no harm, whatever its fields say.</summary>
    public static void Allow<T>() where T : Component => Components.Add(typeof(T));

    internal static bool Allows(Type component) => Components.Contains(component);

    /// <summary>A clip moves what a pack may bring, and calls nobody: what stands beside it later belongs to the game.</summary>
    internal static AnimationClip Check(AnimationClip clip, string source)
    {
        if (clip.Events.Count > 0) throw new ContentException(source, "events", "a clip from a pack calls nobody");
        foreach (var track in clip.Tracks)
        {
            var moved = track.Property.Split('.')[0];
            if (moved is not ("active" or "position" or "rotation" or "scale") && !Components.Any(c => c.Name == moved))
                throw new ContentException(source, track.Path, $"'{track.Property}' is not for packs");
        }

        return clip;
    }

    /// <summary>A drawing must not reach beyond its own file: reading it would ask other servers, or the child's own files.</summary>
    internal static void CheckDrawing(string name, byte[] svg)
    {
        try
        {
            using var reader = XmlReader.Create(new MemoryStream(svg, writable: false), new() { DtdProcessing = DtdProcessing.Prohibit });
            while (reader.Read())
            {
                if (reader.NodeType == XmlNodeType.ProcessingInstruction) throw new XmlException("it names another file");
                if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA) CheckStyle(reader.Value);
                if (reader.NodeType != XmlNodeType.Element) continue;
                if (reader is { Depth: 0, LocalName: not "svg" }) throw new XmlException($"it is no drawing but '{reader.LocalName}'");
                while (reader.MoveToNextAttribute())
                {
                    CheckStyle(reader.Value);
                    if (reader.LocalName == "viewBox") CheckSize(reader.Value);
                    if (reader.Value.StartsWith("data:", StringComparison.Ordinal)) CheckImage(reader.Value);
                    if (reader.LocalName == "base" || reader.LocalName is "href" or "src" && !IsOwn(reader.Value)) throw new XmlException($"it refers to '{reader.Value}'");
                }
            }
        }
        catch (Exception e) when (e is XmlException or FormatException)
        {
            throw new InvalidDataException($"The drawing '{name}' cannot be used: {e.Message}");
        }
    }

    private static bool IsOwn(string address) =>
        address.StartsWith('#') || address.StartsWith("data:image/png;", StringComparison.Ordinal) || address.StartsWith("data:image/jpeg;", StringComparison.Ordinal);

    private static void CheckStyle(string text)
    {
        if (text.Contains('\\') || text.Contains("@import", StringComparison.OrdinalIgnoreCase)) throw new XmlException("its style may name another file");
        for (var at = 0; (at = text.IndexOf("url(", at, StringComparison.OrdinalIgnoreCase)) >= 0;)
        {
            at += 4;
            if (!text.AsSpan(at).TrimStart(" \t\r\n'\"").StartsWith("#")) throw new XmlException("its style refers to another file");
        }
    }

    // A small file may hold an image that fills the memory.
    private static void CheckImage(string address)
    {
        using var image = SKCodec.Create(new MemoryStream(Convert.FromBase64String(address[(address.IndexOf(',') + 1)..])));
        if (image is null || Math.Max(image.Info.Width, image.Info.Height) > LargestImage) throw new FormatException("an image in it is too large, or none");
    }

    private static void CheckSize(string box)
    {
        foreach (var number in box.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries))
            if (!float.TryParse(number, CultureInfo.InvariantCulture, out var n) || !(MathF.Abs(n) <= LargestPicture)) throw new XmlException($"its size is '{box}'");
    }
}
