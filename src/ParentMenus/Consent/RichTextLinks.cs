namespace Pexil.ParentMenus;

/// <summary>The camera through which a text is seen, if that is not the main one.</summary>
public interface ICustomCameraForATT
{
    Camera CameraInstance { get; }
}

/// <summary>Opens the links of the text beside it, once a grown-up has agreed.</summary>
public class RichTextLinks : Component
{
    private const string PrivacyId = "privacy", TermsId = "terms";

    private static readonly ILog Log = LogFactory.CreateFor<RichTextLinks>();

    private TextRenderer text = null!;
    private ICustomCameraForATT? cameraProvider;

    [NotStored] public string PrivacyLink = "", TermsLink = "";

    public void Connect(ICustomCameraForATT? cameraProvider) => this.cameraProvider = cameraProvider;

    public void OnMouseUpAsButtonMT()
    {
        if ((cameraProvider?.CameraInstance.Live() ?? Camera.Main) is not { } camera) return;
        var pointer = InputMT.mousePosition;
        if (text.FindLink(pointer.To2D(), camera) is { } link) Open(link);
        else Log.Debug("OnPointerClick link not found");
    }

    /// <summary>Opens a link by its identifier in the text: "privacy" and "terms" are pages of the brand, anything else is an address.</summary>
    public void Open(string link)
    {
        var address = link switch
        {
            PrivacyId => PrivacyLink,
            TermsId => TermsLink,
            _ => link,
        };
        ParentalGate.GateService.CreateUIView(_ => UriUtilities.OpenUri(address));
    }

    protected override void Wake() => text = Owner.Need<TextRenderer>();
}

/// <summary>A large key around a link: letters are small for a finger.</summary>
public sealed class RichTextLinkButton : ButtonWidget, ILeadsAway
{
    public RichTextLinks Links = null!;

    /// <summary>The link's identifier.</summary>
    public string Link = "";

    protected override void DoTouch()
    {
        base.DoTouch();
        Links.Open(Link);
    }
}

/// <summary>Writes the game's name where the text beside it says "$". In the template it comes after the component that writes the text.</summary>
public sealed class AttTextApplicationNameSwitcher : Component
{
    private TextRenderer text = null!;

    protected override void Wake()
    {
        text = Owner.Need<TextRenderer>();
        Texts.LanguageChanged += Write;
        Write();
    }

    protected override void Destroyed() => Texts.LanguageChanged -= Write;

    private void Write() => text.Text = text.Text.Replace("$", Device.AppName);
}
