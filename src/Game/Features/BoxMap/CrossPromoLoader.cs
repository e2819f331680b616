namespace Pexil.Game;

/// <summary>Has the icons of other apps loaded, as soon as remote values tell which there are.</summary>
public sealed class CrossPromoLoader : IDisposable
{
    private readonly CrossPromoSettings settings;
    private readonly CrossManager crossManager;
    private readonly IAlphabetsData alphabetsData;

    public CrossPromoLoader(CrossPromoSettings settings, CrossManager crossManager, IAlphabetsData alphabetsData)
    {
        (this.settings, this.crossManager, this.alphabetsData) = (settings, crossManager, alphabetsData);
        RemoteConfig.Initialized += Load;
    }

    public void Dispose() => RemoteConfig.Initialized -= Load;

    private void Load()
    {
        SetContCrossPromoForLanguages();
        LoadCrossPromo();
    }

    public void SetContCrossPromoForLanguages()
    {
        if (settings.AfterEachLetter) SetContCrossPromoForEachLanguage();
        else crossManager.SetNumberOfPromosForLanguage(OrunAppUILang.none, settings.CountCrossPromo);
    }

    public void LoadCrossPromo()
    {
        crossManager.WasMinigameLaunched = true;
        crossManager.LoadPromoForCurrentLanguage();
    }

    public void SetContCrossPromoForEachLanguage()
    {
        foreach (var (language, alphabet) in alphabetsData.AllAlphabets)
            if (language != OrunAppUILang.none) crossManager.SetNumberOfPromosForLanguage(language, alphabet.Length);
    }
}
