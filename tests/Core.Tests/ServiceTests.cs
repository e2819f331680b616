namespace Pexil.Core.Tests;

public class ServiceTests : GameTest
{
    public ServiceTests() => TypeTable.Register(typeof(UIButton).Assembly);

    [Fact]
    public void A_timer_counts_frame_time_as_it_is_told()
    {
        var timer = new TimerService();
        var stop = new CancellationTokenSource();
        timer.Start(stop.Token);
        Seconds(1);
        Assert.Equal(1, timer.CurrentSeconds, 0.03f);
        timer.Pause();
        Seconds(1);
        timer.Resume();
        Seconds(0.5);
        Assert.Equal(1.5f, timer.CurrentSeconds, 0.05f);
        timer.Stop();
        timer.Start();
        Seconds(1);
        Assert.Equal(0, timer.CurrentSeconds);
        timer.Resume();
        stop.Cancel();
        Seconds(1);
        Assert.InRange(timer.CurrentSeconds, 0.001f, 0.03f);
    }

    [Fact]
    public void The_speed_of_the_network_is_the_mean_of_five_downloads()
    {
        var now = new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        var seconds = new Queue<double>([1, 2, 1, 2, 4]);
        Clock.SetNow(() => now);
        var service = new InternetConnectionService(new() { ProbeFileUri = "https://files.example/261" }, _ =>
        {
            if (!seconds.TryDequeue(out var taken)) throw new IOException("as the test asks");
            now += TimeSpan.FromSeconds(taken);
            return Task.CompletedTask;
        });

        Device.IsOnline = false;
        service.Initialize();
        Assert.Equal((false, ConnectionState.Disabled, -1), (InternetConnection.Enabled, service.State, service.SpeedMbs));
        Device.IsOnline = true;
        service.Initialize();
        Assert.Equal((true, ConnectionState.Enabled), (InternetConnection.Enabled, service.State));
        Assert.Equal(169.4f / 1024, service.SpeedMbs, 1e-6f);
        // The next download fails, and what was measured stays.
        service.Initialize();
        Assert.Equal(169.4f / 1024, service.SpeedMbs, 1e-6f);
    }

    private enum Mode { Letters, Syllables }

    [Fact]
    public void Saved_values_come_back_and_a_broken_one_is_put_aside()
    {
        var store = new PrefsSaveLoadService();
        var key = new DataKey("Gameplay", "ReadingMode");
        Assert.Equal(Mode.Syllables, store.Load(key, Mode.Syllables));
        Assert.False(Prefs.Has(key.Key));
        store.Save(key, Mode.Syllables);
        Assert.Equal("1", Prefs.Get("Gameplay_ReadingMode", ""));
        Prefs.Set(key.Key, "{ broken");
        Assert.ThrowsAny<Exception>(() => store.Load(key, Mode.Letters));
        ExpectReport("The stored 'Gameplay_ReadingMode' cannot be read");
        Assert.Equal(Mode.Letters, store.LoadOr(key, Mode.Letters));
        Assert.Equal("{ broken", Prefs.Get("Gameplay_ReadingMode_unreadable", ""));
    }

    [Fact]
    public void An_asset_is_loaded_once_until_it_is_cleaned_up()
    {
        Asset("templates/Door.json", """{ "name": "Door", "FadeOutOnAwake": { "FadeTime": 3 } }""");
        var provider = new CachingAssetProvider();
        var (first, second) = (provider.Load<FadeOutOnAwake>("Door"), provider.Load<FadeOutOnAwake>("Door"));
        var missing = provider.Load<SceneObject>("None");
        Frames(2);
        Assert.Equal(3, first.Result!.FadeTime);
        Assert.Same(first.Result, second.Result);
        Assert.Null(missing.Result);
        Assert.Equal(["Door"], provider.LoadedAssets);
        Assert.True(provider.Load<FadeOutOnAwake>("Door").IsCompleted);
        provider.CleanUpHandles(["Door", "None"]);
        var again = provider.Load<FadeOutOnAwake>("Door");
        Frames(2);
        Assert.NotSame(first.Result, again.Result);
    }

