using System.Runtime.Serialization;
using System.Text;
using Newtonsoft.Json;

namespace Pexil.ParentMenus;

/// <summary>What one place asks of a grown-up.</summary>
public sealed class ParentalGateSourceTypeModel
{
    public ParentalGateLogic Type { get; set; }

    /// <summary>With a header over the whole width.</summary>
    public bool Fullscreen { get; set; }

    public override string ToString() => $"\"{nameof(Type)}\"=\"{Type}\", \"{nameof(Fullscreen)}\"=\"{Fullscreen}\"";
}

/// <summary>The gate's settings as a remote document writes them; each may be missing.</summary>
public sealed class ParentalGateRemoteSettingsModel
{
    [JsonConstructor]
    public ParentalGateRemoteSettingsModel() { }

    public ParentalGateRemoteSettingsModel(
        Dictionary<string, ParentalGateSourceTypeModel>? sourceType, Dictionary<ParentalGateLogic, string>? menuType, int? maxCount, int? sumMaxValue)
    {
        (SourceType, MenuType, MaxCount, SumMaxValue) = (sourceType, menuType, maxCount, sumMaxValue);
        MakeDictionaryKeysCaseInsensitive();
    }

    /// <summary>By the place's name, in any case.</summary>
    public Dictionary<string, ParentalGateSourceTypeModel>? SourceType { get; set; }

    /// <summary>The design of each dialog.</summary>
    public Dictionary<ParentalGateLogic, string>? MenuType { get; set; }

    /// <summary>Answers that may be given.</summary>
    public int? MaxCount { get; set; }

    /// <summary>The largest result of a sum.</summary>
    public int? SumMaxValue { get; set; }

    [OnDeserialized]
    internal void OnDeserializedMethod(StreamingContext context) => MakeDictionaryKeysCaseInsensitive();

    private void MakeDictionaryKeysCaseInsensitive()
    {
        if (SourceType is null) return;
        var map = new Dictionary<string, ParentalGateSourceTypeModel>(StringComparer.OrdinalIgnoreCase);
        // Of two names that differ in case only, the later one counts.
        foreach (var (source, type) in SourceType) map[source] = type;
        SourceType = map;
    }

    public override string ToString()
    {
        var text = new StringBuilder();
        AddDictionaryToString(text.AddHeading(nameof(SourceType)), SourceType);
        AddDictionaryToString(text.AddHeading(nameof(MenuType), prependLine: true), MenuType);
        AddIntFieldToString(text.AddHeading(nameof(MaxCount), prependLine: true), MaxCount);
        AddIntFieldToString(text.AddHeading(nameof(SumMaxValue), prependLine: true), SumMaxValue);
        return text.ToString();
    }

    private static void AddDictionaryToString<TKey, TValue>(StringBuilder text, Dictionary<TKey, TValue>? map) where TKey : notnull
    {
        if (map is null) text.AppendLine("null");
        else foreach (var (key, value) in map) text.AppendLine($"\"{key}\": \"{value}\"");
    }

    private static void AddIntFieldToString(StringBuilder text, int? value) => text.AppendLine(value?.ToString() ?? "null");
}
