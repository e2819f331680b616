namespace Pexil.Core;

/// <summary>A data asset whose one record can be taken out and put back as a whole.</summary>
public abstract class JsonDataAsset : DataAsset
{
    protected abstract object? ItemForJson { get; set; }
}