    /// <summary>In some runs the game ends before somebody has closed the popups.</summary>
    [Theory]
    [InlineData(1, 2, 3, "-f--M---")]
    [InlineData(1, 2, 3, "-fff--M-", 1, 2)]
    [InlineData(9999, 0, 0, "fMMMMMMM")]
    [InlineData(4, 0, -1, "fMMMM---")]
    [InlineData(0, 5, 2, "-f------")]
    public void Start_up_popups_come_by_plan(int most, int first, int next, string runs, params int[] cutShort)
    {
        var shown = "";
        for (var run = 0; run < runs.Length; run++)
        {
            Prefs.Save();
            Statics.Reset();
            TypeTable.Register(typeof(RemoteConfig).Assembly);
            RemoteData.Initialize(new(ShowType.Start, new() { [ShowType.Start] = new(most, first, next, []) }), null, null, null);
            SetConfigured();
            var parameters = new MeetingMenusParameters();
            shown += !parameters.IsNeedToShow ? '-' : parameters.MeetingOrMeetingFirst == MeetingSource.MeetingFirst ? 'f' : 'M';
            // However often they come in a run, it is one show.
            for (var i = 0; i < 2 && parameters.IsNeedToShow && !cutShort.Contains(run); i++) parameters.CountShow();
            Assert.Equal(shown.Contains('M') ? MeetingSource.Meeting : MeetingSource.MeetingFirst, parameters.MeetingOrMeetingFirst);
        }

        Assert.Equal(runs, shown);
    }

    private static void SetConfigured()
    {
        CloudRemoteConfigBootstrap.Configure();
        RemoteConfigBootstrap.Configure();
        CloudServicesBootstrap.Configure();
        StepUntil(() => RemoteConfig.IsInitialized);
    }

    private sealed class Popup(List<string> log, string name, bool closesAtOnce, bool fails = false) : IMeetingUnit
    {
        public event EventHandler<MeetingUnitArgs>? OnOpened;
        public event EventHandler<MeetingUnitArgs>? OnClosed;

        public void Execute(MeetingSource source)
        {
            OnOpened?.Invoke(this, new());
            if (fails) throw new InvalidOperationException("as the test asks");
            log.Add(name);
            if (closesAtOnce) Close();
        }

        public void Close() => OnClosed?.Invoke(this, new());
    }

    private sealed class Always : IMeetingMenusParameters
    {
        public MeetingSource MeetingOrMeetingFirst => MeetingSource.Meeting;
        public bool IsNeedToShow { get; init; }
        public int Shows { get; private set; }
        public void CountShow() => Shows++;
    }

    [Fact]
    public void Popups_follow_each_other_and_unknown_or_broken_ones_are_passed_over()
    {
        var log = new List<string>();
        var waiting = new Popup(log, "mode", false);
        var parameters = new Always { IsNeedToShow = true };
        var flow = new MeetingMenuFlow();
        new Context(null, new Installer(bind =>
        {
            bind.Instance<IMeetingMenusParameters>(parameters);
            bind.Instance<IReadOnlyDictionary<Unit, IMeetingUnit>>(new Dictionary<Unit, IMeetingUnit>
            {
                [Unit.WelcomeParents] = new Popup(log, "welcome", true),
                [Unit.ReadingMode] = waiting,
                [Unit.DateOfBirth] = new Popup(log, "broken", false, fails: true),
            });
        })).Fill(flow);
        flow.OnFlowFinished += (_, _) => log.Add("end");
        flow.Execute([Unit.WelcomeParents, Unit.Manual, Unit.DateOfBirth, Unit.ReadingMode, Unit.WelcomeParents]);
        Assert.Equal((0, "welcome mode"), (parameters.Shows, string.Join(' ', log)));
        waiting.Close();
        waiting.Close();
        Assert.Equal((1, "welcome mode welcome end"), (parameters.Shows, string.Join(' ', log)));
    }

    private sealed class FirstStart : IMeetingMenusParameters
    {
        public MeetingSource MeetingOrMeetingFirst => MeetingSource.MeetingFirst;
        public bool IsNeedToShow => true;
    }

    [Fact]
    public void The_first_start_has_its_popups_without_a_server()
    {
        Asset("texts/remote/MeetingFirst.json", """{ "UsedType": "Start", "meetingSettings": { "Start": { "Units": ["WelcomeParents"] } } }""");
        var log = new List<string>();
        Context.StartProject(new Installer(bind =>
        {
            bind.Single<MeetingMenuFlow>().As<IMeetingMenuFlow>();
            bind.Instance<IMeetingMenusParameters>(new FirstStart());
            bind.Instance<IReadOnlyDictionary<Unit, IMeetingUnit>>(new Dictionary<Unit, IMeetingUnit> { [Unit.WelcomeParents] = new Popup(log, "welcome", true) });
        }));
        new SceneObject("start").Add<MeetingMenusExecutor>();
        Frames();
        Assert.Equal(["welcome"], log);
    }

