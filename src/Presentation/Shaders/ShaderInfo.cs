using System.Collections;

namespace Pexil.Presentation;

/// <summary>What is known of a shader's properties beyond their names: defaults, ranges, items, keywords. One file for each shader.</summary>
public sealed class ShaderInfo : DataAsset, IEnumerable<Property>
{
    private const string ResourcesPath = "ShaderInfos";

    private static readonly ILog Log = LogFactory.CreateFor<ShaderInfo>();
    private static Dictionary<string, ShaderInfo>? shaderInfos;

    [Stored] private string shaderName = "";
    [Stored] private PropertyInfo[]? propertyInfos;

    private readonly List<Property> propertiesList = [];
    private readonly Dictionary<int, Property> propertiesDictionary = [];
    private Shader? shader;

    static ShaderInfo() => Statics.Begin(() => (shaderInfos, LastUpdated) = (null, null));

    /// <summary>Changes when tools have changed the files.</summary>
    public static string? LastUpdated { get; internal set; }

    internal static Dictionary<string, ShaderInfo> ShaderInfos => shaderInfos ?? Refresh();

    public static int Count => ShaderInfos.Count;

    public static ShaderInfo? Find(string? shaderName) => shaderName is null ? null : ShaderInfos.GetValueOrDefault(shaderName);

    public static IEnumerable<ShaderInfo> All()
    {
        foreach (var info in ShaderInfos.Values) yield return info;
    }

    /// <summary>Reads which files there are. Those of shaders that do not exist are left out.</summary>
    public static Dictionary<string, ShaderInfo> Refresh()
    {
        shaderInfos = [];
        foreach (var info in Assets.FindAll<ShaderInfo>(ResourcesPath))
            if (Shader.Find(info.shaderName) is not null) shaderInfos[info.shaderName] = info;
        return shaderInfos;
    }

    public string ShaderName => shaderName;

    public Shader? Shader => shader ??= Shader.Find(shaderName);

    /// <summary>Of several properties with one name the last.</summary>
    public Property? this[string name] => this[Shader.PropertyId(name)];

    public Property? this[int nameID]
    {
        get
        {
            Convert();
            return propertiesDictionary.GetValueOrDefault(nameID);
        }
    }

    public IEnumerator<Property> GetEnumerator()
    {
        Convert();
        return propertiesList.GetEnumerator();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public static implicit operator ShaderInfo?(Shader? shader) => Find(shader?.Name);

    public static implicit operator Shader?(ShaderInfo? info) => info?.Shader;

    private void Convert()
    {
        var records = propertyInfos ?? [];
        propertyInfos = null;
        foreach (var record in records)
        {
            // If a property cannot be read, the others still are.
            EventTools.Guard(() =>
            {
                var property = Property.From(record);
                propertiesList.Add(property);
                propertiesDictionary[property.ID] = property;
            }, Log);
        }
    }
}
