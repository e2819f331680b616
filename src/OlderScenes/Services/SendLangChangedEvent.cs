namespace Pexil.OlderScenes;

/// <summary>When it is switched off, tells older scenes if the language has changed since it was switched on.</summary>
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
