using System.Text;

namespace Pexil.Engine;

/// <summary>The catalogue: whatever is asked for by name is found here, and nowhere else does an address become a file.</summary>
public static class Assets
{
    // The files of each folder below the root, by their addresses.
    private static readonly Dictionary<string, Dictionary<string, string>> Folders = [];
    private static readonly Dictionary<(Type, string), object> Cache = [];

    // How each kind of asset is made from its address. The game adds none: its own data are data assets.
    private static readonly Dictionary<Type, Func<string, object?>> Loaders = new()
    {
        [typeof(SceneObject)] = address => SceneFiles.LoadTemplate(address) ?? TemplateMaker?.Invoke(address),
        [typeof(DataAsset)] = SceneFiles.LoadData,
        [typeof(AudioClip)] = AudioClip.Load,
        [typeof(AnimationClip)] = AnimationClip.Load,
        [typeof(AnimatorController)] = AnimatorController.Load,
        [typeof(MachineGraph)] = MachineGraph.Load,
        [typeof(Picture)] = Picture.Load,
        // A texture that is asked for by address is a picture: no other kind comes from a file.
        [typeof(Texture)] = Find<Picture>,
        [typeof(Material)] = Material.Load,
        [typeof(FileAsset)] = FileAsset.Load,
    };

    static Assets() => Statics.Begin(() => (Root, TemplateMaker) = (FindRoot(), null));

    /// <summary>The folder "assets" beside the program, or above it while developing.</summary>
    public static string Root
    {
        get;
        set
        {
            field = value;
            Cache.Clear();
            lock (Folders) Folders.Clear();
        }
    } = null!;

    /// <summary>Makes the templates that have no file of their own, if it knows their address.</summary>
    public static Func<string, SceneObject?>? TemplateMaker { get; set; }

    /// <summary>An asset by address, kept for the next who asks; null, if there is none.</summary>
    public static T? Find<T>(string address) where T : class => (T?)Find(typeof(T), address);

    /// <summary>An asset without stopping the game: it comes in a later frame.</summary>
    public static AssetLoad<T> Load<T>(string address) where T : class => new(address);

    /// <summary>Asked for a component, a template gives its own.</summary>
    public static object? Find(Type type, string address)
    {
        if (Pack.Reading is { } pack)
        {
            if (pack.Find(type, address) is { } packed) return packed;
            if (type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type)) return null;
        }

        if (typeof(Component).IsAssignableFrom(type)) return Find<SceneObject>(address)?.Get(type);
        if (KindOf(type) is not { } kind) return null;
        if (!Cache.TryGetValue((kind, address), out var asset) || asset is EngineObject { IsDestroyed: true })
        {
            asset = Load(kind, address);
            if (asset is not null) Cache[(kind, address)] = asset;
        }

        return type.IsInstanceOfType(asset) ? asset : null;
    }

    private static object? Load(Type kind, string address)
    {
        try
        {
            return Loaders[kind](address);
        }
        catch (Exception e) when (e is FormatException or InvalidCastException or ArgumentException or NullReferenceException or InvalidOperationException)
        {
            // Readers explain only common mistakes themselves. All others, such as a text where a list belongs, come here.
            throw new ContentException(kind.Name, address, e.Message);
        }
    }

    /// <summary>An asset by address that must exist.</summary>
    public static T Need<T>(string address) where T : class =>
        Find<T>(address) ?? throw new FileNotFoundException($"There is no {typeof(T).Name} at '{address}'");

    /// <summary>All assets of a kind at a path and below it, ordered by their addresses.</summary>
    public static IReadOnlyList<T> FindAll<T>(string path) where T : class
    {
        if (!Directory.Exists(Root)) return [];
        var addresses = Directory.EnumerateDirectories(Root).SelectMany(folder => Addresses(Path.GetFileName(folder)));
        return [.. addresses.Where(a => a == path || a.StartsWith(path + "/", StringComparison.Ordinal))
            .Distinct().Order(StringComparer.Ordinal).Select(Find<T>).OfType<T>()];
    }

    /// <summary>Drops what is kept of an address: the next who asks gets it anew.</summary>
    internal static void Forget(Type type, string address)
    {
        if (KindOf(typeof(Component).IsAssignableFrom(type) ? typeof(SceneObject) : type) is { } kind) Cache.Remove((kind, address));
    }

    public static bool CanLoad(Type type) => KindOf(type) is not null;

    /// <summary>The file of an address in one of the folders below the root, whatever its ending; null, if there is none.</summary>
    public static string? File(string folder, string address) => FilesIn(folder).GetValueOrDefault(address);

    /// <summary>The addresses of a folder, without endings: all, or those that begin as told.</summary>
    public static IEnumerable<string> Addresses(string folder, string beginning = "") =>
        FilesIn(folder).Keys.Where(a => a.StartsWith(beginning, StringComparison.Ordinal));

    /// <summary>A name as files carry it: what some file system refuses is written as %XX.</summary>
    public static string FileName(string name)
    {
        var text = new StringBuilder();
        foreach (var b in Encoding.UTF8.GetBytes(name))
        {
            if (b < 128 && (char.IsAsciiLetterOrDigit((char)b) || (char)b is '_' or '-' or ' ')) text.Append((char)b);
            else text.Append('%').Append(b.ToString("X2"));
        }

        return text.ToString();
    }

    private static Type? KindOf(Type type)
    {
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
            if (Loaders.ContainsKey(t)) return t;
        return null;
    }

    private static Dictionary<string, string> FilesIn(string folder)
    {
        lock (Folders)
        {
            if (Folders.TryGetValue(folder, out var files)) return files;
            files = new(StringComparer.Ordinal);
            var path = Path.Combine(Root, folder);
            if (Directory.Exists(path))
            {
                var paths = Directory.GetFiles(path, "*", SearchOption.AllDirectories);
                Array.Sort(paths, StringComparer.Ordinal);
                foreach (var file in paths)
                {
                    var name = file[(path.Length + 1)..^Path.GetExtension(file).Length].Replace('\\', '/');
                    files.TryAdd(name.Contains('%') ? Uri.UnescapeDataString(name) : name, file);
                }
            }

            return Folders[folder] = files;
        }
    }

    private static string FindRoot()
    {
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = Path.GetDirectoryName(folder))
        {
            var assets = Path.Combine(folder, "assets");
            if (Directory.Exists(Path.Combine(assets, "pictures"))) return assets;
        }

        return Path.Combine(AppContext.BaseDirectory, "assets");
    }
}
