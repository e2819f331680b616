namespace Pexil.Engine;

/// <summary>Values that shaders read, by name: numbers, vectors, colours and textures.</summary>
public class ShaderValues : EngineObject
{
    private readonly Dictionary<string, Vector4> numbers = [];
    private readonly Dictionary<string, Texture?> textures = [];

    /// <summary>Grows with every change.</summary>
    internal int Version { get; private protected set; }

    /// <summary>Changes with every value, and with every texture that gets other pixels.</summary>
    internal int State
    {
        get
        {
            var state = Version;
            foreach (var texture in textures.Values) state = HashCode.Combine(state, texture?.Version);
            return state;
        }
    }

    public Color GetColor(string name) => GetVector(name) is var v ? new(v.X, v.Y, v.Z, v.W) : default;
    public void SetColor(string name, Color value) => SetVector(name, new(value.R, value.G, value.B, value.A));
    public float GetFloat(string name) => GetVector(name).X;
    public void SetFloat(string name, float value) => SetVector(name, new(value, 0, 0, 0));
    public virtual Vector4 GetVector(string name) => numbers.GetValueOrDefault(name);

    public void SetVector(string name, Vector4 value)
    {
        if (numbers.TryGetValue(name, out var old) && old == value) return;
        numbers[name] = value;
        Version++;
    }

    public Texture? GetTexture(string name) => textures.GetValueOrDefault(name);

    public void SetTexture(string name, Texture? value)
    {
        if (textures.TryGetValue(name, out var old) && old == value) return;
        textures[name] = value;
        Version++;
    }

    public void Clear()
    {
        numbers.Clear();
        textures.Clear();
        Version++;
    }

    /// <summary>What was set itself, without defaults.</summary>
    public bool TryGet(string name, out Vector4 value) => numbers.TryGetValue(name, out value);

    internal bool TryGet(string name, out Texture? value) => textures.TryGetValue(name, out value);

    private protected void CopyFrom(ShaderValues other)
    {
        foreach (var (name, value) in other.numbers) numbers[name] = value;
        foreach (var (name, value) in other.textures) textures[name] = value;
        Version++;
    }
}

/// <summary>A shader with its values. All renderers that share one see what is written to it.</summary>
public sealed class Material : ShaderValues
{
    private readonly HashSet<string> keywords = [];
    private Shader shader;

    public Material(Shader shader)
    {
        this.shader = shader;
        Name = shader.Name;
    }

    public Material(string shader) : this(Shader.Find(shader) ?? throw new ArgumentException($"There is no shader '{shader}'")) { }

    public Material(Material original) : this(original.shader)
    {
        Name = original.Name;
        CopyFrom(original);
        keywords.UnionWith(original.keywords);
    }

    internal static Material? Load(string address) => Shader.Find(address) is { } shader ? new(shader) : null;

    /// <summary>The values stay when the shader changes.</summary>
    public Shader Shader
    {
        get => shader;
        set
        {
            if (shader == value) return;
            shader = value;
            Version++;
        }
    }

    public Color Color
    {
        get => GetColor("_Color");
        set => SetColor("_Color", value);
    }

    public Texture? MainTexture
    {
        get => GetTexture("_MainTex");
        set => SetTexture("_MainTex", value);
    }

    /// <summary>How the main texture lies on the surface.</summary>
    public Vector2 TextureScale
    {
        get => TryGet("_MainTex_ST", out Vector4 v) ? new(v.X, v.Y) : Vector2.One;
        set => SetVector("_MainTex_ST", new(value, TextureOffset.X, TextureOffset.Y));
    }

    public Vector2 TextureOffset
    {
        get => TryGet("_MainTex_ST", out Vector4 v) ? new(v.Z, v.W) : default;
        set => SetVector("_MainTex_ST", new(TextureScale, value.X, value.Y));
    }

    /// <summary>Whether the shader reads such a property.</summary>
    public bool HasProperty(string name) => shader.Has(name);

    public int PassCount => shader.PassCount;

    /// <summary>The shader's own value, if none was set.</summary>
    public override Vector4 GetVector(string name) => TryGet(name, out Vector4 value) ? value : shader.Default(name);

    public bool IsKeywordOn(string keyword) => keywords.Contains(keyword);

    public void SetKeyword(string keyword, bool on)
    {
        if (on ? keywords.Add(keyword) : keywords.Remove(keyword)) Version++;
    }
}
