using Pexil.Alphabet;
using static Pexil.Foundation.OrunAppUILang;

namespace Pexil.OlderScenes.Tests;

public class OldStartScreenTests : GamePlay
{
    private readonly Camera camera;

    public OldStartScreenTests()
    {
        Launcher.Prepare();
        camera = AddCamera();
    }

    private static Config.AppState Toolkit => Config.AppState.instance!;

    /// <summary>An object that is switched on once all of it is there.</summary>
    private static SceneObject Make(string name, Action<SceneObject> fill, Transform? parent = null)
    {
        var o = new SceneObject(name, parent) { IsOn = false };
        fill(o);
        o.IsOn = true;
        return o;
    }

    [Fact]
    public void Objects_follow_the_language()
    {
        var flags = new SceneObject("flags");
        var byLanguage = new[] { en, de, fr }.ToDictionary(l => l, l => new SceneObject($"{l}", flags.Transform));
        Make("switcher", o => o.Add<ObjLangSwitcher_Fixed>().settings = Add(o));
        var known = Make("known", o =>
        {
            o.Add<BoxCollider>();
            o.Add<MeshRenderer>();
            o.Add<Language_Enabled_Set>();
            var place = o.Add<Language_PosObj_Set>();
            (place.supportedLangPos, place.unsupportedLangPos) = (new(1), new(-1));
        });
        var (good, other) = (new Material("Sprites/Default"), new Material("Sprites/Default"));
        var painted = Make("painted", o =>
        {
            o.Add<MeshRenderer>();
            var set = o.Add<Language_Mesh_Mat_Set>();
            (set.supMat, set.unsupMat) = (good, other);
        }, known.Transform);
        var names = Make("names", o =>
        {
            foreach (var name in new[] { "EN", "De", "words" }) new SceneObject(name, o.Transform);
            o.Add<RM_SwitchLangOnObject>().dontDestroy = true;
        });
        Asset("machines/heard.json", """{ "variables": {}, "states": [ { "name": "Wait", "on": { "OnLangChange": "Heard" } }, { "name": "Heard" } ] }""");
        var machine = Make("machine", o =>
        {
            o.Add<StateMachine>().Graph = Assets.Need<MachineGraph>("heard");
            o.Add<Screen_OnChangeLangListener>();
        }).Get<StateMachine>()!;

        Check(en, "de fr", isKnown: true, "EN");
        Assert.Equal("Wait", machine.State);
        Check(de, "en fr", isKnown: true, "De");
        Assert.Equal("Heard", machine.State);
        Check(fr, "en de", isKnown: false, "De");
        // No flag of its own: the default language counts.
        Check(it, "de fr", isKnown: false, "De");

        Assert.Equal(good, painted.Get<MeshRenderer>()!.SharedMaterial);
        var all = known.Add<Language_AllSetter>();
        all.goUnSup();
        Assert.Equal(other, painted.Get<MeshRenderer>()!.SharedMaterial);
        all.goSup();
        Assert.Equal((new(1), good), (known.Transform.LocalPosition, painted.Get<MeshRenderer>()!.SharedMaterial));
        known.Destroy();
        Frames();
        Toolkit.CurrentLang = ru;

        ObjectLangSwitcherSettings Add(SceneObject o)
        {
            var settings = o.Add<ObjectLangSwitcherSettings>();
            settings.langObjects = byLanguage;
            return settings;
        }

        void Check(OrunAppUILang language, string offered, bool isKnown, string name)
        {
            Toolkit.CurrentLang = language;
            names.IsOn = false;
            names.IsOn = true;
            Frames();
            Assert.Equal(offered, string.Join(' ', flags.Transform.Children.Where(c => c.IsOn).Select(c => c.Name)));
            Assert.Equal((isKnown, isKnown, new(isKnown ? 1 : -1)),
                (known.Get<BoxCollider>()!.IsEnabled, known.Get<MeshRenderer>()!.IsEnabled, known.Transform.LocalPosition));
            Assert.Equal(name, Assert.Single(names.Transform.Children, c => c.IsOn).Name);
        }
    }

