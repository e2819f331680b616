namespace Pexil.ParentMenus;

/// <summary>Digits to type, all different, in order.</summary>
public sealed class ParentalGateNumbersTask(int numberOfAnswers)
{
    public int NumberOfAnswers => numberOfAnswers;
    public int[] Answers { get; } = DistinctNumbers.Choose(numberOfAnswers, ChooseRandomNumeral);

    public static int ChooseRandomNumeral() => Chance.Whole(0, 9);
}

/// <summary>Asks for two digits that are written as words: only who can read finds them.</summary>
public sealed class ParentalGateNumbersUIView : ParentalGateNumberPadUIView
{
    private const string TextColorTagFormat = "<color=#{0}>";

    private static readonly string[] numberLocalizationTerms =
    [
        "PARENTAL_GATE_ZERO", "PARENTAL_GATE_ONE", "PARENTAL_GATE_TWO", "PARENTAL_GATE_THREE", "PARENTAL_GATE_FOUR",
        "PARENTAL_GATE_FIVE", "PARENTAL_GATE_SIX", "PARENTAL_GATE_SEVEN", "PARENTAL_GATE_EIGHT", "PARENTAL_GATE_NINE",
    ];

    private int[] correctAnswers = [];

    public TextRenderer TaskText = null!;
    public Color FirstAnswerColor = Color.Black, SecondAnswerColor = Color.Black;

    /// <summary>Added to the height at which Russian words stand: below 0 they stand lower.</summary>
    public float RuLocalizationShift = -50;

    protected override int NumberOfAnswers => 2;

    public override void Initialize()
    {
        base.Initialize();
        correctAnswers = new ParentalGateNumbersTask(NumberOfAnswers).Answers;
        UpdateTaskLocalization();
        if (AppState.instance?.CurrentLang == OrunAppUILang.ru) TaskText.Transform.LocalPosition += new Vector3(0, RuLocalizationShift, 0);
    }

    protected override void ValidateAnswer(out bool answerIsCorrect, out object? answer) => (answerIsCorrect, answer) = (Answers.SequenceEqual(correctAnswers), null);

    private void UpdateTaskLocalization()
    {
        string first = GetNumeralText(correctAnswers[0]), second = GetNumeralText(correctAnswers[1]);
        TaskText.Text = IsRightToLeft ? $"{Tag(SecondAnswerColor)}{second} {Tag(FirstAnswerColor)},{first}" : $"{Tag(FirstAnswerColor)}{first}, {Tag(SecondAnswerColor)}{second}";
    }

    private static bool IsRightToLeft => System.Globalization.CultureInfo.GetCultureInfo(Texts.Language).TextInfo.IsRightToLeft;

    private static string Tag(Color color)
    {
        Color32 c = color;
        return string.Format(System.Globalization.CultureInfo.InvariantCulture, TextColorTagFormat, $"{c.R:X2}{c.G:X2}{c.B:X2}");
    }

    private static string GetNumeralText(int number) => Texts.Get("zkv/" + numberLocalizationTerms[number]);
}
