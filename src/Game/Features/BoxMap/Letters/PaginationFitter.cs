namespace Pexil.Game;

public sealed class ConveyorScrollerPaginationSettings : NarvoSceneComponent
{
    public Transform ButtonsContainer = null!;

    /// <summary>The row's ends.</summary>
    public Transform LeftAnchor = null!, RightAnchor = null!;

    /// <summary>Marks the letter of the box in front.</summary>
    public SceneObject PagePointer = null!;

    /// <summary>How much faster a jump is for each item on its way.</summary>
    public float SpeedMultiplayer = 0.1f;

    public float MaxLetterWidth = 150, KeyHeight = 250;
}

/// <summary>Fits the letters between the two ends of their row, whatever their number.</summary>
public sealed class PaginationFitter(ConveyorScrollerPaginationSettings settings)
{
    public void Fit(List<LetterButton> buttons)
    {
        if (buttons.Count == 0) return;
        foreach (var button in buttons) button.Transform.SetParent(settings.ButtonsContainer);
        ScaleButtons(buttons);
        SetPositions(buttons);
    }

    /// <summary>The widest letter gets the whole width that a letter may have.</summary>
    public void ScaleButtons(List<LetterButton> buttons)
    {
        var factor = settings.ButtonsContainer.WorldScale.X * settings.MaxLetterWidth / buttons.Max(b => b.Width);
        foreach (var button in buttons) button.Transform.LocalScale *= factor;
    }

    /// <summary>Equal gaps between neighbours, from end to end.</summary>
    public void SetPositions(List<LetterButton> buttons)
    {
        var row = settings.ButtonsContainer.Position;
        var (left, right) = (settings.LeftAnchor.Position.X, settings.RightAnchor.Position.X);
        var gap = (right - left - buttons.Sum(b => b.Width)) / Math.Max(buttons.Count - 1, 1);
        var x = left;
        foreach (var button in buttons)
        {
            button.Position = row with { X = x + button.Width / 2 };
            button.Room = new Vector2(button.Width + gap, settings.KeyHeight) / button.Transform.WorldScale.X;
            x += button.Width + gap;
        }
    }
}
