namespace Pexil.Engine;

/// <summary>Stands where the player hears. Sounds have no place of their own, so it only marks the camera that listens.</summary>
public sealed class AudioListener : Component
{
    /// <summary>The volume of everything, linear.</summary>
    public static float Volume { get; set; } = 1;

    static AudioListener() => Statics.OnReset(() => Volume = 1);
}
