namespace Pexil.Core;

/// <summary>Names an asset in a scene or settings file.</summary>
public sealed record AssetReference(string Address)
{
    private AssetReference() : this("") { }
}

/// <summary>Loads assets without stopping the game. What does not exist ends as null.</summary>
public interface IAssetProvider
{
    Task<T?> Load<T>(string address) where T : class;
    Task<T?> Load<T>(AssetReference assetReference) where T : class;
    void CleanUpAllHandles();
    void CleanUpHandles(IEnumerable<string> keys);
}

/// <summary>Loads templates anew for every request and never lets go of them.</summary>
public sealed class AssetProvider : IAssetProvider
{
    public async Task<T?> Load<T>(string address) where T : class => await Assets.Load<T>(address).Task;

    public Task<T?> Load<T>(AssetReference assetReference) where T : class => Load<T>(assetReference.Address);

    public void CleanUpAllHandles() { }

    public void CleanUpHandles(IEnumerable<string> keys) { }
}

/// <summary>Loads each asset once and hands it out until it is cleaned up.</summary>
public sealed class CachingAssetProvider : IAssetProvider
{
    private readonly Dictionary<string, List<Action>> requestedHandles = [];
    private readonly Dictionary<string, object> completedHandlesCache = [];

    public IReadOnlyList<string> LoadedAssets => [.. completedHandlesCache.Keys];

    public Task<T?> Load<T>(AssetReference assetReference) where T : class => Load<T>(assetReference.Address);

    public async Task<T?> Load<T>(string address) where T : class
    {
        if (completedHandlesCache.TryGetValue(address, out var cached)) return cached as T;
        var load = Assets.Load<T>(address);
        // A failure is not remembered: the next request tries again.
        load.Completed += completed =>
        {
            if (completed.Result is not null && !completed.IsReleased) completedHandlesCache[address] = completed.Result;
        };
        if (!requestedHandles.TryGetValue(address, out var handles)) requestedHandles[address] = handles = [];
        handles.Add(load.Release);
        return await load.Task;
    }

    public void CleanUpHandles(IEnumerable<string> keys)
    {
        foreach (var key in keys)
            if (completedHandlesCache.Remove(key)) Release(key);
    }

    public void CleanUpAllHandles()
    {
        completedHandlesCache.Clear();
        foreach (var key in requestedHandles.Keys.ToArray()) Release(key);
    }

    private void Release(string key)
    {
        if (requestedHandles.Remove(key, out var handles))
            foreach (var release in handles) release();
    }
}
