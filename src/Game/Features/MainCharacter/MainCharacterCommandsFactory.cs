namespace Pexil.Game;

/// <summary>Makes a scene's list of commands, afresh for every flow.</summary>
public abstract class MainCharacterCommandsFactory(Context diContainer)
{
    public abstract List<IMainCharacterCommand> Create();

    /// <summary>The arguments go to the parameters that take them, in order; services fill the rest.</summary>
    protected T CreateCommand<T>(params object[] extraArgs) where T : IMainCharacterCommand => diContainer.Make<T>(extraArgs);
}
