
namespace Pexil.Game.Tests;

/// <summary>The game on a television: four arrows, Enter and Back.</summary>
public class TelevisionTests : GamePlay
{
    public TelevisionTests() => Device.IsTelevision = true;

    private static void Choose<T>(Func<T, bool>? which = null) where T : Component =>
        RemotePlayer.Choose(Search.All<T>().First(c => which?.Invoke(c) ?? true).Owner);

    /// <summary>Waits for something, and then until it stands.</summary>
    private static T Await<T>(double seconds = 10) where T : class
    {
        StepUntil(() => Search.First<T>() is not null, seconds, typeof(T).Name);
        Seconds(0.8);
        return Search.First<T>()!;
    }

    private static void CheckWays(string where)
    {
        StepUntil(() => RemoteControl.Selected is not null, 5, $"a selection {where}");
        Assert.True(RemotePlayer.Gaps() is { Count: 0 }, $"{where}: {string.Join(", ", RemotePlayer.Gaps())}");
    }

    [Theory]
    [InlineData("MetaLobby", 8)]
    [InlineData("PexilLobby", 4)]
    [InlineData("MetaIntro", 4)]
    [InlineData("MetaStory", 4)]
    [InlineData("MetaStory", 25)]
    [InlineData("PexilMiniGame", 8)]
    public void Everything_can_be_reached_from_everywhere(string scene, double seconds)
    {
        Launcher.Start(scene);
        Seconds(seconds);
        if (RemoteControl.Selected is null) RemotePlayer.Press(RemoteKey.Right);
        CheckWays(scene);
    }

    [Fact]
    public void From_the_first_start_through_a_whole_round_by_keys_alone()
    {
        var opened = new List<string>();
        Links.Opener = link =>
        {
            opened.Add(link);
            return true;
        };
        Launcher.Start();
        Seconds(1.5);
        RemotePlayer.Press(RemoteKey.Submit);

        // The window for parents asks a grown-up before its links open.
        var welcome = Await<ParentMenus.WelcomeParentsWindow>();
        Assert.Same(welcome.OkButton.Owner, RemoteControl.Selected);
        CheckWays("welcome");
        RemotePlayer.Choose(welcome.Owner.Find("Content/Terms")!);
        var gate = Await<ParentMenus.ParentalGateSumUIView>();
        CheckWays("gate");
        Assert.All(RemotePlayer.Remote.Reachable, o => Assert.StartsWith(gate.Owner.Path, o.Path));
        RemotePlayer.Press(RemoteKey.Back);
        Seconds(1);
        Assert.Empty(Search.All<ParentMenus.ParentalGateSumUIView>());
        Assert.Equal("Terms", RemoteControl.Selected?.Name);
        RemotePlayer.Press(RemoteKey.Submit);
        gate = Await<ParentMenus.ParentalGateSumUIView>();
        RemotePlayer.Choose(Array.Find(gate.AnswerButtons, a => a.IsAnswerCorrect)!.Button.Owner);
        Seconds(1);
        Assert.Single(opened);
        RemotePlayer.Choose(welcome.OkButton.Owner);

        var modes = Await<ChooseModeView>();
        CheckWays("modes");
        RemotePlayer.Choose(modes.ModeBlocks.Find(b => b.Mode == ModeType.Letters)!.Owner);
        RemotePlayer.Choose(modes.Owner.Find("Panel/Play")!);
        WaitForScene("MetaIntro");
        Seconds(2);
        RemotePlayer.Press(RemoteKey.Back);
        WaitForScene("MetaLobby");

        // A card out of sight comes when the arrows go there.
        StepUntil(() => Search.First<LetterCardContainer>()?.LetterCards.Count > 0 && RemoteControl.Selected is not null, 15, "a card");
        Seconds(4);
        Choose<LetterCard>(c => c.Character == LetterCharacter.Kitten);
        WaitForScene("MetaStory");
        Await<PresentBox>(60);
        Seconds(3);
        Choose<PresentBox>();
        WaitForScene("PexilMiniGame");

        // Enter sends home what is selected, and the next thing is selected by itself.
        var lifecycle = GameplayServiceLocator.ServiceFor<MiniGameLifecycle>()!;
        var isFinished = false;
        lifecycle.OnFinishing += (_, _) => isFinished = true;
        StepUntil(() =>
        {
            if (RemoteControl.Selected is not null && !isFinished) RemotePlayer.Press(RemoteKey.Submit);
            return isFinished;
        }, 300, "the round's end");
        StepUntil(() => Search.First<MetaLetterFinal>() is not null, 15, "the final");
        Seconds(3);
        WaitForScene("MetaLobby");
    }
}
