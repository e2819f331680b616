namespace Pexil.Game;

/// <summary>Uncovers its scene when it appears.</summary>
public sealed class OpenSceneFade : Component
{
    protected override void Wake() => FadeService.FadeOut(1, Color.White);
}

/// <summary>The same with the toolkit's fader, for older scenes.</summary>
public sealed class UnfadeOnLevelLoad : Component
{
    protected override void Wake() => OvScreenFaderController.Run(OrunAppFadingMode.In, 2);
}
