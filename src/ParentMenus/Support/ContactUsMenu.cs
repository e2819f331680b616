namespace Pexil.ParentMenus;

public sealed class ContactUsMenuEventArgs : EventArgs
{
    public string Action { get; init; } = "";
    public string MenuType { get; init; } = "";
}

public interface IContactUsUI
{
    event EventHandler<ContactUsMenuEventArgs>? Closed;
    event EventHandler<ContactUsMenuEventArgs>? Contacted;
    void SetDesignType(string design);
}

/// <summary>Invites parents who do not like the game to say why.</summary>
public sealed class ContactUsMenu : CustomizableMenu<IContactUsUI>
{
    protected override string BaseTemplatePath => "UI/contactUsUIView";

    protected override void Initialize(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        View!.SetDesignType(design);
        View.Closed += (_, args) => closed?.Invoke(args);
        View.Contacted += (_, args) => success?.Invoke(args);
    }
}

public sealed class ContactUsStandardUIView : StandardMenuView, IContactUsUI
{
    public ButtonWidget contactUsButton = null!, closeButton = null!, lockScreen = null!;

    public event EventHandler<ContactUsMenuEventArgs>? Closed;
    public event EventHandler<ContactUsMenuEventArgs>? Contacted;

    private protected override OrunAppUIViewMode Mode => OrunAppUIViewMode.ContactUsView;
    private protected override string CloseMessage => "ov_cuClose";

    protected override void DoStart()
    {
        Connect(contactUsButton, _ => End(() =>
        {
            Messages.Send("oa_cuSuccess");
            Contacted?.Invoke(this, new() { Action = "touch", MenuType = menuType });
        }));
        Connect(closeButton, Close);
        Connect(lockScreen, Close);
    }

    private void Close(ButtonWidget sender) => End(() => Closed?.Invoke(this, new() { Action = "close", MenuType = menuType }));
}

/// <summary>Opens the mail to support.</summary>
public sealed class SupportButton : BaseOpenUrlButton
{
    protected override string GetUri() => SupportEngine.CreateSupportUri();
}
