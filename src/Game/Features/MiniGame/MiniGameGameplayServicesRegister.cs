namespace Pexil.Game;

/// <summary>Lets the graphs of this scene's game reach its lifecycle.</summary>
public sealed class MiniGameGameplayServicesRegister(MiniGameLifecycle lifecycle) : IInitializable
{
    public void Initialize() => GameplayServiceLocator.Register(lifecycle, overrideIfHas: true);
}
