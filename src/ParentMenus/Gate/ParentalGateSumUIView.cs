namespace Pexil.ParentMenus;

/// <summary>Asks for the answer of a small sum.</summary>
public sealed class ParentalGateSumUIView : ParentalGateUIView
{
    public const int NumberOfWrongAnswers = 2;

    private bool isChosenAnswerCorrect;

    public TextRenderer ProblemText = null!;

    /// <summary>One more than there are wrong answers.</summary>
    public ParentalGateAnswerButton[] AnswerButtons = new ParentalGateAnswerButton[NumberOfWrongAnswers + 1];

    public int MaxAnswerValue => Settings.GetSumMaxValue();

    public override void Initialize()
    {
        base.Initialize();
        GenerateProblem();
        foreach (var button in AnswerButtons) button.Touched += ReactToSelectedAnswer;
    }

    protected override void ValidateAnswer(out bool answerIsCorrect, out object? answer) => (answerIsCorrect, answer) = (isChosenAnswerCorrect, null);

    protected override void EnableCustomButtons(bool value)
    {
        foreach (var button in AnswerButtons) button.Enable(value);
    }

    protected override void DoDestroy()
    {
        foreach (var button in AnswerButtons)
        {
            button.Touched -= ReactToSelectedAnswer;
            button.Dispose();
        }
    }

    private void GenerateProblem()
    {
        var problem = new ParentalGateSumProblem(NumberOfWrongAnswers, MaxAnswerValue);
        var sign = problem.Operation == ParentalGateSumProblemOperation.Addition ? '+' : '-';
        ProblemText.Text = $"{problem.FirstOperand}{sign}{problem.SecondOperand}=?";

        var place = Chance.Whole(0, AnswerButtons.Length - 1);
        var wrong = 0;
        for (var i = 0; i < AnswerButtons.Length; i++)
            AnswerButtons[i].Initialize(i == place ? problem.CorrectAnswer : problem.WrongAnswers[wrong++], i == place);
    }

    private void ReactToSelectedAnswer(ParentalGateAnswerButton button)
    {
        isChosenAnswerCorrect = button.IsAnswerCorrect;
        StartRoutine(ProcessAnswer());
    }
}

/// <summary>A button with an answer on it.</summary>
public sealed class ParentalGateAnswerButton : IDisposable
{
    public ButtonWidget Button = null!;
    public TextRenderer Text = null!;

    public event Action<ParentalGateAnswerButton>? Touched;

    public bool IsAnswerCorrect { get; private set; }

    public void Initialize(int answer, bool isThisAnswerCorrect)
    {
        Text.Text = $"{answer}";
        IsAnswerCorrect = isThisAnswerCorrect;
        Button.Touched += ReactToButtonTouch;
    }

    public void Enable(bool value) => Button.EnableTouch(value);

    public void Dispose() => Button.Touched -= ReactToButtonTouch;

    private void ReactToButtonTouch(ButtonWidget button) => Touched?.Invoke(this);
}
