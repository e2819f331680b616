namespace Pexil.Foundation;

/// <summary>Texts by text keys, stored as two lists side by side.</summary>
public sealed class StringDictionaryData : BaseJSONData<StringDictionaryData>
{
    // Filled only while the record is written or read.
    [Stored] private string[]? _rawKey;
    [Stored] private string[]? _rawVal;

    [NotStored] public Dictionary<string, string> data = new(StringComparer.Ordinal);

    /// <summary>An empty record, if the text cannot be read.</summary>
    public static new StringDictionaryData CreateFromString(string jsonString)
    {
        var document = new StringDictionaryData();
        document.LoadFromString(jsonString);
        return document;
    }

    public override bool LoadFromString(string jsonString) => FillData(base.LoadFromString(jsonString));

    public override bool LoadFromFile(string uriFile) => FillData(base.LoadFromFile(uriFile));

    public override string SaveToString()
    {
        (_rawKey, _rawVal) = ([.. data.Keys], [.. data.Values]);
        try
        {
            return base.SaveToString();
        }
        finally
        {
            (_rawKey, _rawVal) = (null, null);
        }
    }

    // A key that comes twice, or lists that do not fit, fail to the caller: this is no document of this kind.
    private bool FillData(bool loaded)
    {
        data.Clear();
        var (keys, values) = (_rawKey, _rawVal);
        (_rawKey, _rawVal) = (null, null);
        if (!loaded) return false;
        if (keys is null || values is null || values.Length < keys.Length) throw new InvalidDataException("The document's keys and values do not fit");
        for (var i = 0; i < keys.Length; i++) data.Add(keys[i], values[i]);
        return true;
    }
}
