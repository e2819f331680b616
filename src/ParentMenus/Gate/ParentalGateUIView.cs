using System.Collections;

namespace Pexil.ParentMenus;

/// <summary>
/// A dialog with something that only a grown-up can do. It ends in one of three ways, tells of it once, and goes.
/// </summary>
public abstract class ParentalGateUIView : Component
{
    private static readonly ILog Log = LogFactory.CreateFor<ParentalGateUIView>(LogConstants.MainLog);

    public DialogFittingOptions DialogFittingOptions = new();

    /// <summary>What dims the game behind the dialog; it comes with the dialog.</summary>
    [NotStored] public FullscreenDialogBackground? Background;

    public TextRenderer? TitleText;
    public SceneObject? FrameRoot;
    public SceneObject? CloseButtonRoot;
    public ButtonWidget? CloseButton;

    /// <summary>All around the dialog: a tap there closes it.</summary>
    public ButtonWidget? LockScreen;

    public ButtonWidget? EscapeButton;

    private IDisposable? gestures;

    public event EventHandler<ParentalGateEventArgs>? Closed;

    protected ParentalGateAppUICommunication AppUICommunication { get; private set; } = null!;
    protected ParentalGateEventArgs CloseEventArgs { get; } = new();
    protected ParentalGateSettings Settings { get; private set; } = null!;

    /// <summary>Answers that were judged.</summary>
    protected int NumberOfAttempts { get; private set; }

    protected bool IsDestroying { get; private set; }
    protected int MaxNumberOfAttempts => Settings.GetMaxCount();

    public void SetSource(string source) => CloseEventArgs.Source = source;
    public void SetLogic(ParentalGateLogic logic) => CloseEventArgs.Logic = logic;
    public void SetDesign(string design) => CloseEventArgs.Design = design;
    public void SetSettings(ParentalGateSettings settings) => Settings = settings;
    public void SetCamera(Camera? camera) => DialogFittingOptions.Camera = camera;

    // What each kind of dialog decides ---------------------------------------------------------------------------------

    protected abstract void ValidateAnswer(out bool answerIsCorrect, out object? answer);

    protected virtual void DoDestroy() { }

    protected virtual void ReactToEscapeButton(ButtonWidget button) => Close();

    protected virtual void ReactToLockScreen(ButtonWidget button) => Close();

    protected virtual void ReactToCloseButton(ButtonWidget button) => Close();

    protected virtual void EnableCustomButtons(bool value) { }

    /// <summary>Another answer may be given.</summary>
    protected virtual void RestartAfterFailedAttempt() { }

    // Beginning --------------------------------------------------------------------------------------------------------

    public virtual void Initialize()
    {
        AppUICommunication = new();
        AppUICommunication.RegisterUIView();
        gestures = Gestures.HoldOff();
        DialogFittingOptions.Initialize(Transform);
        InitializeBackground();
        FitToCamera();
        // The window can change its shape while the dialog is open.
        Messages.Subscribe(AdaptiveUIContainer.SizeMessage, FitToCamera);
        SubscribeToCloseButtons();
        // A child who goes on pressing a remote control's Enter must not answer by that.
        if (CloseButton.IsLive()) RemoteControl.Suggest(CloseButton.Owner);
    }

    public virtual void FitToCamera()
    {
        DialogFittingOptions.Update(0, keepZ: Transform.Parent.IsLive());
        if (!Background.IsLive() || DialogFittingOptions.Camera.Live() is not { } camera) return;
        Vector3 corner = Background.Transform.ToLocal(camera.ViewportToWorld(default, 1)), opposite = Background.Transform.ToLocal(camera.ViewportToWorld(Vector2.One, 1));
        Background.UpdateLayout(Rect.FromMinMax(corner.To2D(), opposite.To2D()));
    }

