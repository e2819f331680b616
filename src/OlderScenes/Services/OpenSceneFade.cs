namespace Pexil.OlderScenes;

/// <summary>The same with the toolkit's fader, for older scenes.</summary>
public sealed class UnfadeOnLevelLoad : Component
{
    protected override void Wake() => OvScreenFaderController.Run(OrunAppFadingMode.In, 2);
}
