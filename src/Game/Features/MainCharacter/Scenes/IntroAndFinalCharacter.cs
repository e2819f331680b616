namespace Pexil.Game;

public sealed class MainCharacterMetaIntroCommandsFactory(Context diContainer) : MainCharacterCommandsFactory(diContainer)
{
    public override List<IMainCharacterCommand> Create() => [CreateCommand<PlayIntroCommand>()];
}

public sealed class MainCharacterMiniGameCommandsFactory(Context diContainer) : MainCharacterCommandsFactory(diContainer)
{
    public override List<IMainCharacterCommand> Create() => [CreateCommand<FinishMiniGameSpeak>()];
}

/// <summary>Nobody interrupts the introduction by a tap on who speaks.</summary>
public sealed class MainCharacterIntroButton : MainCharacterButton
{
    protected override Task OnClick() => Task.CompletedTask;
}

/// <summary>Nobody interrupts the congratulations by a tap on who speaks.</summary>
public sealed class FinishGameMainCharacterButton : MainCharacterButton
{
    protected override Task OnClick() => Task.CompletedTask;
}
