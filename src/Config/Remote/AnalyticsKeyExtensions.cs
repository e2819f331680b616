namespace Pexil.Config;

public static class AnalyticsKeyExtensions
{
    public static bool AsRemoteBool(this AnalyticsKey key, bool or) => RemoteConfig.GetBool(key, or);
    public static int AsRemoteInteger(this AnalyticsKey key, int or) => RemoteConfig.GetInteger(key, or);
    public static float AsRemoteFloat(this AnalyticsKey key, float or) => RemoteConfig.GetFloat(key, or);
    public static string AsRemoteString(this AnalyticsKey key, string or) => RemoteConfig.GetString(key, or);

    /// <summary>The elements whose places, counted from 0, are wanted.</summary>
    public static IEnumerable<T> WhereIndex<T>(this IEnumerable<T> sequence, Func<int, bool> predicate) => sequence.Where((_, i) => predicate(i));

    public static (string Remote, string Cache) RemoteAndCacheKeysWithoutStore(this AnalyticsKey key, string cachePrefix) =>
        (key.ToStringWithoutStore(), $"{cachePrefix}_{key.ToStringWithoutStore()}");

    public static (string Remote, string Cache) RemoteAndCacheKeysWithStore(this AnalyticsKey key, string cachePrefix) =>
        (key.ToString(), $"{cachePrefix}_{key}");
}
