using System.Globalization;
using Newtonsoft.Json;

namespace Pexil.Engine;

/// <summary>A component that packs may name, but not with everything that could stand in its fields.</summary>
public interface IPackable
{
    /// <summary>What is wrong with its fields; null, if they may come from outside.</summary>
    string? FindFault();
}

/// <summary>What may stand in a pack. It comes from outside: it shows, sounds and can be touched, but does nothing of its own accord.</summary>
public static class PackRules
{
    internal const int MostEntries = 1000, MostObjects = 2000;
    internal const long MostPackedBytes = 32 << 20, MostBytes = 64 << 20, MostBytesOfAll = 256 << 20;
    private const int MostText = 2 << 20, LongestText = 10_000;

    // Of a template as a whole: ten times what a lavish icon needs.
    private const int MostLetters = 1000, MostGrains = 500, MostPoints = 3000, MostThings = 300, MostTracks = 5000;
    private const double LargestNumber = 1e6;

    private static readonly HashSet<Type> Components =
    [
        typeof(UIRect), typeof(PictureRenderer), typeof(TextRenderer), typeof(GlyphRenderer), typeof(MeshFilter), typeof(MeshRenderer),
        typeof(SkinnedMeshRenderer), typeof(LineRenderer), typeof(ParticleSystem), typeof(BoxCollider), typeof(BoxCollider2D), typeof(ClipPlayer),
        typeof(Animator), typeof(AudioSource),
    ];

    /// <summary>Lets packs name one more component: only one that can do no harm, whatever its fields say.</summary>
    public static void Allow<T>() where T : Component => Components.Add(typeof(T));

    internal static bool Allows(Type component) => Components.Contains(component);

    /// <summary>What a template, with all that it took from others, has too much of to be moved and drawn in time.</summary>
    internal static string? FindExcess(SceneObject template)
    {
        int letters = 0, grains = 0, points = 0, tracks = 0;
        var things = 0f;
        foreach (var component in template.Walk().SelectMany(o => o.Components))
        {
            letters += component switch { TextRenderer text => text.Text.Length, GlyphRenderer glyph => glyph.Letter.Length, _ => 0 };
            grains += (component as ParticleSystem)?.MostAtOnce ?? 0;
            points += (component as LineRenderer)?.PointCount ?? 0;
            things += (component as Renderer)?.Layers ?? 0;
            tracks += (component as ClipPlayer)?.TrackCount ?? 0;
        }

        return letters > MostLetters ? $"{letters} letters are too many" : grains > MostGrains ? $"{grains} particles are too many"
            : points > MostPoints ? $"lines through {points} points are too long"
            : things > MostThings ? $"{things} pictures, texts and lines are too many"
            : tracks > MostTracks ? $"clips that move {tracks} things are too much" : null;
    }

    /// <summary>A clip moves what a pack may bring, and calls nobody: what stands beside it later belongs to the game.</summary>
    internal static AnimationClip Check(AnimationClip clip, string source)
    {
        if (clip.Events.Count > 0) throw new ContentException(source, "events", "a clip from a pack calls nobody");
        foreach (var track in clip.Tracks)
        {
            var propertyParts = track.Property.Split('.');
            var isAllowed = propertyParts[0] switch
            {
                "active" or "position" or "rotation" or "scale" => true,
                // FindExcess has counted their letters, grains and points: a clip may change only their colour.
                nameof(TextRenderer) or nameof(GlyphRenderer) or nameof(ParticleSystem) or nameof(LineRenderer) => propertyParts.ElementAtOrDefault(1) == nameof(Renderer.Color),
                var component => Components.Any(c => c.Name == component),
            };
            if (!isAllowed) throw new ContentException(source, track.Path, $"'{track.Property}' is not for packs");
        }

        return clip;
    }

    /// <summary>Templates, clips and drawings: in memory a text may take a hundred times its length.</summary>
    internal static void CheckLength(string name, byte[] text)
    {
        if (text.Length > MostText) throw new InvalidDataException($"'{name}' is longer than {MostText >> 20} MB");
    }

    /// <summary>
    /// Templates and clips in a pack: texts of a length that somebody reads, numbers that can be reckoned with. Without such bounds
    /// a few letters keep the game busy for ever.
    /// </summary>
    internal static void CheckText(string name, byte[] json)
    {
        CheckLength(name, json);
        try
        {
            using var reader = new JsonTextReader(new StreamReader(new MemoryStream(json, writable: false))) { DateParseHandling = DateParseHandling.None };
            while (reader.Read())
            {
                if (reader.Value is string { Length: > LongestText }) throw new InvalidDataException($"'{name}' holds a text of more than {LongestText} letters");
                if (reader.Value is BigInteger || reader.Value is long or double && !(Math.Abs(Convert.ToDouble(reader.Value, CultureInfo.InvariantCulture)) <= LargestNumber))
                    throw new InvalidDataException($"'{name}' holds the number {reader.Value}");
            }
        }
        catch (JsonReaderException e)
        {
            throw new InvalidDataException($"'{name}' cannot be read: {e.Message}");
        }
    }
}