    private void InitializeBackground()
    {
        if (!Background.IsLive()) return;
        Background.Name = "Background";
        Background.Transform.ResetToParent(Transform, default);
        if (Background.CloseButton.IsLive())
        {
            // The header takes over what the frame had.
            FrameRoot.Dispose();
            CloseButtonRoot.Dispose();
            Background.HeaderText = TitleText;
            CloseButton = Background.CloseButton;
        }

        LockScreen = Background.Background.Owner.Get<ButtonWidget>();
        EscapeButton = Background.EscapeButton;
        if (!CloseButton.IsLive()) return;
        // However the dialog is closed, it is the cross that moves.
        foreach (var button in (ButtonWidget?[])[LockScreen, EscapeButton])
        {
            if (!button.IsLive()) continue;
            button.widgetSettings.widget = CloseButton.widgetSettings.widget.Live() ?? CloseButton.Owner;
            button.RefreshWidgetScale();
        }
    }

    // Answers ----------------------------------------------------------------------------------------------------------

    /// <summary>Judges what was answered. Meanwhile no button takes a touch.</summary>
    protected virtual IEnumerator ProcessAnswer()
    {
        EnableAllButtons(false);
        NumberOfAttempts++;
        ValidateAnswer(out var correct, out var answer);
        if (correct) Succeed(answer);
        else if (NumberOfAttempts < MaxNumberOfAttempts)
        {
            RestartAfterFailedAttempt();
            EnableAllButtons(true);
        }
        else Reject();

        yield break;
    }

    private void Succeed(object? answer)
    {
        AppUICommunication.SendSuccessEvent();
        End(ParentalGateCloseAction.Success, answer);
    }

    private void Reject()
    {
        AppUICommunication.SendRejectEvent();
        End(ParentalGateCloseAction.Auto);
    }

    public void Close()
    {
        if (IsDestroying) return;
        AppUICommunication.SendCloseEvent();
        End(ParentalGateCloseAction.Manual);
    }

    private void End(ParentalGateCloseAction closeAction, object? answer = null)
    {
        (CloseEventArgs.CloseAction, CloseEventArgs.NumberOfAttempts, CloseEventArgs.Answer) = (closeAction, NumberOfAttempts, answer);
        // Whatever a listener does, the others hear of it and the dialog goes.
        foreach (var listener in Delegate.EnumerateInvocationList(Closed)) EventTools.Guard(() => listener(this, CloseEventArgs), Log);
        DestroyView();
    }

    private void DestroyView()
    {
        if (IsDestroying) return;
        IsDestroying = true;
        Owner.Destroy();
    }

    protected override void Destroyed()
    {
        Messages.Unsubscribe(AdaptiveUIContainer.SizeMessage, FitToCamera);
        AppUICommunication?.CancelUIViewRegistration();
        gestures?.Dispose();
        UnsubscribeFromCloseButtons();
        DoDestroy();
    }

    // Buttons ----------------------------------------------------------------------------------------------------------

    protected void EnableAllButtons(bool value)
    {
        EnableCloseButtons(value);
        EnableCustomButtons(value);
    }

    protected void EnableCloseButtons(bool value)
    {
        foreach (var button in (ButtonWidget?[])[CloseButton, LockScreen, EscapeButton]) button.Live()?.EnableTouch(value);
    }

    private void SubscribeToCloseButtons()
    {
        if (CloseButton.IsLive()) CloseButton.Touched += ReactToCloseButton;
        if (LockScreen.IsLive()) LockScreen.Touched += ReactToLockScreen;
        if (EscapeButton.IsLive()) EscapeButton.Touched += ReactToEscapeButton;
    }

    private void UnsubscribeFromCloseButtons()
    {
        if (CloseButton is not null) CloseButton.Touched -= ReactToCloseButton;
        if (LockScreen is not null) LockScreen.Touched -= ReactToLockScreen;
        if (EscapeButton is not null) EscapeButton.Touched -= ReactToEscapeButton;
    }
}

/// <summary>Takes the Back key for a tap on this button.</summary>
public sealed class ParentalGateEscapeButton : ButtonWidget
{
    protected override void Frame()
    {
        if (!Keys.WentUp(RemoteKey.Back)) return;
        Keys.Take();
        Touch();
    }
}
