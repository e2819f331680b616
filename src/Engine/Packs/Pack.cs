using System.IO.Compression;
using System.Text;

namespace Pexil.Engine;

/// <summary>
/// Assets that came as one zip file, in folders as under "assets". It holds data only and is never unpacked to paths.
/// It stays for the run; destroyed, it takes along all that was made from it.
/// </summary>
public sealed class Pack : EngineObject
{
    private static readonly (Type Kind, string Folder, string Ending)[] Kinds =
    [
        (typeof(SceneObject), Templates, ".json"), (typeof(Picture), "pictures/", ".svg"), (typeof(AudioClip), "sounds/", ".ogg"),
        (typeof(AnimationClip), "animations/", ".json"),
    ];

    private const string Templates = "templates/";

    // Bytes of all packs in use.
    private static long bytesInUse;

    private readonly Dictionary<string, byte[]> entries = [];
    private readonly Dictionary<string, EngineObject> assets = [];

    private int objectCount;
    private Action? whenProven;

    static Pack() => Statics.Begin(() => bytesInUse = 0);

    private Pack(string name) => Name = name;

    /// <summary>The pack whose template is being read: its own pictures and sounds go first, and no templates but its own are there.</summary>
    internal static Pack? Reading { get; private set; }

    private long Size => entries.Values.Sum(e => (long)e.Length);

    /// <summary>The names of its templates.</summary>
    public IReadOnlyList<string> Names =>
        [.. entries.Keys.Where(k => k.StartsWith(Templates, StringComparison.Ordinal) && k.EndsWith(".json", StringComparison.Ordinal)).Select(k => k[Templates.Length..^".json".Length])];

    /// <summary>Unzips on a worker. What is no pack, or breaks the <see cref="PackRules"/>, fails with an <see cref="InvalidDataException"/>.</summary>
    public static Task<Pack> Read(string name, byte[] file)
    {
        MainThread.Enter();
        return Task.Run(() => Unzip(name, file));
    }

    /// <summary>An asset by its name in the pack.</summary>
    public T? Find<T>(string name) where T : class => IsDestroyed ? null : (T?)Find(typeof(T), name);

    internal object? Find(Type type, string name)
    {
        if (typeof(Component).IsAssignableFrom(type)) return Find<SceneObject>(name)?.Get(type);
        foreach (var (kind, folder, ending) in Kinds)
        {
            var entry = folder + name + ending;
            if (!type.IsAssignableFrom(kind) || !entries.TryGetValue(entry, out var content)) continue;
            if (!assets.TryGetValue(entry, out var asset) || asset.IsDestroyed) assets[entry] = asset = Make(kind, name, $"{Name}/{entry}", content);
            if (Reading is null) TellProven();
            return asset;
        }

        return null;
    }

    /// <summary>
    /// Calls when the first asset has been made, with all that is in it. Only then is the pack kept in the cache: otherwise one that makes the
    /// game crash would do so at every start. A pack without templates, such as one of sounds for later, has nothing to prove, and calls at once.
    /// </summary>
    internal void WhenProven(Action call)
    {
        whenProven = call;
        if (Names.Count == 0) TellProven();
    }

    /// <summary>Refuses a pack with too many objects. Templates may hold others, and drawings in parts: a few lines could make a million.</summary>
    internal void CountObjects(int count)
    {
        if ((objectCount += count) > PackRules.MostObjects) throw new InvalidDataException($"The pack '{Name}' has more than {PackRules.MostObjects} objects");
    }

    protected internal override void MarkDestroyed()
    {
        base.MarkDestroyed();
        foreach (var asset in assets.Values) asset.Destroy();
        assets.Clear();
        Interlocked.Add(ref bytesInUse, -Size);
        entries.Clear();
    }

    private void TellProven()
    {
        var callback = whenProven;
        whenProven = null;
        callback?.Invoke();
    }

    private EngineObject Make(Type kind, string name, string source, byte[] content)
    {
        if (kind == typeof(AudioClip)) return AudioClip.FromVorbis(source, content);
        if (kind == typeof(Picture)) return new Picture(source, new SvgDrawing(source, () => new MemoryStream(content, writable: false)));
        if (kind == typeof(AnimationClip)) return PackRules.Check(AnimationClip.FromText(name, Text(content), source), source);
        var outerPack = Reading;
        try
        {
            Reading = this;
            return SceneFiles.TemplateFromText(Text(content), source);
        }
        finally
        {
            Reading = outerPack;
        }
    }

    // Some editors write a byte order mark before it.
    private static string Text(byte[] content) => Encoding.UTF8.GetString(content).TrimStart('\uFEFF');

    private static Pack Unzip(string name, byte[] file)
    {
        var pack = new Pack(name);
        using var zip = new ZipArchive(new MemoryStream(file, writable: false));
        if (zip.Entries.Count > PackRules.MostEntries) throw new InvalidDataException($"The pack '{name}' has more than {PackRules.MostEntries} files");
        var bytesLeft = PackRules.MostBytes;
        var shapes = 0.0;
        // Folders hold nothing themselves, and hidden files are the system's own, such as ".DS_Store".
        foreach (var entry in zip.Entries.Where(e => e.Name != "" && !e.Name.StartsWith('.')))
        {
            // The size that a zip states may be a lie: what is read counts.
            using var stream = entry.Open();
            var content = new MemoryStream();
            var buffer = new byte[81920];
            for (int read; (read = stream.Read(buffer)) > 0;)
            {
                if ((bytesLeft -= read) < 0) throw new InvalidDataException($"The pack '{name}' is larger than {PackRules.MostBytes >> 20} MB");
                content.Write(buffer, 0, read);
            }

            pack.entries[entry.FullName] = content.ToArray();
            Check(entry.FullName);
        }

        if (Interlocked.Add(ref bytesInUse, pack.Size) <= PackRules.MostBytesOfAll) return pack;
        pack.Destroy();
        throw new InvalidDataException($"With the pack '{name}' all packs are larger than {PackRules.MostBytesOfAll >> 20} MB");

        void Check(string entry)
        {
            if (entry.EndsWith(".json", StringComparison.Ordinal)) PackRules.CheckText($"{name}/{entry}", pack.entries[entry]);
            if (entry.EndsWith(".svg", StringComparison.Ordinal)) shapes += DrawingRules.Check($"{name}/{entry}", pack.entries[entry]);
            if (shapes > DrawingRules.MostShapes) throw new InvalidDataException($"The pack '{name}' draws too much");
        }
    }
}
