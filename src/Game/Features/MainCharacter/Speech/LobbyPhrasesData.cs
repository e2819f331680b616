namespace Pexil.Game;

/// <summary>What the character says on the letters map, never the same twice in a row, from visit to visit.</summary>
public sealed class LobbyPhrasesData : DataAsset
{
    public List<string> WelcomePhrases = [], BackToLobbyPhrases = [];

    private string? lastWelcomePhrase, lastBackToLobbyPhrase;

    /// <summary>Each read draws the next one.</summary>
    public string RandomWelcomePhrase => lastWelcomePhrase = WelcomePhrases.RandomOther(lastWelcomePhrase);

    public string RandomBackToLobbyPhrase => lastBackToLobbyPhrase = BackToLobbyPhrases.RandomOther(lastBackToLobbyPhrase);
}
