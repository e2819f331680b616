namespace Pexil.Game;

/// <summary>A button whose work is meant for grown-ups: the gate stands before it.</summary>
public class UIButtonWithParentalGate : UIButton
{
    private IParentalGateService parentalGateService = null!;

    [Inject]
    public void InjectParentalGate(IParentalGateService parentalGateService) => this.parentalGateService = parentalGateService;

    protected override Task OnClick()
    {
        // The menu may have closed while the button moved.
        if (!IsDestroyed) parentalGateService.CreateUIView(view =>
        {
            // The remote control comes back here once the gate is passed. A child who gives up comes to the button that closes the menu.
            RemoteControl.Suggest(Owner);
            OnParentalEndAction(view);
        });
        return Task.CompletedTask;
    }

    /// <summary>The button's work, once a grown-up has passed the gate.</summary>
    protected virtual void OnParentalEndAction(Component? view) { }
}

public sealed class RateButton : UIButtonWithParentalGate
{
    protected override void OnParentalEndAction(Component? view) => ReviewRequestProxy.OpenReview();
}

public sealed class SupportButton : UIButtonWithParentalGate
{
    protected override void OnParentalEndAction(Component? view) => UriUtilities.OpenUriWithAudit(this, SupportEngine.CreateSupportUri());
}

public sealed class WebsiteButton : UIButtonWithParentalGate
{
    protected override void OnParentalEndAction(Component? view) => UriUtilities.OpenUriWithAudit(this, AppConfig.HomeUrl);
}
