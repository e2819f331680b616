namespace Pexil.ParentMenus;

/// <summary>Asks for the year of birth, over the whole picture. It goes at once when nobody is to be asked any more.</summary>
public sealed class DateOfBirthDialog : Component
{
    private const string YearKey = ZkvSomeAnalytics.KeyUserBirthYear, AttemptsKey = "DateOfBirth_AttemptCounter", AlphaName = "_Alpha";
    private const int NoYear = -1;

    private static readonly ILog Log = LogFactory.CreateFor<DateOfBirthDialog>();

    private readonly ShaderValues okButtonLook = new();
    private IAnalyticsService analyticsService = null!;
    private IOptions<AgeRequest> dateOfBirthRemotes = null!;
    private Bounds bounds, backgroundBounds, headerBounds;
    private bool isAsking;

    public string PrivacyPolicyUrl = "";

    /// <summary>The title's place, and the whole dialog's. Each is given by its lower left corner and its size, and scaled to the picture.</summary>
    public Rect HeaderRect, MainRect;

    public Transform HeaderParent = null!, HeaderBackground = null!;
    public TextRenderer HeaderText = null!;

    /// <summary>The cross. Its parent holds nothing else, and is moved into the corner.</summary>
    public ButtonWidget CloseButton = null!;

    /// <summary>The cross's size by the picture's shape.</summary>
    public Curve CloseButtonFactor = new(new Key(0.5f, 1), new Key(2, 1));

    public Transform MainParent = null!;
    public ButtonWidget LeftArrow = null!, RightArrow = null!, OkButton = null!, PrivacyButton = null!;

    /// <summary>Where a finger takes hold of the wheel.</summary>
    public ButtonWidget SwipeArea = null!;

    public Transform Background = null!;

    /// <summary>The main camera, if none is given.</summary>
    public Camera? Camera;

    /// <summary>Room between the camera and the dialog, where the parental gate opens before the privacy policy.</summary>
    public float ZOffset = 1;

    public float InactiveOkButtonAlpha = 0.25f;
    public ConfettiParticles Particles = new();
    public DateSelector DateSelector = new();

    /// <summary>The dialog goes, with an answer or without one.</summary>
    public event Action? OnClose;

    /// <summary>The age that was confirmed, wherever the wheel stands; null without an answer.</summary>
    public int? ConfirmedAge { get; private set; }

    public static void ResetLocalPrefs()
    {
        LocalPrefs.SetInt(AttemptsKey, 0);
        LocalPrefs.SetInt(YearKey, NoYear);
        LocalPrefs.Save();
    }

    [Inject]
    public void Construct(IAnalyticsService analyticsService, IOptions<AgeRequest> dateOfBirthRemotes) =>
        (this.analyticsService, this.dateOfBirthRemotes) = (analyticsService, dateOfBirthRemotes);

    // The dialog is invisible until its first frame has decided whether it asks at all, and has found the camera.
    protected override void Wake() => Transform.LocalScale = default;

    protected override void FirstFrame()
    {
        if (!TryBegin())
        {
            Close();
            return;
        }

        Transform.LocalScale = Vector3.One;
        if (PrivacyPolicyUrl == "") Log.Error("PrivacyPolicyUrl is not specified!");
        Camera = Camera.Live() ?? Camera.Main!;
        Transform.UpdateBounds(ref bounds);
        Background.UpdateBounds(ref backgroundBounds);
        HeaderBackground.UpdateBounds(ref headerBounds);
        CloseButton.Touched += _ => Answer(null);
        OkButton.Touched += _ => Confirm();
        LeftArrow.Touched += _ => DateSelector.MoveLeft();
        RightArrow.Touched += _ => DateSelector.MoveRight();
        PrivacyButton.Touched += _ => ParentalGate.GateService.CreateUIView(_ => UriUtilities.OpenUri(PrivacyPolicyUrl));
        SwipeArea.Touched += _ => DateSelector.BeginSwipe(InputMT.mousePosition.X);
        OkButton.Owner.Need<Renderer>().Values = okButtonLook;
        Particles.Initialize(Camera);
        DateSelector.Initialize();
        RemoteControl.Suggest(RightArrow.Owner);
        isAsking = true;
    }

