namespace Pexil.Engine;

public static class Sorting
{
    /// <summary>
    /// For a short list that is asked for in each frame and nearly always in order: takes no memory, and those with equal keys keep their order.
    /// </summary>
    public static List<T> SortInPlace<T, TKey>(this List<T> list, Func<T, TKey> key) where TKey : IComparable<TKey>
    {
        for (var i = 1; i < list.Count; i++)
            for (var j = i; j > 0 && key(list[j - 1]).CompareTo(key(list[j])) > 0; j--) (list[j - 1], list[j]) = (list[j], list[j - 1]);
        return list;
    }
}
