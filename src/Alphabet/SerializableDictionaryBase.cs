namespace Pexil.Alphabet;

/// <summary>Stands in until the toolkit's own is there.</summary>
public class SerializableDictionaryBase<TKey, TValue> : Dictionary<TKey, TValue> where TKey : notnull;
