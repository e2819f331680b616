namespace Pexil.Core;

/// <summary>The base of the framework's and the game's scene components.</summary>
public abstract class NarvoSceneComponent : Component;

/// <summary>A data asset whose one record can be taken out and put back as a whole.</summary>
public abstract class JsonDataAsset : DataAsset
{
    protected abstract object? ItemForJson { get; set; }
}
