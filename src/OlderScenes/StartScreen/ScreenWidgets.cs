namespace Pexil.OlderScenes;

/// <summary>Keeps a button in an upper corner of the picture, and its size in step with the camera's.</summary>
public sealed class ButtonPos : Component
{
    private const float NarrowAspect = 1.33f, AspectRange = 0.167f, WideFactor = 1.33f;

    /// <summary>From both edges, in units of the world while the camera has its base size.</summary>
    public float delta;

    public float deltaZ, baseCamSize;

    /// <summary>At the right edge instead of the left.</summary>
    public bool right;

    private Camera? cam;
    private ClipPlayer? anim;

    protected override void FirstFrame()
    {
        cam = Camera.Main!;
        delta = Maths.Lerp(delta, delta * WideFactor, (cam.Aspect - NarrowAspect) / AspectRange);
    }

    protected override void Late()
    {
        if (!cam.IsLive()) return;
        var scale = cam.HalfHeight / baseCamSize;
        var inner = cam.HalfSize - new Vector2(scale * delta);
        Transform.Position = cam.Transform.Position + new Vector3(right ? inner.X : -inner.X, inner.Y, deltaZ);
        anim ??= Transform.Parent?.Owner.Get<ClipPlayer>();
        if (anim is { IsPlaying: false }) anim.Transform.LocalScale = new(scale);
    }
}

/// <summary>Only for languages that offer letters and syllables: in others its object goes at once. Its end means that a way to read was chosen.</summary>
public sealed class ChooseMode_OnEnableTransformParams : Component
{
    protected override void Wake()
    {
        if (!Init_ChooseModeMenu.IsLangAllowed()) Owner.Destroy();
    }

    protected override void Destroyed() => Messages.Send("ModeChanged");
}

/// <summary>Offers the choice between letters and syllables, once for each installation.</summary>
public sealed class Init_ChooseModeMenu : Component
{
    private const string OfferedKey = "ModeChoosed", ShownKey = RemoteSettingsController.ChooseModePrefsKey, MenuName = "ChooseModeView";

    public static bool IsLangAllowed() => AlphabetsOld.instance.supportedLang.Contains(Config.AppState.instance!.CurrentLang);

    protected override void FirstFrame()
    {
        Destroy();
        if (Prefs.Get(OfferedKey, 0) == 1 || !IsLangAllowed()) return;
        if (Prefs.Get(ShownKey, 1) == 1) AssetPackContainer.Instance.LoadObjectFromPack(MenuName, AssetPackType.Menu)?.Copy();
        Prefs.Set(OfferedKey, 1);
    }
}

/// <summary>A level's button, which looks and answers differently once the level is open.</summary>
public sealed class LevelButton : Component
{
    public SceneObject? Active, Passive, ActiveButton, PassiveButton;
    public TextRenderer? ActiveText, PassiveText;
    public float DefaultWidth = 1;

    private int level;

    /// <summary>The pictures take this width; the part that answers touches grows by it each time.</summary>
    public void SetWidth(float width)
    {
        var factor = width / DefaultWidth;
        foreach (var button in (SceneObject?[])[ActiveButton, PassiveButton])
            if (button.IsLive()) button.Transform.LocalScale = new(factor, 1, 1);
        if (Owner.Get<BoxCollider>() is { } collider) collider.Size *= new Vector3(factor, 1, 1);
    }

    public void SetLevel(int level)
    {
        this.level = level;
        foreach (var text in (TextRenderer?[])[ActiveText, PassiveText])
            if (text.IsLive()) text.Text = $"{level}";
    }

    public void SetActive(bool value)
    {
        if (Active.IsLive()) Active.IsOn = value;
        if (Passive.IsLive()) Passive.IsOn = !value;
    }

    public void Activate() => SetActive(true);
    public void Deactivate() => SetActive(false);
}

/// <summary>Moves an object that lies elsewhere into the interface before the camera.</summary>
public sealed class ReparentToAdpotContainer : Component
{
    /// <summary>Spelt so in the older scenes.</summary>
    private const string ContainerName = "UIContaienr";

    protected override void FirstFrame()
    {
        Destroy();
        if (Transform.Parent?.Owner.Name == ContainerName || Camera.Main?.Transform.Children.FirstOrDefault() is not { } container) return;
        Transform.ResetToParent(container.Transform, new(0, 1, 0), new Vector3(0.9f));
    }
}

/// <summary>Marks a view as open for as long as its object exists.</summary>
public sealed class AppUiViewInit : Component
{
    public OrunAppUIViewMode mode = OrunAppUIViewMode.DummyView;

    protected override void FirstFrame() => Config.AppState.instance!.UIViewMode |= mode;

    protected override void Destroyed()
    {
        if (Config.AppState.instance is { } state) state.UIViewMode &= ~mode;
        Machines.SendAll("Interface/UnLock");
    }
}

/// <summary>Locks the menus' buttons once a page of the scroller was tapped.</summary>
public sealed class OrunAppUIEventProxy : Component
{
    protected override void Wake()
    {
        LockUIWidgets(false);
        Messages.Subscribe(HScrollProxyWidget.TapMessage, OnTapBox);
    }

    protected override void Destroyed() => Messages.Unsubscribe(HScrollProxyWidget.TapMessage, OnTapBox);

    public void LockGameUI(bool isLock) => LockUIWidgets(isLock);

    public void LockUIWidgets(bool isLock) => Config.AppState.instance!.lockWidgets = isLock;

    public void OnTapBox(int itemIndex, int objectIndex) => LockUIWidgets(true);
}

public sealed class InterfaceUnlockOnDestroy : Component
{
    protected override void Destroyed()
    {
        if (Config.AppState.instance is { } state) state.lockWidgets = false;
    }
}

/// <summary>The grey behind a view. A touch on it does nothing.</summary>
public sealed class GrayZoneClose : Component
{
    public static bool GetInternetStatus() => Device.IsOnline;
}
