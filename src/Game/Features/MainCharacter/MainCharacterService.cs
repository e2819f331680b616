namespace Pexil.Game;

/// <summary>Creates a character and leads it through lists of commands. Every feature has a service of its own.</summary>
public sealed class MainCharacterService(MainCharacterFactory factory)
{
    /// <summary>From the start of a flow until it has run its last command; a flow that was cut off leaves it true.</summary>
    public bool IsPlaying { get; private set; }

    public event EventHandler? OnCharacterInstantiated;
    public event EventHandler? OnFlowStarted;
    public event EventHandler? OnFlowFinished;

    /// <typeparam name="TButton">What a tap on the character does in this scene.</typeparam>
    public async Task<MainCharacter> CreateCharacter<TButton>(MainCharacterParent parent) where TButton : MainCharacterButton, new()
    {
        var character = await factory.Instantiate<TButton>(parent);
        OnCharacterInstantiated?.Invoke(this, EventArgs.Empty);
        return character;
    }

    /// <summary>One command after another, each a frame after the last. Two flows on one character run side by side: stop the first.</summary>
    public async Task StartFlow(MainCharacter character, List<IMainCharacterCommand> commands)
    {
        OnFlowStarted?.Invoke(this, EventArgs.Empty);
        character.IsPaused = character.IsWaitingForChild = false;
        IsPlaying = true;
        character.Animator.BeginFlow();
        try
        {
            foreach (var command in commands)
            {
                await Wait.UntilLater(() => !character.IsPaused, character.CancellationToken);
                await command.Execute(character);
            }
        }
        catch when (!character.CancellationToken.IsCancellationRequested)
        {
            // The flow has failed, and the character says nothing more: a tap may make it play.
            character.IsWaitingForChild = true;
            throw;
        }

        IsPlaying = false;
        OnFlowFinished?.Invoke(this, EventArgs.Empty);
    }

    public void StopFlow(MainCharacter? character) => character.Live()?.Stop();
    public void PauseFlow(MainCharacter? character) => character.Live()?.Pause();
    public void ResumeFlow(MainCharacter? character) => character.Live()?.Resume();
}
