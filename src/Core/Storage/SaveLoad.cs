using System.Diagnostics.CodeAnalysis;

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

    /// <summary>For services that load at the start: an unreadable text is kept under another key, and what was saved before it holds, or the default.</summary>
    public static TData LoadOr<TData>(string key, TData defaultValue)
    {
        var text = Prefs.Get(key, "");
        if (TryRead(text, out var stored)) return stored;
        if (text != "")
        {
            Prefs.Set(key + "_unreadable", text);
            var before = Prefs.GetBefore(key);
            if (TryRead(before, out stored))
            {
                Prefs.Set(key, before);
                return stored;
            }

            Prefs.Delete(key);
        }

        return Json.ReadSaved<TData>(Json.WriteSaved(defaultValue))!;

        bool TryRead(string text, [NotNullWhen(true)] out TData? value)
        {
            value = default;
            try
            {
                if (text != "") value = Json.ReadSaved<TData>(text);
                return text != "" && value is not null;
            }
            catch (Exception e)
            {
                Log.Error(e, $"The stored '{key}' cannot be read: ");
                return false;
            }
        }
    }

    /// <summary>How an earlier run's value and this one's become one, if what is stored could not be opened at the start.</summary>
    public void JoinBy<TData>(DataKey key, Func<TData, TData, TData> join) => Prefs.JoinBy(key.Key, (earlier, now) =>
    {
        try
        {
            return Json.WriteSaved(join(Json.ReadSaved<TData>(earlier)!, Json.ReadSaved<TData>(now)!));
        }
        catch (Exception e)
        {
            Log.Error(e, $"The earlier '{key.Key}' cannot be read: ");
            return now;
        }
    });
}