    [Fact]
    public void The_old_list_takes_a_language_only_when_it_is_saved()
    {
        camera.Transform.LocalPosition = new(0, 0, -100);
        SceneObject page = new("page"), list = new("list", page.Transform), keys = new("keys", list.Transform);
        list.IsOn = false;
        Make("open", o =>
        {
            o.Add<BoxCollider>().Size = new(50);
            o.Add<Settings_LangButtonController>().langList = list;
        }).Transform.LocalPosition = new(0, 500, 0);
        Key("Lang_FR", LangViewState.SelectLang, -300);
        Key("Lang_XX", LangViewState.SelectLang, -100);
        Key("Exit", LangViewState.Exit, 100);
        Key("Save", LangViewState.SaveParam, 300);
        Frames(10);

        Tap("open");
        Assert.False(list.IsOn);
        Seconds(0.4);
        Assert.True(list.IsOn);
        Tap("page/list/keys/Lang_FR");
        Tap("page/list/keys/Lang_XX");
        Assert.Equal((fr, en), (Settings_LangViewBehavior.newLanguage, Toolkit.CurrentLang));
        Tap("page/list/keys/Exit");
        Seconds(0.4);
        Assert.Equal((en, false), (Toolkit.CurrentLang, list.IsOn));
        list.IsOn = true;
        Tap("page/list/keys/Save");
        Assert.Equal(fr, Toolkit.CurrentLang);
        Seconds(0.4);
        Assert.True(page.IsDestroyed);

        void Key(string name, LangViewState state, float x) => Make(name, o =>
        {
            o.Transform.LocalPosition = new(x, 0, 0);
            o.Add<BoxCollider>().Size = new(100);
            o.Add<Settings_LangViewBehavior>().viewState = state;
        }, keys.Transform);
    }

    [Fact]
    public void The_old_settings_unfold_and_fold()
    {
        Asset("animations/Unfold.json", """{ "length": 0.5, "objects": { "": { "position.x": [[0, 0, "line"], [0.5, 100]] } } }""");
        var button = Make("button", o => o.Add<ClipPlayer>().Add(Assets.Need<AnimationClip>("Unfold"))).Add<Menu_Settings_OpenButton>();
        button.animName = "Unfold";
        button.widgetSettings.isTouchEffect = button.widgetSettings.isAudioEffect = false;
        button.TriggerTouch();
        Assert.True(button.open);
        Seconds(0.2);
        button.TriggerTouch();
        Assert.True(button.open);
        Seconds(0.4);
        Assert.Equal(100, button.Transform.LocalPosition.X, 0.1f);
        button.TriggerTouch();
        Assert.False(button.open);
        Seconds(0.6);
        Assert.Equal(0, button.Transform.LocalPosition.X, 0.1f);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(-0.5)]
    public void A_single_sound_is_heard_to_its_end_and_then_goes(float speed)
    {
        var clip = AudioClip.FromSamples("Line", new float[1000], 1000);
        AudioSource?[] sounds = [OvAudioHelper.Play(clip, speed: speed), KX_ScenarioPWS.PlaySound("", clip, 1, speed, false, false, null, true)];
        Seconds(1 / MathF.Abs(speed) - 0.1);
        Assert.All(sounds, s => Assert.True(s.IsLive() && s.IsPlaying));
        Seconds(0.7);
        Assert.All(sounds, s => Assert.False(s.IsLive()));
    }

    [Theory]
    [InlineData(1330, 1000, 100)]
    [InlineData(1415, 1000, 116.8f)]
    [InlineData(1778, 1000, 133)]
    public void A_corner_button_keeps_its_distance(int width, int height, float distance)
    {
        Screen.Resize(width, height);
        camera.HalfHeight = 384;
        camera.Transform.LocalPosition = new(10, 20, -50);
        var holder = new SceneObject("holder");
        holder.Add<ClipPlayer>();
        var button = new SceneObject("button", holder.Transform).Add<ButtonPos>();
        (button.delta, button.deltaZ, button.baseCamSize, button.right) = (100, 5, 768, true);
        Frames(2);
        Assert.Equal(distance, button.delta, 0.2f);
        Assert.Equal(new(0.5f), holder.Transform.LocalScale);
        Frames();
        var place = button.Transform.Position;
        Assert.Equal(10 + 384 * camera.Aspect - distance / 2, place.X, 0.1f);
        Assert.Equal((MathF.Round(20 + 384 - distance / 2), -45), (MathF.Round(place.Y), place.Z));
    }

    [Theory]
    [InlineData(en, 0, 1, true, 1)]
    [InlineData(en, 1, 1, false, 1)]
    [InlineData(en, 0, 0, false, 1)]
    [InlineData(es, 0, 1, false, 0)]
    public void The_way_to_read_is_offered_once(OrunAppUILang language, int offered, int shown, bool appears, int offeredAfter)
    {
        Asset("templates/menu/ChooseModeView.json", """{ "name": "ChooseModeView", "ChooseMode_OnEnableTransformParams": {} }""");
        var changes = 0;
        Messages.Subscribe("ModeChanged", () => { changes++; });
        Toolkit.CurrentLang = language;
        Prefs.Set("ModeChoosed", offered);
        Prefs.Set("ChooseModeView", shown);
        var start = new SceneObject("start").Add<Init_ChooseModeMenu>();
        Frames(2);
        var view = Search.First<ChooseMode_OnEnableTransformParams>();
        Assert.Equal((appears, offeredAfter, true), (view is not null, Prefs.Get("ModeChoosed", 0), start.IsDestroyed));
        view?.Owner.Destroy();
        Frames();
        Assert.Equal(appears ? 1 : 0, changes);
    }

