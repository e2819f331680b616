namespace Pexil.Presentation;

/// <summary>
/// A shader's property with its default. The kinds read and write it on a material, or on the values of one renderer, which have no keywords.
/// </summary>
public abstract class Property(PropertyInfo info)
{
    public int ID { get; } = Shader.PropertyId(info.Name);
    public string Name { get; } = info.Name;
    public string Description { get; } = info.Description;

    /// <summary>Who draws the property, for the kinds whose meta text says nothing else.</summary>
    public string? Drawer { get; } =
        info.Context is PropertyContext.Toggle or PropertyContext.Enum or PropertyContext.KeywordEnum or PropertyContext.Range or PropertyContext.PowerSlider
            ? null : info.Meta;

    public PropertyValueType ValueType { get; } = info.ValueType;
    public PropertyContext Context { get; } = info.Context;
    public PropertyFlags Flags { get; } = info.Flags;

    public static Property From(PropertyInfo info) => info.Context switch
    {
        PropertyContext.Int => new IntProperty(info),
        PropertyContext.Toggle => new BoolProperty(info),
        PropertyContext.Enum or PropertyContext.KeywordEnum => new EnumProperty(info),
        PropertyContext.Vector => new VectorProperty(info),
        PropertyContext.Color => new ColorProperty(info),
        PropertyContext.Float or PropertyContext.Range or PropertyContext.PowerSlider => new FloatProperty(info),
        _ => new TextureProperty(info),
    };
}

public sealed class IntProperty(PropertyInfo info) : Property(info)
{
    public int Value { get; } = BasicParser.ParseInt(info.Value, 0);

    public int Get(ShaderValues from) => (int)from.GetFloat(Name);
    public void Set(ShaderValues on, int value) => on.SetFloat(Name, value);
    public void Reset(ShaderValues on) => Set(on, Value);
}

public sealed class BoolProperty(PropertyInfo info) : Property(info)
{
    private const float Least = 0.001f;

    public bool Value { get; } = BasicParser.ParseFloat(info.Value, 0) > Least;
    public string Keyword { get; } = info.Meta.Or(info.Name.ToUpperInvariant() + "_ON");

    public bool Get(ShaderValues from) => from.GetFloat(Name) > Least;

    public void Set(ShaderValues on, bool value)
    {
        on.SetFloat(Name, value ? 1 : 0);
        (on as Material)?.SetKeyword(Keyword, value);
    }

    public void Reset(ShaderValues on) => Set(on, Value);
}

public sealed class FloatProperty : Property
{
    private readonly bool isRange;

    public FloatProperty(PropertyInfo info) : base(info)
    {
        Value = BasicParser.ParseFloat(info.Value, 0);
        isRange = info.Context is PropertyContext.Range or PropertyContext.PowerSlider;
        var range = isRange ? info.Meta?.Split(',') ?? [] : [];
        Min = BasicParser.ParseFloat(range.ElementAtOrDefault(0), float.MinValue);
        Max = BasicParser.ParseFloat(range.ElementAtOrDefault(1), float.MaxValue);
        Power = BasicParser.ParseFloat(range.ElementAtOrDefault(2), 1);
    }

    public float Value { get; }
    public float Min { get; }
    public float Max { get; }
    public float Power { get; }

    public float Clamp(float value) => isRange ? Math.Min(Math.Max(value, Min), Max) : value;

    public float Get(ShaderValues from) => from.GetFloat(Name);
    public void Set(ShaderValues on, float value) => on.SetFloat(Name, Clamp(value));

    /// <summary>A default outside the range stays as it is.</summary>
    public void Reset(ShaderValues on) => on.SetFloat(Name, Value);
}

public sealed class VectorProperty(PropertyInfo info) : Property(info)
{
    public Vector4 Value { get; } = BasicParser.ParseVector(info.Value, Vector4.UnitW);

    public Vector4 Get(ShaderValues from) => from.GetVector(Name);
    public void Set(ShaderValues on, Vector4 value) => on.SetVector(Name, value);
    public void Reset(ShaderValues on) => Set(on, Value);
}

public sealed class ColorProperty(PropertyInfo info) : Property(info)
{
    public Color Value { get; } = BasicParser.ParseVector(info.Value, Vector4.UnitW).ToColor();

    public Color Get(ShaderValues from) => from.GetColor(Name);
    public void Set(ShaderValues on, Color value) => on.SetColor(Name, value);
    public void Reset(ShaderValues on) => Set(on, Value);
}

public sealed class TextureProperty(PropertyInfo info) : Property(info)
{
    /// <summary>The name of the texture that stands for none.</summary>
    public string? Value { get; } = info.Value;

    public Texture? Get(ShaderValues from) => from.GetTexture(Name);
    public void Set(ShaderValues on, Texture? value) => on.SetTexture(Name, value);
    public void Reset(ShaderValues on) => Set(on, null);
}
