namespace Pexil.OlderScenes;

// What older scenes and graphs know of ads.

/// <summary>Three remote switches, read at first use.</summary>
public static class PexilAdSettings
{
    private static bool[]? switches;

    static PexilAdSettings() => Statics.Begin(() => switches = null);

    public static bool IsShowInterstitialOnHome => Switches[0];
    public static bool ShowInterstitialOnOtherLanguage => Switches[1];
    public static bool InterstitialOnly => Switches[2];
    public static bool BannerEnable => false;

    private static bool[] Switches => switches ??= [.. new[] { "showInterstitialOnHomeButton", "showInterstitialOnOtherLanguage", "interstitialOnly" }
        .Select(action => new AppAnalyticsKey("ad", action, setStore: true).AsRemoteBool(false))];
}

public interface IAdNetworkSettings
{
    bool NeedLoadInterstitialAd { get; }
    bool NeedLoadRewardAd { get; }
    bool NeedLoadBannerAd { get; }
    BannerSize AdSize { get; }
    BannerPosition FirstShowPosition { get; }
    Color BannerBackgroundColor { get; }
}

public sealed class PexilNetworkSettings(CustomAdDisplayOptions displayOptions) : IAdNetworkSettings
{
    public bool NeedLoadInterstitialAd => true;
    public bool NeedLoadRewardAd => false;
    public bool NeedLoadBannerAd => true;
    public BannerSize AdSize => displayOptions.BannerAdSize;
    public BannerPosition FirstShowPosition => displayOptions.BannerPosition;
    public Color BannerBackgroundColor => displayOptions.BannerBackgroundColor;
}

/// <summary>Marks where the banner lies. On wide screens it stays where the scene has it.</summary>
public sealed class BannerPlaceholder : Component
{
    private const float WidestTablet = 1.5f;

    static BannerPlaceholder() => Statics.Begin(() => IsEnabled = true);

    public static new bool IsEnabled { get; set; }

    public float TabletYPosition = 11;

    protected override void Wake()
    {
        if (Camera.Main is { Aspect: < WidestTablet }) Owner.Need<UIRect>().AnchoredPosition = new(0, TabletYPosition);
    }
}

/// <summary>There is no place for a banner while this is active.</summary>
public sealed class HideAndShowBanner : Component
{
    protected override void Frame() => BannerPlaceholder.IsEnabled = false;

    protected override void Disabled() => BannerPlaceholder.IsEnabled = true;
}

public sealed class MoveCharacterForBanner : Component
{
    public float Offset;

    protected override void Wake() => Transform.Position = new(0, Offset, 0);
}

/// <summary>Shows the window that offers a reward, far before everything else. There is one in a run.</summary>
public sealed class AdWindowCreator : Component
{
    private static AdWindowCreator? instance;

    static AdWindowCreator() => Statics.Begin(() => instance = null);

    public SceneObject? fsmOwner, Template;

    /// <summary>The state machine that the window belongs to.</summary>
    public StateMachine? Machine { get; private set; }

    public void CreateView()
    {
        var template = Template.Live() ?? AssetPackContainer.Instance.LoadObjectFromPack("MENU_REWARD", AssetPackType.Menu);
        if (template is null || Camera.Main is not { Transform.ChildCount: > 0 } camera) return;
        var view = template.Copy(camera.Transform.Children[0].Transform);
        view.Transform.LocalPosition = new(0, 0, 1000);
        view.Transform.LocalScale = new(0.8f, 0.8f, 1);
        view.IsOn = true;
        Machine = Machine.Live() ?? (Search.Named("PEXI") ?? Search.Named("ParentForStickedNums"))?.Get<StateMachine>();
    }

    protected override void Wake()
    {
        if (instance.IsLive()) Owner.Destroy();
        else instance = this;
    }

    protected override void FirstFrame() => Machine = fsmOwner.Live()?.Get<StateMachine>();
}
