namespace Pexil.OlderScenes;

/// <summary>Tells older scenes when it goes that the language has changed meanwhile.</summary>
public sealed class SendLangChangedEvent : Component
{
    private const string MenuLangChanged = "MenuLangChanged", OnLangChange = "OnLangChange";

    [Inject] private readonly Config.AppState appState = null!;

    private OrunAppUILang startLanguage;

    protected override void Enabled() => startLanguage = appState.CurrentLang;

    protected override void Disabled()
    {
        if (appState.CurrentLang == startLanguage) return;
        Messages.Send(MenuLangChanged);
        Machines.SendAll(OnLangChange);
    }
}
