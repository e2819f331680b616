using System.Diagnostics.CodeAnalysis;

namespace Pexil.Engine;

/// <summary>Anything that can be destroyed while others still refer to it: objects, components, assets.</summary>
public abstract class EngineObject
{
    private string name = "";

    public virtual string Name
    {
        get => name;
        set => name = value ?? "";
    }

    public bool IsDestroyed { get; internal set; }

    /// <summary>Integer marks; see <see cref="HiddenFlags"/>.</summary>
    public int Flags { get; set; }

    /// <summary>Flags that keep something out of searches over all that is loaded.</summary>
    public const int HiddenFlags = 61;

    /// <summary>Destroys an object with all below it, a component alone, or an asset, in so many seconds of game time.</summary>
    public void Destroy(double after = 0)
    {
        if (IsDestroyed) return;
        if (after > 0) DestroyLater(after).Forget();
        else MarkDestroyed();
    }

    protected internal virtual void MarkDestroyed() => IsDestroyed = true;

    private async Task DestroyLater(double seconds)
    {
        await Wait.Seconds(seconds);
        Destroy();
    }

    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class EngineObjectLife
{
    /// <summary>Set and not destroyed.</summary>
    public static bool IsLive([NotNullWhen(true)] this EngineObject? o) => o is { IsDestroyed: false };

    /// <summary>The object itself, or null when it is destroyed: for use with <c>?.</c> and <c>??</c>.</summary>
    public static T? Live<T>(this T? o) where T : EngineObject => o is { IsDestroyed: false } ? o : null;

    /// <summary>Set, and its object is not destroyed.</summary>
    public static bool IsLive([NotNullWhen(true)] this Transform? transform) => transform is { Owner.IsDestroyed: false };

    /// <summary>The transform itself, or null when its object is destroyed.</summary>
    public static Transform? Live(this Transform? transform) => transform.IsLive() ? transform : null;
}
