namespace Pexil.ParentMenus;

/// <summary>Asks for digits. The last one can be seen for a moment before they are judged.</summary>
public abstract class ParentalGateNumberPadUIView : ParentalGateUIView
{
    public ParentalGateNumberPad NumberPad = null!;
    public ParentalGateTextSequence AnswersText = new();
    public float LastAnswerDisplayTime = 0.3f;

    protected List<int> Answers { get; } = [];

    /// <summary>Digits to type.</summary>
    protected abstract int NumberOfAnswers { get; }

    public override void Initialize()
    {
        base.Initialize();
        NumberPad.Initialize();
        AnswersText.Initialize();
        AnswersText.Clear();
        NumberPad.NumberTouched += NumberPadOnNumberTouched;
        NumberPad.BackspaceTouched += NumberPadOnBackspaceTouched;
    }

    protected override void EnableCustomButtons(bool value) => NumberPad.EnableAllButtons(value);

    protected override void RestartAfterFailedAttempt()
    {
        Answers.Clear();
        AnswersText.Clear();
    }

    protected override void DoDestroy()
    {
        NumberPad.NumberTouched -= NumberPadOnNumberTouched;
        NumberPad.BackspaceTouched -= NumberPadOnBackspaceTouched;
        NumberPad.Dispose();
    }

    private void NumberPadOnNumberTouched(ParentalGateNumberPad pad)
    {
        if (Answers.Count >= NumberOfAnswers) return;
        Answers.Add(pad.ActiveNumber);
        AnswersText.Add($"{pad.ActiveNumber}");
        if (Answers.Count < NumberOfAnswers) return;
        EnableAllButtons(false);
        WaitAndProcessAnswer().Forget();
    }

    private void NumberPadOnBackspaceTouched(ParentalGateNumberPad pad)
    {
        if (Answers.Count == 0)
        {
            // A child who has come here with a remote control's arrow, and only presses Enter, gets out again.
            RemoteControl.LeadOnFrom(pad.backspaceButton.Owner);
            return;
        }

        Answers.RemoveAt(Answers.Count - 1);
        AnswersText.RemoveLastAdded();
    }

    private async Task WaitAndProcessAnswer()
    {
        if (LastAnswerDisplayTime > 0) await Wait.RealSeconds(LastAnswerDisplayTime, WhileActive);
        StartRoutine(ProcessAnswer());
    }
}
