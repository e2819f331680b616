namespace Pexil.ParentMenus;

/// <summary>Ten digits in order, and a key that takes the last one back.</summary>
public sealed class ParentalGateNumberPad : Component, IDisposable
{
    /// <summary>Stands behind the digit under the finger.</summary>
    public SceneObject? highlightObject;

    public Vector2 highlightObjectShift = new(0.0227966f, 7.347908f);
    public Color highlightedNumberColor = Color.White;
    public ButtonWidget backspaceButton = null!;
    public ParentalGateNumberPadButton[] numericButtons = new ParentalGateNumberPadButton[10];

    public event Action<ParentalGateNumberPad>? NumberTouched;
    public event Action<ParentalGateNumberPad>? BackspaceTouched;

    /// <summary>The digit that was touched last.</summary>
    public int ActiveNumber { get; private set; } = -1;

    public void Initialize()
    {
        ShowHighlight(false);
        for (var i = 0; i < numericButtons.Length; i++)
        {
            var button = numericButtons[i];
            button.Initialize(i);
            button.ResetColor();
            button.Touched += ProcessNumericButtonTouch;
            button.GotFocus += HighlightNumericButton;
            button.LostFocus += CancelNumberHighlight;
        }

        backspaceButton.Touched += ProcessBackspaceButtonTouch;
    }

    public void EnableAllButtons(bool value)
    {
        EnableNumberButtons(value);
        EnableBackspaceButton(value);
    }

    public void EnableNumberButtons(bool value)
    {
        foreach (var button in numericButtons) button.EnableTouch(value);
    }

    public void EnableBackspaceButton(bool value) => backspaceButton.EnableTouch(value);

    public void CancelNumberHighlight(ParentalGateNumberPadButton button)
    {
        button.ResetColor();
        ShowHighlight(false);
    }

    public void Dispose()
    {
        foreach (var button in numericButtons)
        {
            button.Touched -= ProcessNumericButtonTouch;
            button.GotFocus -= HighlightNumericButton;
            button.LostFocus -= CancelNumberHighlight;
            button.Dispose();
        }

        backspaceButton.Touched -= ProcessBackspaceButtonTouch;
    }

    private void HighlightNumericButton(ParentalGateNumberPadButton button)
    {
        button.SetColor(highlightedNumberColor);
        if (highlightObject.IsLive())
            highlightObject.Transform.Position = button.GetPosition() with { Z = highlightObject.Transform.Position.Z } + new Vector3(highlightObjectShift, 0);
        ShowHighlight(true);
    }

    private void ProcessNumericButtonTouch(ParentalGateNumberPadButton button)
    {
        CancelNumberHighlight(button);
        ActiveNumber = button.Number;
        NumberTouched?.Invoke(this);
    }

    private void ProcessBackspaceButtonTouch(ButtonWidget button) => BackspaceTouched?.Invoke(this);

    private void ShowHighlight(bool value)
    {
        if (highlightObject.IsLive()) highlightObject.IsOn = value;
    }
}

/// <summary>One digit of the pad.</summary>
public sealed class ParentalGateNumberPadButton : IDisposable
{
    public SceneObject buttonObject = null!;

    private ButtonWidget button = null!;
    private TextRenderer text = null!;
    private Color idleTextColor;

    public event Action<ParentalGateNumberPadButton>? GotFocus;
    public event Action<ParentalGateNumberPadButton>? LostFocus;
    public event Action<ParentalGateNumberPadButton>? Touched;

    public int Number { get; private set; }

    public void Initialize(int number)
    {
        Number = number;
        button = buttonObject.Need<ButtonWidget>();
        text = buttonObject.GetBelow<TextRenderer>()!;
        idleTextColor = text.Color;
        button.Touched += SendButtonTouchEvent;
        button.GotFocus += SendGotFocusEvent;
        button.LostFocus += SendLostFocusEvent;
    }

    public void EnableTouch(bool value) => button.EnableTouch(value);

    public void SetColor(Color color) => text.Color = color;

    public void ResetColor() => SetColor(idleTextColor);

    public Vector3 GetPosition() => buttonObject.Transform.Position;

    public void Dispose()
    {
        button.Touched -= SendButtonTouchEvent;
        button.GotFocus -= SendGotFocusEvent;
        button.LostFocus -= SendLostFocusEvent;
    }

    private void SendButtonTouchEvent(ButtonWidget widget) => Touched?.Invoke(this);
    private void SendGotFocusEvent(ButtonWidget widget) => GotFocus?.Invoke(this);
    private void SendLostFocusEvent(ButtonWidget widget) => LostFocus?.Invoke(this);
}
