namespace Pexil.CrossPromo;

/// <summary>Something happened to an icon or a banner of another app.</summary>
public sealed class PromoItemEventArgs(string tag, SceneObject? itemObject) : EventArgs
{
    public string Tag { get; set; } = tag;
    public SceneObject? ItemObject { get; set; } = itemObject;
}

/// <summary>The gallery tells of an app.</summary>
public sealed class CrossAdEventArgs(string? actualAppTag) : EventArgs
{
    public string? ActualAppTag => actualAppTag;
}
