namespace Pexil.OlderScenes;

/// <summary>Uncovers its scene when it appears, with the toolkit's fader.</summary>
public sealed class UnfadeOnLevelLoad : Component
{
    protected override void Wake() => OvScreenFaderController.Run(OrunAppFadingMode.In, 2);
}