    [Theory]
    [InlineData(AspectRatioType.Aspect20x9, 16)]
    [InlineData(AspectRatioType.Aspect16x9, 16)]
    [InlineData(AspectRatioType.Aspect4x3, 0)]
    [InlineData(AspectRatioType.Aspect5x4, 0)]
    public void A_layout_takes_the_nearest_shape_before_its_own(AspectRatioType type, float x)
    {
        Asset("settings/Shapes.json", """
            { "type": "AspectsRangesData", "Aspects": [ { "AspectType": "Aspect4x3", "Width": 4, "Height": 3 }, { "AspectType": "Aspect16x9", "Width": 16, "Height": 9 } ],
              "PhonesGroup": ["Aspect16x9", "Aspect18x9", "Aspect19x9", "Aspect20x9"], "TabletsGroup": ["Aspect4x3"] }
            """);
        var shapes = Assets.Need<AspectsRangesData>("Shapes");
        Screen.Resize(1600, 1000);
        Assert.Equal(AspectRatioType.Aspect16x9, new CameraBasedAspectRatioCalculator(shapes).GetAspectRatio());
        var preset = new SceneObject("laid out").Add<AspectRatioPreset>();
        new Context(null, new Installer(bind => bind.Instance<IAspectsRangesData>(shapes))).Fill(preset);
        preset.UiPresetsData[AspectRatioType.AspectDefault] = new();
        preset.UiPresetsData[AspectRatioType.Aspect16x9] = new() { Position = new(16, 0, 0) };
        preset.Setup(type);
        Assert.Equal(x, preset.Transform.LocalPosition.X);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 2)]
    public void A_layout_may_depend_on_what_is_switched_on(bool isBannerOn, float x)
    {
        var (banner, moved) = (new SceneObject("banner") { IsOn = isBannerOn }, new SceneObject("moved"));
        var screen = new SceneObject("screen");
        screen.Add<ActiveStateTransformPreset>().Rules =
        [
            new() { Conditions = [new() { Transform = banner.Transform, Active = true }, new() { Active = true }], Transformations = [new(), To(1)] },
            new() { Transformations = [To(2)] },
            new() { Transformations = [To(3)] },
        ];
        screen.Add<ActiveStateTransformPresetsAggregator>().AutoSetup = true;
        Frames();
        Assert.Equal(x, moved.Transform.LocalPosition.X);

        TransformRule To(float place) => new() { Transform = moved.Transform, Position = new() { UseRule = true, Value = new(place, 0, 0) } };
    }

    private sealed class Shelf : Component, IUIContainer
    {
        public event EventHandler? OnChildrenChanged;
        protected override void ChildrenChanged() => OnChildrenChanged?.Invoke(this, EventArgs.Empty);
    }

    [Fact]
    public void Each_new_view_stands_before_the_last_one()
    {
        var shelf = new SceneObject("views");
        _ = new SceneObject("older", shelf.Transform);
        shelf.Add<Shelf>();
        shelf.Add<UIRenderer>();
        var first = new SceneObject("first", shelf.Transform);
        new SceneObject("second", shelf.Transform).Destroy();
        Frames();
        var third = new SceneObject("third", shelf.Transform);
        Assert.Equal((-1000, -1010), (first.Transform.Position.Z, third.Transform.Position.Z));
    }

    private sealed class Counted : Component
    {
        public static int Woken { get; private set; }
        protected override void Wake() => Woken++;
    }

    private sealed class Grows : Component
    {
        protected override void Wake() => _ = new SceneObject("leaf", Transform);
    }

    [Fact]
    public void A_copy_has_nothing_of_what_its_template_does_when_it_wakes()
    {
        var template = new SceneObject("tree") { IsOn = false };
        template.Add<Grows>();
        var copy = Context.StartProject().Instantiate(template);
        Assert.Equal((1, 1), (copy.Transform.ChildCount, template.Transform.ChildCount));
    }

    [Fact]
    public void A_hand_shows_its_steps_and_goes_when_it_is_stopped()
    {
        Asset("animations/ShowHandHelper.json", """{ "length": 0.2, "objects": { "": { "scale": [[0, 1], [0.2, 1]] } } }""");
        Asset("templates/HelpHand.json", """{ "name": "HelpHand", "HelpHand": {}, "ClipPlayer": { "DefaultClip": "ShowHandHelper", "PlaysAtOnce": false }, "PictureRenderer": {} }""");
        var factory = new HelpHandFactory(new CachingAssetProvider());
        var service = new HelpHandService(factory);
        Frames(3);
        var carried = new SceneObject("letter");
        carried.Add<Counted>();
        carried.Add<ClipPlayer>().DefaultClip = Assets.Need<AnimationClip>("ShowHandHelper");
        var run = service.ExecuteCommands(null, new SwipeWithObjectCommand(new(0, 0, 0), new(100, 0, 0), new(0, 5, 0), 0.5f, carried), new ClickWithFadeCommand(new(7, 0, 0)), new TimeoutCommand(9));
        Seconds(0.25);
        var hand = Search.First<HelpHand>()!;
        Assert.Equal(50, hand.Transform.Position.X, 10f);
        Assert.Equal("letter(Clone)", hand.ObjectForHelp!.Name);
        Assert.Equal((true, 1), (hand.ObjectForHelp.IsActive, Counted.Woken));
        Assert.Equal((true, false), (hand.ObjectForHelp.Get<ClipPlayer>().IsLive(), hand.ObjectForHelp.Get<Counted>().IsLive()));
        Seconds(2);
        Assert.False(hand.ObjectForHelp.IsLive());
        Assert.Equal((7, 0), (hand.Transform.Position.X, hand.HandSprite!.Color.A));
        service.Stop();
        Frames();
        Assert.Null(Search.First<HelpHand>());
        Seconds(9);
        Assert.True(run.IsCompletedSuccessfully);
    }

    [Fact]
    public void Opening_a_view_closes_the_last_one_first()
    {
        Asset("templates/SettingsView.json", """{ "name": "Settings", "CheatSheetView": {} }""");
        Asset("templates/ManualView.json", """{ "name": "Manual", "CheatSheetView": {} }""");
        var state = new CheatSheetUIViewState();
        var factory = new CheatSheetUIViewFactory(new(), state);
        var told = new List<string>();
        state.OnViewOpened += (_, e) => told.Add($"+{e.Type}");
        state.OnViewClosed += (_, e) => told.Add($"-{e.Type}");
        var first = factory.Instantiate(CheatSheetViewType.SettingsView, CheatSheetViewSource.Info);
        Frames(5);
        Assert.False(first.IsCompleted);
        factory.Configure(new SceneObject("views").Transform);
        StepUntil(() => first.IsCompleted);
        first.Result!.OnViewClosed += (_, _) => told.Add("closed");
        factory.Instantiate(CheatSheetViewType.ManualView, CheatSheetViewSource.Info);
        Frames(5);
        state.CloseAllViews();
        state.CloseCurrentView();
        Assert.Equal(["+SettingsView", "closed", "-SettingsView", "+ManualView", "-ManualView"], told);
    }

    [Fact]
    public void A_scene_has_its_objects_when_its_loader_tells_of_it_and_a_broken_one_is_never_told_of()
    {
        Asset("scenes/Next.json", """[ { "name": "Star" } ]""");
        Asset("scenes/Broken.json", "[");
        foreach (var loader in (ISceneLoader[])[new DefaultSceneLoader(), new CatalogSceneLoader(new RoutineRunnerFactory().Create())])
        {
            var told = new List<string>();
            loader.OnLoaded += (_, e) => told.Add(e.SceneName);
            var scene = loader.LoadScene("Next", onSuccess: () => told.Add("success"));
            Assert.Throws<ContentException>(() => loader.LoadScene("Broken", onSuccess: () => told.Add("broken")));
            Assert.Equal(["success", "Next"], told);
            var star = Assert.Single(scene.Roots);
            Assert.False(star.IsActive);
            Frames(1);
            Assert.Equal((scene, true), (Scenes.Active, star.IsActive));
        }
    }

    [Fact]
    public void A_prepared_scene_waits_until_it_may_start()
    {
        Asset("scenes/Next.json", "[]");
        Asset("scenes/Broken.json", "[");
        ExpectReport("scenes/Broken.json");
        foreach (var loader in (ISceneLoader[])[new DefaultSceneLoader(), new CatalogSceneLoader(new RoutineRunnerFactory().Create())])
        {
            var told = new List<string>();
            loader.OnPreloadedStarted += (_, e) => told.Add("started " + e.SceneName);
            loader.OnUnloaded += (_, e) => told.Add("unloaded " + e.SceneName);
            loader.StartPreloaded();
            var preload = loader.PreloadSceneAsync("Next");
            Frames(5);
            Assert.Null(Scenes.Find("Next"));
            Assert.Equal(loader is CatalogSceneLoader, preload.IsCompleted);
            var started = loader.StartPreloaded(() => told.Add("success"));
            Frames(2);
            Assert.Equal((started, started), (Scenes.Find("Next"), preload.Result));
            loader.UnloadSceneAsync().Forget();
            Frames(3);
            Assert.Null(Scenes.Find("Next"));
            Assert.Equal(["success", "started Next", "unloaded Next"], told);
            var broken = loader.PreloadSceneAsync("Broken");
            Frames(3);
            Assert.IsType<ContentException>(broken.Exception!.InnerException);
            Assert.Null(loader.StartPreloaded());
        }
    }
}
