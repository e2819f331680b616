namespace Pexil.Engine;

/// <summary>Stands where the player hears. Sounds have no place of their own, so it only marks the camera that listens.</summary>
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> Running = [];

    static AudioListener() => Statics.Begin(() =>
    {
        Running.Clear();
        Volume = 1;
    });

    /// <summary>The volume of everything, linear.</summary>
    public static float Volume { get; set; }

    /// <summary>The main camera's, or else the first that there is. Costs nothing to ask in every frame.</summary>
    public static AudioListener? Current
    {
        get
        {
            if (Running.Count > 1 && Camera.Main?.Owner.Get<AudioListener>() is { IsRunning: true } main) return main;
            foreach (var listener in Running)
                if (listener.IsRunning) return listener;
            return null;
        }
    }

    protected internal override void Enabled() => Running.Add(this);

    protected internal override void Disabled() => Running.Remove(this);
}
