namespace Pexil.Game;

/// <summary>A letter below the belt.</summary>
public sealed class LetterButton : UIButton
{
    private string letter = "";
    private Color baseColor;
    private Vector2 baseScale;

    public TextRenderer LetterTextField = null!;
    public PictureRenderer Key = null!;
    public float HighlightScaleModificator = 1.2f, LeastWidth;
    public Color HighlightColor = Color.White, HighlightKeyColor = Color.White;

    public event EventHandler<string>? OnSelectLetter;

    /// <summary>The letter of the box in front.</summary>
    public bool IsSelectLetter { get; private set; }

    public string Letter
    {
        get => letter;
        set => letter = LetterTextField.Text = value;
    }

    /// <summary>The text's width in the world; a slim letter takes as much room as a finger needs.</summary>
    public float Width => Math.Max(LetterTextField.Bounds.Size.X, LeastWidth * Transform.WorldScale.X);

    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    /// <summary>The key's place in the row, in the button's own units. A touch between two keys, above or below counts for the nearest.</summary>
    public Vector2 Room
    {
        set
        {
            const float gap = 4, beside = 1.5f;
            Key.Size = value - new Vector2(gap, 0);
            Owner.Need<BoxCollider2D>().Size = value * new Vector2(1, beside);
        }
    }

    /// <summary>The letter's colour while another one is marked.</summary>
    public Color BaseColor
    {
        set => ChangeTextColor = baseColor = value;
    }

    public Color ChangeTextColor
    {
        set => LetterTextField.Color = value;
    }

    public void HighlightOn()
    {
        IsSelectLetter = true;
        var scale = Transform.LocalScale;
        baseScale = scale.To2D();
        Transform.LocalScale = new(HighlightScaleModificator * baseScale, 0);
        // The touch area stays as it was: a larger one would cover the neighbours.
        Owner.Need<BoxCollider2D>().Size /= HighlightScaleModificator;
        ChangeTextColor = HighlightColor;
        Key.Color = HighlightKeyColor;
    }

    public void HighlightOff()
    {
        IsSelectLetter = false;
        Transform.LocalScale = new(baseScale, 0);
        Owner.Need<BoxCollider2D>().Size *= HighlightScaleModificator;
        ChangeTextColor = baseColor;
        Key.Color = Color.White;
    }

    public override Task OnMouseUpAsButtonMT()
    {
        // The belt starts at once, not after the key's movement: only then does Up, pressed right after Enter, lead to the letter's box.
        if (SystemUtilitiesProxy.IsTV) OnSelectLetter?.Invoke(this, letter);
        return base.OnMouseUpAsButtonMT();
    }

    protected override void Wake() => baseColor = LetterTextField.Color;

    protected override Task OnClick()
    {
        if (!SystemUtilitiesProxy.IsTV) OnSelectLetter?.Invoke(this, letter);
        return Task.CompletedTask;
    }
}

public sealed class LetterButtonsFactoryData : DataAsset
{
    public LetterButton LetterButtonTemplate = null!;

    /// <summary>Used in turn.</summary>
    public List<Color> LetterColors = [];

    /// <summary>A letter has one colour, on its key and on its boxes; letters are counted from 0.</summary>
    public Color ColorOf(int letter) => LetterColors[letter % LetterColors.Count];
}

/// <summary>Makes a button for each letter of the present alphabet.</summary>
public sealed class LetterButtonsFactory(LetterButtonsFactoryData data, IAlphabetsData alphabetsData)
{
    public List<LetterButton> CreateButtons() => [.. alphabetsData.GetAlphabetLetters().Select((letter, i) =>
    {
        var button = data.LetterButtonTemplate.Owner.Copy().Need<LetterButton>();
        (button.Letter, button.BaseColor) = (letter, data.ColorOf(i));
        return button;
    })];
}
