namespace Pexil.CrossPromo;

/// <summary>The one place where cross-promotion leaves the game.</summary>
public sealed class AppStoreProxy : Component
{
    public static event Action<AppIdentifierInfo>? StoreOpened { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }
    public event EventHandler? ReturnFromStore { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    public bool OpenApp(string? appTag, string eventName, OrunAppReferalsSource referralSource, string? iconTag) => throw new NotImplementedException();
    public void SendAnalytics(string eventName, string action, string? appTag, string? appAlias, string? iconTag) => throw new NotImplementedException();
    public void PreloadAppStoreViewer(string appTag) => throw new NotImplementedException();
}
