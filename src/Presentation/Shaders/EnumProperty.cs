namespace Pexil.Presentation;

public readonly record struct EnumItem(string Name, string? Keyword, int Value);

/// <summary>A number whose values have names, and perhaps keywords of which only the chosen one's is on.</summary>
public sealed class EnumProperty : Property
{
    public EnumProperty(PropertyInfo info) : base(info)
    {
        Value = (int)BasicParser.ParseFloat(info.Value, 0);
        Items = ReadItems(string.IsNullOrEmpty(info.Meta) ? [] : info.Meta.Split(','));
        ValueName = this[Value];
    }

    public int Value { get; }
    public string? ValueName { get; }
    public IReadOnlyList<EnumItem> Items { get; }

    /// <summary>−1 for an unknown name.</summary>
    public int this[string? itemName]
    {
        get
        {
            foreach (var item in Items)
                if (item.Name == itemName) return item.Value;
            return -1;
        }
    }

    public string? this[int itemValue]
    {
        get
        {
            foreach (var item in Items)
                if (item.Value == itemValue) return item.Name;
            return null;
        }
    }

    public int Get(ShaderValues from) => (int)from.GetFloat(Name);

    public void Set(ShaderValues on, int value)
    {
        on.SetFloat(Name, value);
        if (on is not Material material) return;
        foreach (var item in Items)
            if (item.Keyword is not null) material.SetKeyword(item.Keyword, item.Value == value);
    }

    public void Reset(ShaderValues on) => Set(on, Value);

    public string? GetName(ShaderValues from) => this[Get(from)];

    public void SetName(ShaderValues on, string? name) => Set(on, this[name]);

    private EnumItem[] ReadItems(string[] parts)
    {
        if (Context == PropertyContext.KeywordEnum)
            return [.. parts.Select((part, i) => new EnumItem(part, $"{Name}_{part}".ToUpperInvariant(), i))];
        if (parts.Length != 1)
            return [.. parts.Chunk(2).Where(pair => pair.Length == 2).Select(pair => new EnumItem(pair[0], null, (int)BasicParser.ParseFloat(pair[1], 0)))];
        return ReflectionUtils.FindType(parts[0], type => type.IsEnum) is { } type
            ? Array.ConvertAll(ReflectionUtils.GetEnumItems(type), item => new EnumItem(item.Name, null, (int)item.Value)) : [];
    }
}
