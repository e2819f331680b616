using Pexil.Ads;
using Pexil.Alphabet;

namespace Pexil.Outside.Tests;

/// <summary>The game with and without ads, by touches.</summary>
public class AdvertisingTests : GamePlay
{
    private static AppStateMachine Machine => Get<AppStateMachine>();

    private static Camera? Strip => Search.First<BannerCamera>()?.Camera;

    private static bool IsBannerShown => Search.All<SimulatedAdView>().Any(v => !v.StopsGame);

    private static bool IsCardShown => Search.All<SimulatedAdView>().Any(v => v.StopsGame);

    private static void StartWithAds(string scene, float loadSeconds = 1)
    {
        Device.IsOnline = true;
        CloudPlatform.Current = new GivenRemoteValues(new()
        {
            ["zkv_ad_mainSettings"] = """{"Interstitial":true,"Reward":true,"Banner":true}""",
            ["zkv_ad_admobIds"] = """{"Banner":[{"Id":"b"}],"Interstitial":[{"Id":"i"}],"Reward":[{"Id":"r"}]}""",
        });
        Launcher.Start(scene);
        ((SimulatedAdSdk)Get<IAdSdk>()).Settings.LoadSeconds = loadSeconds;
        // The first question has a banner loaded. One that is late waits until somebody asks again.
        Get<AdService>().IsReadyAd(AdType.Banner);
        Seconds(loadSeconds + 4);
        StepUntil(() => Get<AdService>().IsReadyAd(AdType.Banner) && Get<AdService>().IsReadyAd(AdType.Interstitial), 30, "ads");
    }

    private static void Go(AppState state, string scene)
    {
        if (state == AppState.MiniGame) Get<GameSelectService>().SelectCharacter(CharacterType.Cat, state);
        else Machine.ChangeState(state);
        WaitForScene(scene);
        Seconds(2);
    }

    [Fact]
    public void As_shipped_there_is_nothing_of_ads_in_any_scene()
    {
        Device.IsOnline = true;
        Launcher.Start();
        var log = new ReportLog();
        LoggerKernel.RegisterTarget(log);
        var requests = 0;
        ((SimulatedAdSdk)Get<IAdSdk>()).Requested += (_, _) => requests++;
        Seconds(8);
        foreach (var (state, scene) in new[]
        {
            (AppState.MetaLobby, "MetaLobby"), (AppState.Lobby, "PexilLobby"), (AppState.MiniGame, "PexilMiniGame"), (AppState.Lobby, "PexilLobby"), (AppState.MetaLobby, "MetaLobby"),
        })
        {
            Go(state, scene);
            var aspect = Camera.Main!.Aspect;
            Get<UIViewFactory>().Instantiate(ViewType.SettingsView, ViewSource.MainScreen).Forget();
            StepUntil(() => Get<ViewState>().IsAnyViewOpened, 3, "the menu");
            Get<ViewState>().CloseAllViews();
            Seconds(20);
            Assert.Equal((new Rect(0, 0, 1, 1), aspect), (Camera.Main!.Viewport, Camera.Main.Aspect));
        }

        Assert.Equal(0, requests);
        Assert.DoesNotContain(log.Entries, e => e.Level == LogLevel.Error);
        Assert.Null(Search.First<BannerCamera>());
        Assert.Empty(Search.All<SimulatedAdView>());
    }

    [Fact]
    public void The_picture_makes_room_for_a_banner_that_goes_while_a_menu_is_open()
    {
        StartWithAds("PexilLobby");
        Go(AppState.Lobby, "PexilLobby");
        Assert.Equal(0.12f, Camera.Main!.Viewport.Y, 0.002f);
        Assert.Equal(Camera.Main.Viewport.Y, Strip!.Viewport.Height);
        var ad = Search.First<SimulatedAdView>()!.Owner;
        Assert.True(ad.IsActive);

        // A tap on it is counted, and starts nothing.
        var clicks = 0;
        Get<IBannerAdEvents>().BannerAdClicked += (_, _) => clicks++;
        Links.Opener = _ => throw new InvalidOperationException("an ad opens a page");
        for (var x = 40; x < Screen.Width; x += 100) TapPixel(new(x, 30));
        Seconds(1);
        Assert.Equal((13, AppState.Lobby, "PexilLobby"), (clicks, Machine.CurrentState, Scenes.Active.Name));
        Assert.False(Get<ViewState>().IsAnyViewOpened);

        Tap("Settings");
        StepUntil(() => Get<ViewState>().IsAnyViewOpened, 3, "the menu");
        Frames(2);
        Assert.Equal((new Rect(0, 0, 1, 1), false), (Camera.Main.Viewport, ad.IsActive));
        Get<ViewState>().CloseAllViews();
        Frames(3);
        Assert.Equal((0.12f, true), (MathF.Round(Camera.Main.Viewport.Y, 2), ad.IsActive));

        // The scene is laid out anew also when the network has gone meanwhile.
        Seconds(1);
        var letters = Search.First<Core.AspectRatioPreset>()!.Transform;
        var place = letters.LocalPosition;
        letters.LocalPosition = new(0, 100, 0);
        Device.IsOnline = false;
        Tap("Settings");
        StepUntil(() => Get<ViewState>().IsAnyViewOpened, 3, "the menu");
        Frames(3);
        Assert.Equal(place, letters.LocalPosition);
    }

