namespace Pexil.ParentMenus;

/// <summary>Opens a page, for grown-ups only unless its settings say otherwise.</summary>
public abstract class BaseOpenUrlButton : ButtonWidget
{
    /// <summary>Answers while the other buttons are locked.</summary>
    public bool ignoreLockWidget;

    /// <summary>The page; nothing opens without one.</summary>
    protected virtual string GetUri() => "";

    protected override bool DoBreakTouch() => base.DoBreakTouch() || !ignoreLockWidget && AppState.instance!.lockWidgets;

    protected override void DoTouch()
    {
        if (GetUri() is not { Length: > 0 } uri) return;
        this.BehindGate(() => UriUtilities.OpenUriWithAudit(this, uri));
    }
}

/// <summary>A link for each platform; those that have none take the default.</summary>
public sealed class UriOpenButton : BaseOpenUrlButton
{
    public string defaultUri = "";
    public Dictionary<OrunAppPlatform, string>? uri;

    protected override string GetUri() => uri?.GetValueOrDefault(EnumExtensions.Platform) ?? defaultUri;
}

/// <summary>Opens the brand's home page.</summary>
public sealed class UrlHomeButton : BaseOpenUrlButton
{
    protected override string GetUri() => AppConfig.HomeUrl;
}
