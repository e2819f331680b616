using Pexil.Alphabet;
using Pexil.Game;
using static Pexil.Testing.GameTest;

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
            StepUntil(() => Search.First<LetterAnimator>()?.IsLetterFitForFirstStage == true, 40, "the letter");
            Seconds(1);
            Reached?.Invoke("letter");
            StepUntil(() => Search.All<PresentBox>().Any(), 40, "the presents");
            Seconds(3);
            Reached?.Invoke("presents");
            Tap(Search.First<PresentBox>()!.Transform.Position);
            StepUntil(() => Scenes.Active.Name == nameof(PexilSceneName.PexilMiniGame), 10, "the round");
            Seconds(0.1);
            Reached?.Invoke("round");
            if (!PlaysRound) GameplayServiceLocator.ServiceFor<MiniGameLifecycle>()!.FinishGame();
            else new RoundPlayer().Finish();
            StepUntil(() => Search.First<MetaLetterFinal>() is not null, 10, "the final");
            Seconds(2);
            Reached?.Invoke("final");
            Seconds(1.6);
            Reached?.Invoke("dance");
            StepUntil(() => Scenes.Active.Name == nameof(PexilSceneName.MetaLobby), 30, "the way back");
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
        StepUntil(() => Search.First<LetterCardContainer>()?.LetterCards.Count > 0, 10, "the letters map");
    }

    private void Hear(PlayingSound sound) => Heard.Add(sound.Clip.Name);
}
