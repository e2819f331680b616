namespace Pexil.Game;

/// <summary>Registers what every round needs.</summary>
public sealed class CommonGameplayServicesRegister(ReadingModeService readingModeService, AudioService audioService) : IInitializable
{
    public void Initialize()
    {
        GameplayServiceLocator.Register(readingModeService, overrideIfHas: false);
        GameplayServiceLocator.Register(audioService, overrideIfHas: false);
    }
}
