namespace Pexil.Game;

/// <summary>Welcomes the parents once on each computer.</summary>
public sealed class WelcomeParentsMeetingUnit : IMeetingUnit
{
    // Beyond the camera's near plane, and in front of all that the scene shows.
    private const float DistanceFromCamera = 50;

    private static readonly DataKey WelcomeParentsSaveKey = new("UI", "WelcomeParentsPassed");

    private IWelcomeParentsUI welcomeParentsFactory = null!;
    private PrefsSaveLoadService saveLoadService = null!;

    [Inject]
    public void Construct(IWelcomeParentsUI welcomeParentsFactory, PrefsSaveLoadService saveLoadService)
    {
        (this.welcomeParentsFactory, this.saveLoadService) = (welcomeParentsFactory, saveLoadService);
        if (!IsWelcomeParentsPassed) ReadPictures().Forget();
    }

    public event EventHandler<MeetingUnitArgs>? OnOpened;
    public event EventHandler<MeetingUnitArgs>? OnClosed;

    public bool IsWelcomeParentsPassed
    {
        get => saveLoadService.LoadOr(WelcomeParentsSaveKey, false);
        private set => saveLoadService.Save(WelcomeParentsSaveKey, value);
    }

    public void Execute(MeetingSource source)
    {
        if (IsWelcomeParentsPassed)
        {
            OnClosed?.Invoke(this, new());
            return;
        }

        var position = new Vector3(0, 0, Camera.Main!.Transform.Position.Z + DistanceFromCamera);
        var isShown = welcomeParentsFactory.ShowUI(new(null, position, null, force: false, null), OnWelcomeParentClosed);
        OnOpened?.Invoke(this, new());
        // Without a window nobody can close it, and a child waits behind it. The parents see it another time.
        if (!isShown) OnClosed?.Invoke(this, new());
    }

    // Reads the window's pictures in advance while the logo plays, but not in its first second.
    private static async Task ReadPictures()
    {
        await Wait.Seconds(1);
        await Picture.Prepare(["friend/friend"], inParts: true);
        await Picture.Prepare(["scenes/common/sky", "scenes/common/hills_far", "scenes/common/meadow", "menus/panel_welcome", "menus/key_link", "menus/button_ok"]);
    }

    private void OnWelcomeParentClosed(MenuEventArgs args)
    {
        IsWelcomeParentsPassed = true;
        OnClosed?.Invoke(this, new());
    }
}
