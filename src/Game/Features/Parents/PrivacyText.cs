namespace Pexil.Game;

/// <summary>Puts the pages' addresses into the links of the text beside it.</summary>
public sealed class PrivacyTextLinkSet : Component
{
    private const string LinkPrefix = "<link=\"", PrivacyPlaceholderLink = "privacy", TermsPlaceholderLink = "terms";

    private TextRenderer text = null!;

    [Inject] private readonly IAppBrandConfig brand = null!;

    /// <summary>The brand's page, if none is set.</summary>
    public string PrivacyLink = "", TermsLink = "";

    public void SetLink(string placeholderLink, string targetLink) => text.Text = text.Text.Replace(LinkPrefix + placeholderLink, LinkPrefix + targetLink);

    protected override void Wake() => text = Owner.Need<TextRenderer>();

    protected override void FirstFrame()
    {
        SetLink(PrivacyPlaceholderLink, PrivacyLink.Or(brand.PrivacyPolicyUrl));
        SetLink(TermsPlaceholderLink, TermsLink.Or(brand.TermsOfUseUrl));
    }
}

/// <summary>A text whose links carry their addresses. The parental gate stands before them, as before all links.</summary>
public sealed class PrivacyBannerLinkedText : RichTextLinks;
