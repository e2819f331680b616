namespace Pexil.ParentMenus.Tests;

public class GateSettingsTests : GameTest
{
    /// <summary>Gives what "RateUs", "Purchase" and an unknown place ask, the design of sums, the answers allowed and the largest result.</summary>
    [Theory]
    [InlineData("", "Sum Age Sum '' 2 10")]
    [InlineData("""{"SourceType":{"rateus":{"Type":"Numbers"}},"MenuType":{"Sum":"Blue"},"MaxCount":3,"SumMaxValue":20}""", "Numbers Age Sum 'Blue' 3 20")]
    [InlineData("""{"SourceType":{"Default":{"Type":2}}}""", "Numbers Numbers Numbers '' 2 10")]
    [InlineData("""{"SourceType":{"Purchase":{"Type":"None"}},"MaxCount":0,"SumMaxValue":2}""", "Sum Age Sum '' 2 10")]
    [InlineData("""{"SourceType":{"Default":null},"MaxCount":3}""", "Sum Age Sum '' 2 10", true)]
    [InlineData("""{"SourceType":{"Default":{"Type":"Bananas"}}}""", "Sum Age Sum '' 2 10", true)]
    [InlineData("""[1, 2]""", "Sum Age Sum '' 2 10", true)]
    [InlineData("""no""", "Sum Age Sum '' 2 10", true)]
    public void The_remote_document_goes_before_what_is_built_in_and_nonsense_changes_nothing(string document, string expected, bool unreadable = false)
    {
        if (unreadable) ExpectReport("The gate's settings cannot be read");
        CloudPlatform.Current = new GivenRemoteValues(new() { ["zkv_sk_parentalGate"] = document });
        var settings = new ParentalGateSettings();
        CloudRemoteConfigBootstrap.Configure(TimeSpan.Zero);
        RemoteConfigBootstrap.Configure();
        CloudServicesBootstrap.Configure();
        StepUntil(() => RemoteConfig.IsInitialized);
        Frames(2);
        Assert.Equal(expected, string.Join(' ',
            settings.GetLogic(ParentalGateSource.RateUs), settings.GetLogic("PURCHASE"), settings.GetLogic("nobody"),
            $"'{settings.GetDesign(ParentalGateLogic.Sum)}'", settings.GetMaxCount(), settings.GetSumMaxValue()));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(10)]
    [InlineData(int.MaxValue)]
    public void A_sum_has_one_right_answer_and_no_number_is_zero_or_too_large(int max)
    {
        var operations = new HashSet<ParentalGateSumProblemOperation>();
        for (var i = 0; i < 500; i++)
        {
            var problem = new ParentalGateSumProblem(2, max);
            var (a, b, answer) = (problem.FirstOperand, problem.SecondOperand, problem.CorrectAnswer);
            operations.Add(problem.Operation);
            Assert.Equal(answer, problem.Operation == ParentalGateSumProblemOperation.Addition ? a + b : a - b);
            int[] answers = [answer, .. problem.WrongAnswers];
            Assert.Equal(3, answers.Distinct().Count());
            Assert.All([a, b, .. answers], n => Assert.InRange(n, 1, max));
        }

        Assert.Equal(2, operations.Count);
        Assert.Throws<ArgumentOutOfRangeException>("maxAnswerValue", () => new ParentalGateSumProblem(2, 2));
    }
}
