namespace Pexil.ParentMenus;

/// <summary>Asks to draw a knob along a line to its end.</summary>
public sealed class ParentalGateSwipeUIView : ParentalGateUIView
{
    /// <summary>If the knob is let go before this part of the line, that is no attempt.</summary>
    private const float LeastProgress = 0.1f;

    private float registeredProgress;

    public ParentalGateShapeSwipe SwipeController = null!;

    public override void Initialize()
    {
        base.Initialize();
        SubscribeToTouchEvents();
    }

    protected override void ValidateAnswer(out bool answerIsCorrect, out object? answer) => (answerIsCorrect, answer) = (registeredProgress >= 1, null);

    protected override void EnableCustomButtons(bool value) => SwipeController.Enable(value);

    protected override void DoDestroy() => UnsubscribeFromTouchEvents();

    private void SubscribeToTouchEvents() => SwipeController.SwipeFinished += SwipeFinished;

    private void UnsubscribeFromTouchEvents() => SwipeController.SwipeFinished -= SwipeFinished;

    private void SwipeFinished(ParentalGateShapeSwipe swipe)
    {
        if (swipe.Progress < LeastProgress) return;
        registeredProgress = swipe.Progress;
        StartRoutine(ProcessAnswer());
    }
}
