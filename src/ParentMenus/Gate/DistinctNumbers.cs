namespace Pexil.ParentMenus;

internal static class DistinctNumbers
{
    /// <summary>Chooses a number of values, none twice and none of them the excepted one. There must be enough of them.</summary>
    public static int[] Choose(int count, Func<int> choose, int? except = null)
    {
        var chosen = new List<int>();
        while (chosen.Count < count)
            if (choose() is var next && next != except && !chosen.Contains(next)) chosen.Add(next);
        return [.. chosen];
    }
}
