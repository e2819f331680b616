namespace Pexil.Config;

/// <summary>The packs that are loaded, by name.</summary>
public sealed class AssetPackCache
{
    private readonly Dictionary<string, Pack> packs = [];

    public void Add(string name, Pack? pack)
    {
        if (name != "" && pack.IsLive()) packs[name] = pack;
    }

    /// <summary>Null for a pack that has been unloaded.</summary>
    public Pack? Get(string name)
    {
        var pack = packs.GetValueOrDefault(name).Live();
        if (pack is null) packs.Remove(name);
        return pack;
    }

    public bool Has(string name) => Get(name) is not null;
}
