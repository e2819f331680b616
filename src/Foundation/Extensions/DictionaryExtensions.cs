namespace Pexil.Foundation;

public static class DictionaryExtensions
{
    public static TValue? Get<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue? @default = default) =>
        dictionary.TryGetValue(key, out var value) ? value : @default;

    /// <summary>The key's value, else that of the default key; if both are missing, an error is reported.</summary>
    public static TValue? GetWithDefaultKey<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TKey defaultKey)
    {
        if (dictionary.TryGetValue(key, out var value) || dictionary.TryGetValue(defaultKey, out value)) return value;
        Report.Error($"Unexpected error: instance {dictionary.GetType().Name} doesn't contain default key: {defaultKey}".WithTime());
        return default;
    }

    /// <summary>Adds what is absent. No extension: .NET has one of this name.</summary>
    public static bool TryAdd<TKey, TValue>(IDictionary<TKey, TValue> dictionary, TKey key, TValue value)
    {
        if (dictionary.ContainsKey(key)) return false;
        dictionary.Add(key, value);
        return true;
    }

    /// <summary>Takes all entries of another one in; present keys keep their values unless told otherwise.</summary>
    public static IDictionary<TKey, TValue> Update<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, IDictionary<TKey, TValue> other, bool overwrite = true)
    {
        if (ReferenceEquals(dictionary, other)) return dictionary;
        foreach (var (key, value) in other)
            if (overwrite || !dictionary.ContainsKey(key)) dictionary[key] = value;
        return dictionary;
    }
}
