namespace Pexil.ParentMenus;

public interface IRateAppUI
{
    event Action<bool>? Paused;
    event EventHandler<RateButtonEventArgs>? Closed;
    event EventHandler<RateButtonEventArgs>? Rated;
    void SetDesignType(string design);
}

/// <summary>Asks the parents whether they like the game.</summary>
public sealed class RateAppMenu : CustomizableMenu<IRateAppUI>
{
    protected override string BaseTemplatePath => "UI/rateUsUIView";

    protected override void Initialize(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        View!.Paused += RateAppServiceLocator.RateApplicationLogic.ApplicationPaused;
        View.Closed += (_, args) => closed?.Invoke(args);
        View.Rated += (_, args) => success?.Invoke(args);
        View.SetDesignType(design);
    }
}

/// <summary>What all rate menus share, whatever they ask with.</summary>
public abstract class RateAppUIView : StandardMenuView, IRateAppUI
{
    private static RateMenuPauseListener? listener;

    private readonly List<Action<bool>> callbacks = [];

    static RateAppUIView() => Statics.Begin(() => listener = null);

    public event EventHandler<RateButtonEventArgs>? Closed;
    public event EventHandler<RateButtonEventArgs>? Rated;

    public new event Action<bool>? Paused
    {
        add => callbacks.Add(value!);
        remove => callbacks.Remove(value!);
    }

    private protected override OrunAppUIViewMode Mode => OrunAppUIViewMode.ReviewView;
    private protected override string CloseMessage => "ov_raClose";

    protected void Rate(ButtonWidget sender) => End(() =>
    {
        Messages.Send("oa_raSuccess");
        Machines.SendAll("OV_RA_SUCCESS");
        Rated?.Invoke(this, new() { Rated = true, MenuType = menuType });
    });

    protected void Rejected(ButtonWidget sender) => End(() => Rated?.Invoke(this, new() { Rated = false, MenuType = menuType }));

    protected void Close(ButtonWidget sender) => End(() => Closed?.Invoke(this, new() { Closed = true, MenuType = menuType }));

    protected void RateWithStar(ButtonWidget sender, int star) => End(() => Rated?.Invoke(this, new() { Stars = star, MenuType = menuType }));

    /// <summary>Makes the listener. It outlives the menu: <see cref="ShareMenuState"/> waits until the parents are back from the store.</summary>
    protected override void FirstFrame()
    {
        if (listener.IsLive()) listener.Owner.Destroy();
        listener = new SceneObject(nameof(RateMenuPauseListener)).Add<RateMenuPauseListener>();
        foreach (var callback in callbacks) listener.OnPaused += callback;
        base.FirstFrame();
    }
}

/// <summary>Yes or no.</summary>
public sealed class RateAppStandardUIView : RateAppUIView
{
    public ButtonWidget rateButton = null!, rejectButton = null!, closeButton = null!, lockScreen = null!;

    protected override void DoStart()
    {
        Connect(rateButton, Rate);
        Connect(rejectButton, Rejected);
        Connect(closeButton, Close);
        Connect(lockScreen, Close);
    }
}

/// <summary>One to five stars; a mark stands on the chosen one.</summary>
public abstract class RateAppStarsUIView : RateAppUIView
{
    /// <summary>Where fingers touch, and where the mark stands.</summary>
    public List<ButtonStarModel> rateButtons = [], markButtons = [];

    public SceneObject checkButton = null!;
    public ButtonWidget closeButton = null!, lockScreen = null!;

    protected abstract void Choose(ButtonWidget button, int star);

    protected override void DoStart()
    {
        Connect(lockScreen, Close);
        Connect(closeButton, Close);
        foreach (var (button, star) in rateButtons.Select(b => (b.Button, b.StarNumber)))
        {
            Connect(button, touched =>
            {
                MoveCheck(star);
                Choose(touched, star);
            });
        }
    }

    protected void MoveCheck(int star)
    {
        checkButton.IsOn = true;
        var mark = checkButton.Transform;
        mark.Position = mark.Position with { X = markButtons.First(b => b.StarNumber == star).Button.Transform.Position.X };
    }

    public sealed class ButtonStarModel
    {
        public ButtonWidget Button = null!;
        public int StarNumber;
    }
}

public sealed class RateAppStarsWithOkButtonUIView : RateAppStarsUIView
{
    private const int DefaultStar = 5;

    private int selectedStar = DefaultStar;

    public ButtonWidget okButton = null!;

    protected override void DoStart()
    {
        base.DoStart();
        MoveCheck(DefaultStar);
        Connect(okButton, button => RateWithStar(button, selectedStar));
    }

    protected override void Choose(ButtonWidget button, int star) => selectedStar = star;
}

/// <summary>The mark is seen for a moment before the menu goes.</summary>
public sealed class RateAppStarsWithoutOkButtonUIView : RateAppStarsUIView
{
    public float delay = 0.5f;

    protected override void Choose(ButtonWidget button, int star) => ChooseLater(button, star).Forget();

    private async Task ChooseLater(ButtonWidget button, int star)
    {
        await Wait.RealSeconds(delay, WhileAlive);
        RateWithStar(button, star);
    }
}
