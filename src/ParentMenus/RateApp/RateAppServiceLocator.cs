namespace Pexil.ParentMenus;

/// <summary>The parts of the rating that can be replaced.</summary>
public static class RateAppServiceLocator
{
    private static IMenuDesign? parentalMenu, contactUsMenu, sharingLinkMenu, rateAppMenu;
    private static IRateAppLogic? rateApplicationLogic;
    private static string? shareAppLink;

    static RateAppServiceLocator() => Statics.Begin(() =>
    {
        parentalMenu = contactUsMenu = sharingLinkMenu = rateAppMenu = null;
        (rateApplicationLogic, shareAppLink) = (null, null);
    });

    public static IMenuDesign ParentalMenu => parentalMenu ?? throw Missing(nameof(parentalMenu));
    public static IMenuDesign ContactUsMenu => contactUsMenu ?? throw Missing(nameof(contactUsMenu));
    public static IMenuDesign SharingLinkMenu => sharingLinkMenu ?? throw Missing(nameof(sharingLinkMenu));
    public static IMenuDesign RateAppMenu => rateAppMenu ?? throw Missing("rateAppMenus");
    public static IRateAppLogic RateApplicationLogic => rateApplicationLogic ?? throw Missing(nameof(rateApplicationLogic));
    public static string ShareAppLink => shareAppLink ?? throw Missing(nameof(shareAppLink));

    public static void Configure(IMenuDesign parental, IMenuDesign contactUs, IMenuDesign sharingLink, IMenuDesign rateApp, IRateAppLogic logic, string shareText)
    {
        (parentalMenu, contactUsMenu, sharingLinkMenu, rateAppMenu) = (parental, contactUs, sharingLink, rateApp);
        (rateApplicationLogic, shareAppLink) = (logic, shareText);
    }

    private static InvalidOperationException Missing(string part) =>
        new(part + " for RateApp not configured, please call 'RateAppServiceLocator.Configure' before use RateApp");
}

public static class RateAppBootstrap
{
    /// <summary>Whatever is not given is the toolkit's own.</summary>
    public static void Configure(
        IMenuDesign? parentalMenuDesign = null, IMenuDesign? contactUsMenuDesign = null, IMenuDesign? sharingLinkMenuDesign = null,
        IMenuDesign? rateAppMenuDesign = null, IRateAppLogic? rateLogic = null, string? shareAppText = null) => RateAppServiceLocator.Configure(
        parentalMenuDesign ?? new ParentalGate(), contactUsMenuDesign ?? new ContactUsMenu(), sharingLinkMenuDesign ?? new ShareMenu(),
        rateAppMenuDesign ?? new RateAppMenu(), rateLogic ?? new StandardRateAppLogic(), shareAppText ?? ShareEngine.Link);
}
