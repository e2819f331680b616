using System.Collections.ObjectModel;

namespace Pexil.Foundation;

/// <summary>A list that becomes an object with the single member "List".</summary>
public class SerializableList<T> : Collection<T>
{
    private sealed class InternalList
    {
        public List<T> List = [];
    }

    public SerializableList() { }

    public SerializableList(IEnumerable<T> items) : base([.. items]) { }

    public string ToJson() => Json.WriteRecord(new InternalList { List = [.. this] });

    /// <summary>Takes the items of such a text; one that holds none changes nothing.</summary>
    public void FromJson(string text)
    {
        if (Json.ReadRecord<InternalList>(text)?.List is not { } read) return;
        Clear();
        foreach (var item in read) Add(item);
    }
}
