using System.Text;

namespace Pexil.ParentMenus;

public enum ParentalGateSumProblemOperation { Addition = 0, Subtraction = 1 }

/// <summary>A sum that small children cannot do yet, with its answer and some wrong ones. Small answers come from a subtraction, so that no number gives them away.</summary>
public sealed class ParentalGateSumProblem
{
    public const int MinNumberOfWrongAnswers = 0;
    public const int MinAnswerValue = 1;

    public ParentalGateSumProblem(int numberOfWrongAnswers, int maxAnswerValue)
    {
        ValidateInputValues(numberOfWrongAnswers, maxAnswerValue);
        (NumberOfWrongAnswers, MaxAnswerValue) = (numberOfWrongAnswers, maxAnswerValue);
        CorrectAnswer = ChooseRandomNumber();
        if (CorrectAnswer > maxAnswerValue / 2)
        {
            Operation = ParentalGateSumProblemOperation.Addition;
            FirstOperand = Chance.Whole(1, CorrectAnswer - 1);
            SecondOperand = CorrectAnswer - FirstOperand;
        }
        else
        {
            Operation = ParentalGateSumProblemOperation.Subtraction;
            FirstOperand = Chance.Whole(CorrectAnswer + 1, maxAnswerValue);
            SecondOperand = FirstOperand - CorrectAnswer;
        }

        WrongAnswers = DistinctNumbers.Choose(numberOfWrongAnswers, ChooseRandomNumber, CorrectAnswer);
    }

    public int MaxAnswerValue { get; }
    public int NumberOfWrongAnswers { get; }
    public int FirstOperand { get; }
    public int SecondOperand { get; }
    public ParentalGateSumProblemOperation Operation { get; }
    public int CorrectAnswer { get; }
    public int[] WrongAnswers { get; }

    public int ChooseRandomNumber() => Chance.Whole(MinAnswerValue, MaxAnswerValue);

    public override string ToString() => new StringBuilder()
        .AddHeading("Parental Gate Sum Problem")
        .AddHeading("Generated values", prependLine: true)
        .AddLineToString(nameof(FirstOperand), FirstOperand)
        .AddLineToString(nameof(Operation), Operation)
        .AddLineToString(nameof(SecondOperand), SecondOperand)
        .AddLineToString(nameof(CorrectAnswer), CorrectAnswer)
        .AddLineToString(nameof(WrongAnswers), string.Join(", ", WrongAnswers))
        .AddHeading("Input values", prependLine: true)
        .AddLineToString(nameof(MaxAnswerValue), MaxAnswerValue)
        .AddLineToString(nameof(NumberOfWrongAnswers), NumberOfWrongAnswers)
        .ToString();

    private static void ValidateInputValues(int numberOfWrongAnswers, int maxAnswerValue)
    {
        if (numberOfWrongAnswers < MinNumberOfWrongAnswers)
            throw OutOfRange(nameof(numberOfWrongAnswers), numberOfWrongAnswers, ">=", MinNumberOfWrongAnswers, nameof(MinNumberOfWrongAnswers));
        if (numberOfWrongAnswers >= maxAnswerValue)
            throw OutOfRange(nameof(maxAnswerValue), maxAnswerValue, ">", numberOfWrongAnswers, nameof(numberOfWrongAnswers));
    }

    private static ArgumentOutOfRangeException OutOfRange(string parameter, int actual, string sign, int bound, string boundName) =>
        new(parameter, actual, $"{nameof(ParentalGateSumProblem)} requires this parameter to be {sign} {bound} (see {boundName})");
}
