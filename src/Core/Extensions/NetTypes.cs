using System.Reflection;

namespace Pexil.Core;

public static class ReflectionExtensions
{
    public static bool ContainsAttribute<T>(this MethodInfo method) where T : Attribute => method.IsDefined(typeof(T));
    public static bool ContainsAttribute<T>(this Type type) where T : Attribute => type.IsDefined(typeof(T));
}

public static class CharExtensions
{
    /// <summary>0 for A.</summary>
    public static int AlphabetIndex(this char c) => char.ToUpper(c) - 'A';
}

public static class FloatExtensions
{
    public static bool EqualToZero(this float value, float tolerance = 0.1f) => -tolerance < value && value < tolerance;
    public static int InMilliseconds(this float value) => (int)(value * 1000);
}

public static class CoreStringExtensions
{
    public static string ToCamelCase(this string s) => s is { Length: > 1 } ? char.ToLowerInvariant(s[0]) + s[1..] : s;
    public static string ReplaceCloneInValue(this string s) => s.Replace(SceneObject.CopySuffix, "");
    public static string Truncate(this string s, int maxLength) => s is { Length: > 0 } && s.Length > maxLength ? s[..maxLength] : s;
}

public static class CoreCollectionExtensions
{
    public static string Print<TKey, TValue>(this IDictionary<TKey, TValue> dictionary) => "|" + string.Concat(dictionary.Select(e => $"{e.Key}:{e.Value}|"));

    public static T RandomItem<T>(this IReadOnlyList<T> list) => list[Chance.Whole(0, list.Count - 1)];

    /// <summary>Any item but the last one drawn, unless there is no other.</summary>
    public static T RandomOther<T>(this List<T> list, T? last) => list.FindAll(i => !Equals(i, last)) is { Count: > 0 } others ? others.RandomItem() : list.RandomItem();

    /// <summary>Each item changes places with any of the whole list.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        for (var i = list.Count - 1; i > 0; i--)
        {
            var j = Chance.Whole(0, list.Count - 1);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }
}
