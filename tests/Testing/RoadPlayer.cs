using Pexil.Alphabet;
using Pexil.Game;

namespace Pexil.Testing;

/// <summary>Goes the road of a letter as a child does: from its card over the story, a present and its round to the final, and back to the map.</summary>
public sealed class RoadPlayer(LetterCharacter letter)
{
    /// <summary>Called when the child has come to the letter, the presents, the round, the final and the dance.</summary>
    public Action<string>? Reached { get; set; }

    /// <summary>Otherwise the round counts as finished as soon as it has begun.</summary>
    public bool PlaysRound { get; set; }

    /// <summary>All that was heard, in its order.</summary>
    public List<string> Heard { get; } = [];

    /// <summary>The words of its presents that lack the letter of which the story tells.</summary>
    public static List<string> WordsWithoutLetter(LetterCharacter story)
    {
        var (alphabets, characters) = (Alphabets.alphabetsData, Alphabets.CharactersContainer);
        var letter = LetterAnimal.LetterOf(story, alphabets);
        return [.. Context.Project!.Get<MetaLettersService>().GetPresentsFor(story).Select(characters.GetTranslatedName)
            .Where(word => !word.Any(l => LetterAnimal.AsTaught(l.ToString(), alphabets) == letter))];
    }

    /// <summary>Ends when the letters map stands again. What does not come within its time is named by an exception.</summary>
    public void Play()
    {
        Mixer.Begun += Hear;
        try
        {
            OpenMap();
            Search.First<LetterCardSelector>()!.SelectLetter(this, letter);
            Until(() => Search.First<LetterAnimator>()?.IsLetterFitForFirstStage == true, "the letter", 40);
            GameTest.Seconds(1);
            Reached?.Invoke("letter");
            Until(() => Search.All<PresentBox>().Any(), "the presents", 40);
            GameTest.Seconds(3);
            Reached?.Invoke("presents");
            Touch(Search.First<PresentBox>()!.Transform.Position);
            Until(() => Scenes.Active.Name == nameof(PexilSceneName.PexilMiniGame), "the round");
            GameTest.Seconds(0.1);
            Reached?.Invoke("round");
            if (!PlaysRound) GameplayServiceLocator.ServiceFor<MiniGameLifecycle>()!.FinishGame();
            else new RoundPlayer().Finish();
            Until(() => Search.First<MetaLetterFinal>() is not null, "the final");
            GameTest.Seconds(2);
            Reached?.Invoke("final");
            GameTest.Seconds(1.6);
            Reached?.Invoke("dance");
            Until(() => Scenes.Active.Name == nameof(PexilSceneName.MetaLobby), "the way back", 30);
        }
        finally
        {
            Mixer.Begun -= Hear;
        }

        for (var phrase = 1; phrase <= 4; phrase++)
            if (!Heard.Contains($"{letter}{phrase}")) throw new InvalidOperationException($"The line {letter}{phrase} is not heard");
        if (WordsWithoutLetter(letter) is { Count: > 0 } words) throw new InvalidOperationException($"Its game has not its letter: {string.Join(", ", words)}");
    }

    private static void OpenMap()
    {
        if (Scenes.Active.Name != nameof(PexilSceneName.MetaLobby)) Context.Project!.Get<AppStateMachine>().ChangeState(Game.AppState.MetaLobby);
        Until(() => Search.First<LetterCardContainer>()?.LetterCards.Count > 0, "the letters map");
    }

    private static void Until(Func<bool> condition, string what, double seconds = 10)
    {
        for (var left = seconds * 60; !condition(); left--)
        {
            if (left <= 0) throw new TimeoutException($"{what} does not come");
            GameTest.Frames();
        }
    }

    private static void Touch(Vector3 place)
    {
        Touches.Press(1, GameTest.Pixel(place));
        GameTest.Seconds(0.05);
        Touches.Release(1);
    }

    private void Hear(PlayingSound sound) => Heard.Add(sound.Clip.Name);
}
