namespace Pexil.CrossPromo;

public sealed class OpenUIViewPromo : ButtonWidget;

public sealed class OpenAppLinkButton : ButtonWidget
{
    public string appKey = "";
    public string uaEvent = "";
    public OrunAppReferalsSource referalsSource = OrunAppReferalsSource.Other;
}
