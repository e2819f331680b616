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
    private static readonly ILog Log = LogFactory.CreateFor<PrefsSaveLoadService>();

    public void Save<TData>(DataKey key, TData data) => Prefs.Set(key.Key, Json.WriteSaved(data));

    public TData? Load<TData>(DataKey key) => Json.ReadSaved<TData>(Prefs.Get(key.Key, ""));

    /// <summary>An absent value gives a copy of the default.</summary>
    public TData Load<TData>(DataKey key, TData defaultValue) => Json.ReadSaved<TData>(Prefs.Get(key.Key, Json.WriteSaved(defaultValue)))!;

    /// <inheritdoc cref="LoadOr{TData}(string, TData, Func{string, TData})"/>
    public TData LoadOr<TData>(DataKey key, TData defaultValue, Func<string, TData>? mend = null) => LoadOr(key.Key, defaultValue, mend);

    /// <summary>
    /// For services that load at the start. A text that cannot be read is kept under another key. The value then comes from the file's copy, else
    /// from what can be mended, else it is the default.
    /// </summary>
    /// <param name="mend">Reads what is left of a damaged text.</param>
    public static TData LoadOr<TData>(string key, TData defaultValue, Func<string, TData>? mend = null)
    {
        var text = Prefs.GetRaw(key);
        if (TryRead(text, out var stored)) return stored;
        if (text != "")
        {
            Prefs.Set(key + Prefs.Unreadable, text);
            var copy = Prefs.GetCopy(key);
            if (TryRead(copy, out stored))
            {
                Prefs.Set(key, copy);
                return stored;
            }

            Prefs.Delete(key);
        }

        if (mend is not null && Prefs.Get(key + Prefs.Unreadable, "") is not "" and var unreadable)
        {
            defaultValue = mend(unreadable);
            Prefs.Set(key, Json.WriteSaved(defaultValue));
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

    /// <inheritdoc cref="SavedValues.JoinBy"/>
    public void JoinBy<TData>(DataKey key, Func<TData, TData?, TData, TData> join) => Prefs.JoinBy(key.Key, (saved, lastKnown, current) =>
    {
        try
        {
            return Json.WriteSaved(join(Json.ReadSaved<TData>(saved)!, Json.ReadSaved<TData>(lastKnown), Json.ReadSaved<TData>(current)!));
        }
        catch (Exception e)
        {
            Log.Error(e, $"The earlier '{key.Key}' cannot be read: ");
            return current;
        }
    });
}