    [Theory]
    [InlineData(1, 1, "Danger")]
    [InlineData(0, 1, "Zero")]
    [InlineData(0, 0, "First")]
    public void The_old_rate_menu_stays_in_front_and_tells_why_it_came(int danger, int zero, string type)
    {
        NoteEvents();
        Seconds(1);
        Prefs.Set("DangerMode", danger);
        Prefs.Set("ZeroRateAppMenu", zero);
        var menu = new SceneObject("menu") { Transform = { Position = new(3, 4, 5) } };
        menu.Add<RateAppUpdatePos>();
        menu.Add<RateThisApp_Anal>();
        Frames(2);
        menu.Transform.Position = default;
        Frames();
        Assert.Equal(new(3, 4, -7100), menu.Transform.Position);
        menu.Get<RateThisApp_Anal>()!.OnMouseUpAsButtonMT();
        menu.Destroy();
        Frames();
        Assert.EndsWith($"RateThisApp {type} Create|RateThisApp {type} Touch|RateThisApp {type} Close", NotedEvents);
    }

    [Fact]
    public void Views_lock_the_buttons_while_they_are_open()
    {
        Asset("machines/lock.json", """{ "variables": {}, "states": [ { "name": "Locked", "on": { "Interface/UnLock": "Free" } }, { "name": "Free" } ] }""");
        var machine = new SceneObject("machine").Add<StateMachine>();
        machine.Graph = Assets.Need<MachineGraph>("lock");
        var view = new SceneObject("view").Add<AppUiViewInit>();
        var proxy = new SceneObject("proxy").Add<OrunAppUIEventProxy>();
        Frames();
        Assert.Equal((true, false), (Toolkit.IsShowDummyView, Toolkit.lockWidgets));
        Messages.Send(HScrollProxyWidget.TapMessage, 3, 0);
        Assert.True(Toolkit.lockWidgets);
        view.Owner.Add<InterfaceUnlockOnDestroy>();
        view.Owner.Destroy();
        proxy.Destroy();
        Frames();
        Assert.Equal((false, false, "Free"), (Toolkit.IsShowDummyView, Toolkit.lockWidgets, machine.State));
        Assert.False(Messages.HasListener(HScrollProxyWidget.TapMessage));
    }

    [Fact]
    public void A_levels_button_takes_a_width_a_number_and_a_state()
    {
        var level = new SceneObject("level").Add<LevelButton>();
        (level.Active, level.Passive, level.ActiveButton, level.DefaultWidth) = (new("on"), new("off"), new("picture"), 100);
        level.ActiveText = level.Active.Add<TextRenderer>();
        level.Owner.Add<BoxCollider>().Size = new(100, 50, 0);
        level.SetWidth(200);
        level.SetWidth(200);
        Assert.Equal((new(2, 1, 1), new(400, 50, 0)), (level.ActiveButton.Transform.LocalScale, level.Owner.Get<BoxCollider>()!.Size));
        level.SetLevel(7);
        level.Deactivate();
        Assert.Equal(("7", false, true), (level.ActiveText.Text, level.Active.IsOn, level.Passive.IsOn));
    }

    [Fact]
    public void What_lies_elsewhere_moves_into_the_interface()
    {
        SceneObject interfaceRoot = new("UIContainer", camera.Transform), old = new("UIContaienr"), elsewhere = new("UIContainer");
        var moved = new SceneObject("moved", elsewhere.Transform).Add<ReparentToAdpotContainer>();
        var stays = new SceneObject("stays", old.Transform).Add<ReparentToAdpotContainer>();
        Frames();
        Assert.Equal((interfaceRoot.Transform, new Vector3(0, 1, 0), new Vector3(0.9f)), (moved.Transform.Parent, moved.Transform.LocalPosition, moved.Transform.LocalScale));
        Assert.Equal((old.Transform, true), (stays.Transform.Parent, stays.IsDestroyed));
    }

    [Fact]
    public void A_page_names_a_character_and_is_remembered_for_each_language()
    {
        var first = Get<IAlphabetsData>().LetterDataBy(1)!.UpperLetter.Name;
        var character = Get<ICharactersData>().GetCharacterDataByGlobalIndex(12)!;
        var page = new SwiperItem($"{first}_12_2");
        Assert.Equal((first, 1, 12, character.CharacterType, 2), (page.Letter, page.LetterIndex, page.CharacterIndex, page.CharacterType, page.Level));
        Assert.ThrowsAny<Exception>(() => new SwiperItem($"{first}_x_2"));
        Assert.ThrowsAny<Exception>(() => new SwiperItem($"{first}_12"));

        var navigation = PexilGameNavigation.Instance;
        navigation.SetBySwiperIndex(5);
        navigation.SetLastPlayed();
        Assert.Equal((5, 5), (navigation.GetLastPlayed(), Prefs.Get("LastPlayedSwiperIndexen", 0)));
        Toolkit.CurrentLang = de;
        Assert.Equal(0, navigation.GetLastPlayed());
    }
}
