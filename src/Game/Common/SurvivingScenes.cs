namespace Pexil.Game;

/// <summary>Its object stays for the whole run.</summary>
public sealed class SurvivingScenes : Component
{
    protected override void Wake() => Owner.SurviveScenes();
}
