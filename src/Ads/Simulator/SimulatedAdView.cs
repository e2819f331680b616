namespace Pexil.Ads;

/// <summary>What is seen of a simulated ad. It stands far from the game's world and survives scenes.</summary>
public sealed class SimulatedAdView : Component
{
    // The game's volume and speed before the first ad that stops it. The last one to go restores them.
    private static float volume, pace;
    private static int cards;

    /// <summary>The game waits while this is seen, and Escape is a tap.</summary>
    public bool StopsGame;

    public event Action? Tapped;

    static SimulatedAdView() => Statics.Begin(() => cards = 0);

    internal static SceneObject Make(string template)
    {
        var view = Assets.Need<SceneObject>(template).Copy();
        view.SurviveScenes();
        return view;
    }

    internal void Tap() => Tapped?.Invoke();

    protected override void Enabled()
    {
        if (!StopsGame) return;
        if (cards++ == 0) (volume, pace) = (AudioListener.Volume, Clock.Scale);
        AudioListener.Volume = 0;
    }

    protected override void Early()
    {
        if (!StopsGame) return;
        // In every frame: a new scene starts the clock again.
        Clock.Scale = 0;
        if (!Keys.WentUp(RemoteKey.Back)) return;
        Keys.Take();
        Tap();
    }

    protected override void Disabled()
    {
        if (StopsGame && --cards == 0) (AudioListener.Volume, Clock.Scale) = (volume, pace);
    }
}

/// <summary>The part of a simulated ad that takes its taps.</summary>
public sealed class SimulatedAdButton : Component
{
    public SimulatedAdView View = null!;

    /// <summary>Sent when a press that began here ends here.</summary>
    public void OnMouseUpAsButtonMT() => View.Tap();
}
