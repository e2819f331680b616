namespace Pexil.Game;

/// <summary>One step of what the main character does.</summary>
public interface IMainCharacterCommand
{
    /// <summary>Ends when the step is done; stopping the character ends it too.</summary>
    Task Execute(MainCharacter character);
}
