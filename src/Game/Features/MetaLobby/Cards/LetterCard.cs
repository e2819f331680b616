namespace Pexil.Game;

/// <summary>A card of the letters map. A tap asks for its animal's story.</summary>
public sealed class LetterCard : LockUIScrollableButton
{
    public LetterAnimal Animal = null!;

    public LetterCharacter Character => Animal.Character;

    public event EventHandler<LetterCharacter>? OnSelectCharacter;

    protected override Task OnUnlockedClick()
    {
        OnSelectCharacter?.Invoke(this, Character);
        return Task.CompletedTask;
    }
}
