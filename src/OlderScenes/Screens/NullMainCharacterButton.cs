namespace Pexil.OlderScenes;

public sealed class NullMainCharacterButton : MainCharacterButton
{
    protected override Task OnClick() => Task.CompletedTask;
}