    protected override void Frame()
    {
        if (!isAsking) return;
        if (AppState.instance is not { IsShowParentalGate: true } && Keys.WentUp(RemoteKey.Back))
        {
            Keys.Take();
            CloseButton.Trigger(touch: true);
        }

        DateSelector.Update(InputMT.mousePosition.X, InputMT.GetMouseButton(0));
        Particles.Update();
    }

    /// <summary>Whether to ask at all. Each time that somebody is asked counts.</summary>
    private bool TryBegin()
    {
        try
        {
            var settings = dateOfBirthRemotes.Value!.Settings;
            var attempts = LocalPrefs.GetInt(AttemptsKey);
            if (settings.Shutdown || LocalPrefs.GetInt(YearKey, NoYear) > 0 || attempts >= settings.MaxCount) return false;
            LocalPrefs.SetInt(AttemptsKey, attempts + 1);
            LocalPrefs.Save();
            CloseButton.Owner.IsOn = settings.Exit;
            DateSelector.YearOffset = settings.DefaultAge;
            analyticsService.TrackEvent(new OpenAgeRequestEvent());
            return true;
        }
        catch (Exception e)
        {
            Log.Error(e, "Nobody can be asked for the year of birth: ");
            return false;
        }
    }

    private void Confirm()
    {
        LocalPrefs.SetInt(YearKey, DateSelector.SelectedYear);
        LocalPrefs.Save();
        Answer(DateSelector.SelectedAge);
    }

    private void Answer(int? age)
    {
        ConfirmedAge = age;
        analyticsService.TrackEvent(new CloseAgeRequestEvent(age));
        Close();
    }

    private void Close()
    {
        OnClose.Raise(Log);
        Owner.Destroy();
    }

    // Layout -----------------------------------------------------------------------------------------------------------

    protected override void Late()
    {
        if (!isAsking || !Camera.IsLive()) return;
        var view = Camera.Transform;
        Transform.Position = view.Position + view.Forward * (Camera.Near + bounds.Size.Z + ZOffset);
        Transform.Rotation = view.Rotation;

        var size = 2 * Camera.HalfSize;
        var ratio = size / MainRect.Size;
        FullscreenDialogBackground.Stretch(Background, backgroundBounds, size, Background.LocalPosition.Z);
        var scale = Math.Min(ratio.X, ratio.Y);
        MainParent.LocalScale = new(scale, scale, 1);
        DateSelector.UiScale = scale * Camera.PixelsPerUnit;
        OkButton.EnableTouch(DateSelector.CanSelect);
        okButtonLook.SetFloat(AlphaName, DateSelector.CanSelect ? 1 : InactiveOkButtonAlpha);
        LayOutHeader(size, ratio.Y);
    }

    private void LayOutHeader(Vector2 view, float scale)
    {
        var height = Math.Max((MainRect.YMax - HeaderRect.YMin) * scale, HeaderText.RenderedSize.Y);
        HeaderParent.LocalPosition = new(0, (view.Y - height) / 2, HeaderParent.LocalPosition.Z);
        FullscreenDialogBackground.Stretch(HeaderBackground, headerBounds, new(view.X, height), HeaderBackground.LocalPosition.Z);
        float left = (HeaderRect.XMin - MainRect.XMin) * scale, right = (MainRect.XMax - HeaderRect.XMax) * scale, top = (MainRect.YMax - HeaderRect.YMax) * scale;
        HeaderText.Size = new(view.X, height);
        HeaderText.Margins = new(left, top, right, top);

        var factor = CloseButtonFactor.At(Camera!.Aspect);
        var inset = left / 2 * factor;
        var corner = CloseButton.Transform.Parent!;
        corner.LocalPosition = new(inset - view.X / 2, height / 2 - inset, corner.LocalPosition.Z);
        corner.LocalScale = new(factor, factor, 1);
    }
}
