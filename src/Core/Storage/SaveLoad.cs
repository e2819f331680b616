namespace Pexil.Core;

public readonly record struct DataKey(string Prefix, string Name)
{
    public string Key => $"{Prefix}_{Name}";
}

public interface ISaveLoadService<in TDataKey>
{
    void Save<TData>(TDataKey key, TData data);
    TData? Load<TData>(TDataKey key);
    TData Load<TData>(TDataKey key, TData defaultValue);
}

/// <summary>Keeps typed values as JSON in the key-value store.</summary>
public sealed class PrefsSaveLoadService : ISaveLoadService<DataKey>
{
    private static readonly ILog Log = LogFactory.Create(typeof(PrefsSaveLoadService));

    public void Save<TData>(DataKey key, TData data) => Prefs.Set(key.Key, Json.WriteSaved(data));

    public TData? Load<TData>(DataKey key) => Json.ReadSaved<TData>(Prefs.Get(key.Key, ""));

    /// <summary>An absent value gives a copy of the default.</summary>
    public TData Load<TData>(DataKey key, TData defaultValue) => Json.ReadSaved<TData>(Prefs.Get(key.Key, Json.WriteSaved(defaultValue)))!;

    public TData LoadOr<TData>(DataKey key, TData defaultValue) => LoadOr(key.Key, defaultValue);

    /// <summary>For services that load at the start: an unreadable text is kept under another key, and the default holds.</summary>
    public static TData LoadOr<TData>(string key, TData defaultValue)
    {
        if (!Prefs.Has(key)) return Copy();
        var text = Prefs.Get(key, "");
        try
        {
            if (Json.ReadSaved<TData>(text) is { } stored) return stored;
        }
        catch (Exception e)
        {
            Log.Error(e, $"The stored '{key}' cannot be read: ");
        }

        Prefs.Set(key + "_unreadable", text);
        Prefs.Delete(key);
        return Copy();

        TData Copy() => Json.ReadSaved<TData>(Json.WriteSaved(defaultValue))!;
    }
}
