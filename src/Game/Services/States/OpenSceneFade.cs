namespace Pexil.Game;

/// <summary>Uncovers its scene when it appears.</summary>
public sealed class OpenSceneFade : Component
{
    protected override void Wake() => FadeService.FadeOut(1, Color.White);
}
