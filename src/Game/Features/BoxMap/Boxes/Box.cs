namespace Pexil.Game;

/// <summary>A character's box on the belt. It opens once, and then tells who was in it.</summary>
public sealed class Box : LockUIScrollableButton
{
    public CharacterType Character;
    public Transform CharacterIconContainer = null!, LetterIconContainer = null!;
    public BoxAnimator BoxAnimator = null!;
    public TextRenderer CharacterNameField = null!;

    /// <summary>The letter of its group, as displayed.</summary>
    public string Letter = "";

    /// <summary>The box is open or opening: its game is about to start.</summary>
    public bool IsOpened { get; private set; }

    public event EventHandler? OnOpen;

    /// <summary>The lid is open.</summary>
    public event EventHandler<CharacterType>? OnSelectCharacter;

    public void SetCharacterIcon(SceneObject icon) => icon.Transform.ResetToParent(CharacterIconContainer, default);

    public void SetLetterIcon(SceneObject icon) => icon.Transform.ResetToParent(LetterIconContainer, default);

    public void SetCharacterName(string name, Color color) => (CharacterNameField.Text, CharacterNameField.Color) = (name, color);

    protected override Task OnUnlockedClick()
    {
        if (IsOpened) return Task.CompletedTask;
        IsOpened = true;
        OnOpen?.Invoke(this, EventArgs.Empty);
        BoxAnimator.PlayAnimation(BoxAnimation.Open, () => OnSelectCharacter?.Invoke(this, Character));
        return Task.CompletedTask;
    }
}
