using System.Text;

namespace Pexil.ParentMenus;

/// <summary>Whether somebody born in a year is a grown-up.</summary>
public sealed class ParentalGateUserAge(int birthYear)
{
    public const int MinAge = 16, MaxAge = 120;

    public int BirthYear => birthYear;
    public int CurrentYear { get; } = GetCurrentYear();
    public int Age => CurrentYear - BirthYear;
    public bool AgeIsValid => Age is >= MinAge and <= MaxAge;

    public static int GetCurrentYear() => Clock.UtcNow.Year;

    public override string ToString()
    {
        return new StringBuilder()
            .AddHeading("Input values")
            .AddLineToString(nameof(BirthYear), BirthYear)
            .AddHeading("Generated values", prependLine: true)
            .AddLineToString(nameof(CurrentYear), CurrentYear)
            .AddLineToString(nameof(Age), Age)
            .AddLineToString(nameof(AgeIsValid), AgeIsValid)
            .AddHeading("Value limits", prependLine: true)
            .AddLineToString(nameof(MinAge), $"{MinAge} ({BornAt(MinAge)})")
            .AddLineToString(nameof(MaxAge), $"{MaxAge} ({BornAt(MaxAge)})")
            .ToString();

        string BornAt(int age) => $"(year of birth is {CurrentYear - age})";
    }
}

/// <summary>Asks for the year of birth.</summary>
public sealed class ParentalGateAgeUIView : ParentalGateNumberPadUIView
{
    protected override int NumberOfAnswers => 4;

    protected override void ValidateAnswer(out bool answerIsCorrect, out object? answer)
    {
        var user = new ParentalGateUserAge(ConvertAnswersToYear());
        answerIsCorrect = user.AgeIsValid;
        answer = user.AgeIsValid ? user.Age : null;
    }

    private int ConvertAnswersToYear() => Answers.Count == NumberOfAnswers
        ? Answers.Aggregate((year, digit) => year * 10 + digit)
        : throw new InvalidOperationException("Number of answers is requires to be equal to " + NumberOfAnswers);
}
