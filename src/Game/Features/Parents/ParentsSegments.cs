namespace Pexil.Game;

/// <summary>Sends analytics events when parents are shown terms and privacy, and when they agree.</summary>
public abstract class PrivacySegment : Segment
{
    private static readonly string OpenedEventKey = EventKey("pu", "openPrivacy"), ClosedEventKey = EventKey("pu", "closePrivacy");

    public void SendOpened() => Send(OpenedEventKey);
    public void SendClosed() => Send(ClosedEventKey, new AnalyticParameter("action", "agree"));
}

public sealed class PrivacyPolicyViewSegment : PrivacySegment;

public sealed class WelcomeParentViewSegment : PrivacySegment;

public sealed class PrivacyPolicyViewAnalyticsSubscriber : NarvoSceneComponent
{
    private PrivacyPolicyViewSegment policyViewSegment = null!;

    public PrivacyPolicyView PrivacyPolicyView = null!;
    public PrivacyPolicyPassButton PrivacyPolicyPassButton = null!;

    [Inject]
    public void Construct(PrivacyPolicyViewSegment policyViewSegment) => this.policyViewSegment = policyViewSegment;

    protected override void Wake()
    {
        PrivacyPolicyView.OnViewOpened += (_, _) => policyViewSegment.SendOpened();
        PrivacyPolicyPassButton.OnClicked += (_, _) => policyViewSegment.SendClosed();
    }
}

public sealed class WelcomeParentViewAnalyticsSubscriber : NarvoSceneComponent
{
    private WelcomeParentViewSegment welcomeParentViewSegment = null!;

    public ButtonWidget ButtonWidget = null!;

    [Inject]
    public void Construct(WelcomeParentViewSegment welcomeParentViewSegment)
    {
        this.welcomeParentViewSegment = welcomeParentViewSegment;
        ButtonWidget.Touched += _ => welcomeParentViewSegment.SendClosed();
    }

    protected override void Wake() => welcomeParentViewSegment.SendOpened();
}
