using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Pexil.Foundation;

/// <summary>
/// A map that travels with its owner. Scene and settings files hold it as a plain map; as a record it becomes two
/// arrays side by side, which exist only while it is written or read.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public class SerializableDictionaryBase<TKey, TValue> : Dictionary<TKey, TValue> where TKey : notnull
{
    [Stored, JsonProperty] private TKey[]? keys;
    [Stored, JsonProperty] private TValue?[]? values;

    // Older names of the two, only read.
    [Stored, JsonProperty] private TValue?[]? _values;
    [Stored, JsonProperty] private TKey[]? _keys;

    public SerializableDictionaryBase() { }

    /// <summary>A copy of the entries. The equality is only remembered: the copy compares as usual.</summary>
    public SerializableDictionaryBase(IDictionary<TKey, TValue> source, IEqualityComparer<TKey>? comparer = null) : base(source) => Comparer = comparer;

    public SerializableDictionaryBase(IEqualityComparer<TKey> comparer) : base(comparer) => Comparer = comparer;

    /// <summary>The equality that was given, if any.</summary>
    public new IEqualityComparer<TKey>? Comparer { get; }

    public void BeforeSave()
    {
        keys = Count > 0 ? [.. Keys] : null;
        values = Count > 0 ? [.. Values] : null;
        (_keys, _values) = (null, null);
    }

    /// <summary>Without a pair of arrays the entries stay. A missing value is the default one; of equal keys the last counts.</summary>
    public void AfterLoad()
    {
        if ((keys ?? _keys) is { } allKeys && (values ?? _values) is { } allValues)
        {
            Clear();
            for (var i = 0; i < allKeys.Length; i++) this[allKeys[i]] = (i < allValues.Length ? allValues[i] : default)!;
        }

        (keys, values, _keys, _values) = (null, null, null, null);
    }

    [OnSerializing] private void Saving(StreamingContext context) => BeforeSave();
    [OnSerialized] private void Saved(StreamingContext context) => (keys, values) = (null, null);
    [OnDeserialized] private void Loaded(StreamingContext context) => AfterLoad();
}
