using System.Diagnostics.CodeAnalysis;

namespace Pexil.Foundation;

public static class EngineObjectExtensions
{
    /// <summary>Set and not destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this EngineObject? obj) => obj.IsLive();

    public static bool IsNotAlive([NotNullWhen(false)] this EngineObject? obj) => !obj.IsLive();

    /// <summary>Destroys an object that is alive; a borrowed texture goes back to its pool. Gives null, for the field that held it.</summary>
    public static T? Dispose<T>(this T? obj, bool destroyAssets = false) where T : EngineObject
    {
        if (obj is RenderTexture { IsDestroyed: false } texture && (texture.Flags & EngineObject.HiddenFlags) != 0) texture.GiveBack();
        else obj.Live()?.Destroy();
        return null;
    }
}
