namespace Pexil.Game;

public sealed class LocalizationService(Config.AppState appState)
{
    public OrunAppUILang CurrentLanguage => appState.CurrentLang;
}
