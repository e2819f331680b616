namespace Pexil.Game.Tests;

public class StoryTests : GamePlay
{
    [Fact]
    public void A_card_leads_over_story_present_and_round_to_the_final_and_back_to_the_map()
    {
        Launcher.Start("MetaLobby");
        var road = new RoadPlayer(LetterCharacter.Bear) { PlaysRound = true };
        road.Play();
        Assert.Equal(["Bear1", "Letter", "Bear2", "Bear3"], road.Heard.FindAll(s => s is "Letter" || s.StartsWith("Bear", StringComparison.Ordinal)).Take(4));
        Assert.Equal([LetterCharacter.Bear], Get<MetaLettersService>().CompletedLetters.Select(l => l.Character));
    }
}
