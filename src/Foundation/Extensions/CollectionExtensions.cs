using System.Diagnostics.CodeAnalysis;

namespace Pexil.Foundation;

/// <summary>
/// Searches and cuts in lists. An index below 0 counts from the end; what lies outside the list is cut off.
/// Comparers and metrics get the key or the element; below 0 means that the key comes first.
/// </summary>
public static class CollectionExtensions
{
    /// <summary>The index of an equal element in a sorted list, −1 for none.</summary>
    public static int BinarySearch<T, TKey>(this IReadOnlyList<T> list, TKey key, Func<TKey, T, int> comparer, int indexMin = 0, int indexMax = int.MaxValue)
    {
        var low = Math.Max(indexMin, 0);
        var high = Math.Min(indexMax, list.Count - 1);
        while (low <= high)
        {
            var middle = low + (high - low) / 2;
            var order = comparer(key, list[middle]);
            if (order == 0) return middle;
            if (order < 0) high = middle - 1;
            else low = middle + 1;
        }

        return -1;
    }

    /// <summary>Where a key belongs in a sorted list. The first index must lie in the list.</summary>
    public static int InsertionSearch<T, TKey>(this IReadOnlyList<T> list, TKey key, Func<TKey, T, int> comparer, int indexMin = 0, int indexMax = int.MaxValue)
    {
        var low = Math.Max(indexMin, 0);
        var high = Math.Min(indexMax, list.Count - 1);
        if (high < 0) return 0;
        while (low < high)
        {
            var middle = low + (high - low) / 2;
            var order = comparer(key, list[middle]);
            if (order == 0) return middle;
            if (order < 0) high = middle - 1;
            else low = middle + 1;
        }

        return comparer(key, list[low]) > 0 ? low + 1 : low;
    }

    /// <summary>Goes down from an element towards both ends and takes the lower end; of equal ones the nearer, then the later.</summary>
    public static (int Index, float Value) FindMinimum<T>(this IReadOnlyList<T> list, int start, Func<T, float> metric)
    {
        var last = list.Count - 1;
        if (start <= 0) return list.FindMinimum(metric, 0, last);
        if (start >= last) return list.FindMinimum(metric, last, 0);
        var back = list.FindMinimum(metric, start, 0);
        var forth = list.FindMinimum(metric, start + 1, last);
        if (forth.Value < back.Value) return forth;
        return forth.Value == back.Value && forth.Index - start <= start - back.Index ? forth : back;
    }

    /// <summary>Goes from one element to another, to the first that is followed by none smaller, or to the smallest of all.</summary>
    public static (int Index, float Value) FindMinimum<T>(this IReadOnlyList<T> list, Func<T, float> metric, int start, int end, bool global = false)
    {
        if (list.Count == 0) return (-1, float.NaN);
        start = Math.Clamp(start, 0, list.Count - 1);
        end = Math.Clamp(end, 0, list.Count - 1);
        var best = (Index: start, Value: metric(list[start]));
        for (var i = start; i != end;)
        {
            i += Math.Sign(end - start);
            var value = metric(list[i]);
            if (float.IsNaN(value)) continue;
            if (value < best.Value) best = (i, value);
            else if (!global) break;
        }

        return best;
    }

    public static void Fill<T>(this IList<T> list, T value, int start = 0, int end = int.MaxValue)
    {
        (start, end) = Range(list.Count, start, end);
        if (list is T[] array && start < end) Array.Fill(array, value, start, end - start);
        else for (var i = start; i < end; i++) list[i] = value;
    }

    /// <summary>A new array. (A <see cref="List{T}"/> has a method of this name that takes a length.)</summary>
    public static T[] Slice<T>(this IReadOnlyList<T> list, int start, int end = int.MaxValue)
    {
        (start, end) = Range(list.Count, start, end);
        if (start >= end) return [];
        if (list is T[] array) return array[start..end];
        var part = new T[end - start];
        for (var i = 0; i < part.Length; i++) part[i] = list[start + i];
        return part;
    }

    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IEnumerable<T>? sequence) => sequence is null || !sequence.Any();

    public static bool None<T>(this IEnumerable<T> sequence) => !sequence.Any();

    public static bool None<T>(this IEnumerable<T> sequence, Func<T, bool> predicate) => !sequence.Any(predicate);

    internal static (int Start, int End) Range(int length, int start, int end)
    {
        return (At(start), At(end));

        int At(int index) => Math.Clamp(index < 0 ? index + length : index, 0, length);
    }
}