    [Fact]
    public void A_banner_that_comes_late_is_seen_and_takes_no_more_room_than_others()
    {
        // In the last run the window was larger.
        LocalPrefs.SetFloat("ad_bannerHeightInPixels", 260);
        StartWithAds("PexilLobby", loadSeconds: 12);
        Go(AppState.Lobby, "PexilLobby");
        Assert.Equal(0.12f, Strip!.Viewport.Height, 0.002f);

        // When one fails to renew itself the next one is seen, late or not.
        var failing = ((SimulatedAdSdk)Get<IAdSdk>()).Settings.FailingUnits;
        failing.Add("b");
        StepUntil(() => !IsBannerShown, 70);
        failing.Clear();
        StepUntil(() => IsBannerShown, 60);
    }

    [Theory]
    [InlineData(1024, 768)] // Here the room above is high enough, and the picture as large as without a banner.
    [InlineData(1024, 640)]
    public void In_a_window_made_narrower_during_a_round_the_picture_first_moves_up_for_a_banner(int width, int height)
    {
        StartWithAds("PexilLobby");
        Go(AppState.MiniGame, "PexilMiniGame");
        Screen.Resize(width, height);
        Seconds(1);
        var picture = Camera.Main!.PixelRect;
        Assert.Equal(Strip!.PixelRect.YMax, picture.Y, 0.1f);
        Assert.Equal(Math.Min(picture.Y + width * 9 / 16f, height), picture.YMax, 0.1f);
        Assert.Equal(16 / 9f, picture.Width / picture.Height, 0.01f);
    }

    [Theory]
    [InlineData(1600, 700)]
    [InlineData(1024, 768)]
    public void In_a_window_of_another_shape_the_letters_above_a_banner_go_from_edge_to_edge(int width, int height)
    {
        StartWithAds("PexilLobby");
        Go(AppState.Lobby, "PexilLobby");
        Screen.Resize(width, height);
        Frames(2);
        var letters = Search.All<LetterButton>().Select(b => Pixel(b.Position).X).ToArray();
        var (picture, key) = (Camera.Main!.PixelRect, (letters.Max() - letters.Min()) / (letters.Length - 1));
        Assert.InRange(letters.Min(), picture.X, picture.X + key);
        Assert.InRange(letters.Max(), picture.XMax - key, picture.XMax);
    }

    [Theory]
    [InlineData("the cross")]
    [InlineData("Escape")]
    [InlineData("a remote control's Enter")]
    public void A_card_between_two_places_is_closed_and_the_game_goes_on(string by)
    {
        Device.IsTelevision = by.EndsWith("Enter", StringComparison.Ordinal);
        StartWithAds("PexilLobby");
        Seconds(2);
        Machine.ChangeState(AppState.Lobby);
        Machine.ChangeState(AppState.MetaLobby);
        Assert.True(IsCardShown);
        Seconds(5);
        Assert.Equal(("PexilLobby", 0), (Scenes.Active.Name, AudioListener.Volume));
        var card = Search.All<SimulatedAdView>().First(v => v.StopsGame).Owner;
        var cross = card.Find("Cross")!;
        if (Device.IsTelevision) RemotePlayer.Choose(cross);
        else if (by == "the cross") TapPixel(card.Need<Camera>().ToScreen(cross.Transform.Position).To2D());
        else RemotePlayer.Press(RemoteKey.Back);

        Frames(3);
        Assert.False(IsCardShown);
        Assert.Equal(1, AudioListener.Volume);
        WaitForScene("MetaLobby");
    }

    [Fact]
    public void Interstitials_come_on_chosen_ways_and_after_so_many_games()
    {
        Launcher.Prepare();
        var asked = new List<Game.InterstitialPlacement>();
        Get<Game.AdvertisementService>().OnInterstitialAdShow += (_, placement) => asked.Add(placement);
        Get<PexilAdShowingData>().Settings = PexilAdShowingData.Parse("""
            { "Placements": { "ExitFromGameToGame": true, "ExitFromBoxToPexilMap": false, "ExitFromBoxMapToLettersMap": true, "EntranceBoxMapToBox": true }, "GameFirstShow": 2, "GameNextShow": 3 }
            """);
        foreach (var state in new[] { AppState.Lobby, AppState.MiniGame }) Machine.ChangeState(state);
        Assert.Equal([Game.InterstitialPlacement.EntranceBoxMapToBox], asked);
        asked.Clear();
        var games = Enumerable.Range(1, 9).Where(_ =>
        {
            asked.Clear();
            Machine.ChangeState(AppState.MiniGame);
            return asked.Count > 0;
        });
        Assert.Equal([2, 5, 8], games);
        asked.Clear();
        foreach (var state in new[] { AppState.Lobby, AppState.MetaLobby, AppState.MetaStory, AppState.MetaLobby }) Machine.ChangeState(state);
        Assert.Equal([Game.InterstitialPlacement.ExitFromBoxMapToLettersMap], asked);
    }
}
