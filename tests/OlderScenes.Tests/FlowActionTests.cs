using Pexil.Alphabet;
using Pexil.ParentMenus;

namespace Pexil.OlderScenes.Tests;

/// <summary>What leads older games from round to round, and tells of it.</summary>
public class FlowActionTests() : ActionTest(withServices: true)
{
    private const string Events = """ "nextGameEvent": "ONE", "exitGameEvent": "TWO" """;

    private static Config.AppState Toolkit => Config.AppState.instance!;

    [Fact]
    public void After_the_last_letter_comes_the_first()
    {
        var count = Get<IAlphabetsData>().Length;
        Assert.Equal("One", Run($$""" "IsNextGameOrExit": { "currentLetterIndex": {{count - 1}}, {{Events}} } """).State);
        Assert.Equal("Two", Run($$""" "IsNextGameOrExit": { "currentLetterIndex": {{count}}, {{Events}} } """).State);
        var first = Get<IAlphabetsData>().LetterDataBy(1)!.UpperLetter.Template + "_1";
        Assert.Equal((first, first, 1), (Prefs.Get("CurrentLetter_en", ""), AlphabetsOld.instance.CurrentPlayableLetter, AlphabetsOld.instance.CurrentPlayableLetterIndex));
    }

    [Theory]
    [InlineData(""" "name": "K", "num": "number" """, "B 11")]
    [InlineData(""" "name": "$key", "num": "number" """, "B 2")]
    [InlineData(""" "name": "$key", "num": 11, "reverse": true """, "K 5")]
    [InlineData(""" "name": "$key", "num": "number", "reverse": true """, "E 5")]
    public void A_letter_has_a_number(string parameters, string expected)
    {
        var machine = Run($$""" "LetterToNumAct": { {{parameters}} } """, """, "key": "B", "number": 5""");
        Assert.Equal(expected, $"{machine.Get<string>("key")} {machine.Get<int>("number")}");
    }

    [Theory]
    [InlineData(0, "Two")]
    [InlineData(4, "Do")]
    public void A_page_of_the_old_start_screen_says_what_is_played(int page, string state)
    {
        var letter = Get<IAlphabetsData>().LetterDataBy(3)!.UpperLetter.Name;
        var navigation = PexilGameNavigation.Instance;
        (navigation.Letter, navigation.LetterIndex, navigation.SwiperListIndex) = (letter, 3, page);
        navigation.CharacterGlobalIndex = Get<IAlphabetsData>().GetCharactersBy(letter)[1].Index;
        var machine = Run(""" "PEX_EndOrRestartGame": { "letterNum": "letter", "persNum": "person", "home": "TWO" } """, """, "letter": 0, "person": 0""");
        Assert.Equal((3, 2, state), (machine.Get<int>("letter"), machine.Get<int>("person"), machine.State));
    }

    [Fact]
    public void A_rating_is_asked_for_after_so_many_chances()
    {
        var asked = new List<string>();
        Prefs.Set("FirstChanceToView", 3);
        Prefs.Set("ChanceToView", 2);
        Ask(1);
        Prefs.Set("RateThisApp", 1);
        Ask(7);
        Assert.Equal("One One One Do One Do One One", string.Join(' ', asked));
        Assert.Equal(2, ReviewRequestController.instance!.ShowsCount);

        void Ask(int times)
        {
            for (var i = 0; i < times; i++) asked.Add(Run(""" "TryToCreate_RateThisApp_Menu": { "onExit": "ONE" } """).State);
        }
    }

    [Fact]
    public void Time_slows_down_for_runners()
    {
        var machine = Run(""" "SetTimeScaleIfRunner": { "timeScale": 0.5, "time": "x", "delay": "y", "neededObject": "self" } """, """, "y": 0.0, "isRunner": true""");
        Assert.Equal((0.35f, 0.35f, 0.5f, 0.01f), (machine.Get<float>("x"), machine.Get<float>("y"), Clock.Scale, Clock.FixedDelta));
        Clock.Scale = 1;
        machine.Destroy();
        machine = Run(""" "SetTimeScaleIfRunner": { "timeScale": 0.5, "time": "x", "neededObject": "self" } """, """, "isRunner": false""");
        Assert.Equal((1, 1), (machine.Get<float>("x"), Clock.Scale));
    }

    [Fact]
    public void A_language_is_read_and_set()
    {
        Run(""" "SetCurrentLanguage": "de" """);
        Assert.Equal(("de", OrunAppUILang.de), (Language(), Toolkit.CurrentLang));
        Toolkit.CurrentLang = OrunAppUILang.es;
        Assert.Equal("en", Language());

        string? Language() => Run(""" "GetCurrentLanguage": "text" """).Get<string>("text");
    }

    [Fact]
    public void Buttons_are_locked_by_hand_or_by_a_view()
    {
        Run(""" "setAppSettLockFlag": { "flag": true } """);
        Assert.True(Toolkit.lockWidgets);
        Toolkit.UIViewMode = Config.OrunAppUIViewMode.DummyView;
        Assert.False(Run(""" "setAppSettLockFlag": { "flag": "free", "set": false } """).Get<bool>("free"));
        Toolkit.UIViewMode |= Config.OrunAppUIViewMode.HelpView;
        Assert.True(Run(""" "setAppSettLockFlag": { "flag": "free", "set": false } """).Get<bool>("free"));
    }

    [Fact]
    public void Another_language_empties_the_boxes()
    {
        var box = new SceneObject("box", thing.Transform);
        foreach (var name in new[] { "old", "ground" }) new SceneObject(name, box.Transform);
        Run(""" "Screen_BoxChangeLangCleaner": {} """);
        Assert.Equal("ground", Assert.Single(box.Transform.Children).Name);
        Assert.Equal(1, Prefs.Get("NumPlayed", 0));
    }

    [Fact]
    public void A_box_is_remembered_by_the_number_that_is_its_name()
    {
        thing.Name = "12";
        Run(""" "SaveBoxNum": {} """);
        thing.Name = "box";
        Run(""" "SaveBoxNum": {} """);
        Assert.Equal(12, Prefs.Get("PersForVideo", 0));
    }

    [Fact]
    public void Events_are_named_and_noted()
    {
        NoteEvents();
        Seconds(1);
        Run(""" "AnalyticsCustomEvent": "Played_CAT_DOG" """);
        thing.Add<SendAnalEvent_Script>().eventName = "Opened";
        thing.Get<SendAnalEvent_Script>()!.OnMouseUpAsButtonMT();
        Run(""" "PEX_SentPersAnaliticsEvent": { "letterNum": 1, "persNum": 1 } """);
        var character = AlphabetsOld.instance.Perses[Get<IAlphabetsData>().GetCharactersBy(1)[0].Index];
        Assert.Equal(["Played CAT_DOG", "Opened", "en " + character], NotedEvents.Split('|').TakeLast(3));
    }

    [Fact]
    public void Two_touches_end_a_round()
    {
        Asset("machines/box.json", """{ "variables": { "n": 0 }, "states": [ { "name": "Open" }, { "name": "Count", "actions": [ { "Set": { "n": "n + 1" } } ] } ], "on": { "Kaboom": "Count" } }""");
        var row = new SceneObject("row");
        var box = new SceneObject("box", row.Transform).Add<StateMachine>();
        box.Graph = Assets.Need<MachineGraph>("box");
        var stamp = new SceneObject("Marka", box.Transform);
        for (var i = 1; i <= 3; i++) new SceneObject($"Letter_Control_{i}", stamp.Transform);
        SceneObject letters = new("letters"), parts = new("parts"), picture = new("picture");
        new SceneObject("LETTER_A", letters.Transform);
        new SceneObject("part", parts.Transform);
        picture.Add<MeshRenderer>().SharedMaterial = new("Custom/SiluetteShader") { Color = Color.Black };
        Globals.Set("PEX_Pers", picture);

        var button = thing.Add<PEX_CheatButton>();
        (button.nums, button.detaliPar, button.pexilPar) = ([letters], parts, row);
        button.widgetSettings.isTouchEffect = button.widgetSettings.isAudioEffect = false;
        Frames();
        button.TriggerTouch();
        Frames(6);
        Assert.Equal((4, 0, 1), (box.Get<int>("n"), letters.Transform.ChildCount, parts.Transform.ChildCount));
        button.TriggerTouch();
        Frames();
        var look = picture.Get<MeshRenderer>()!.Material;
        Assert.Equal((0, "Unlit/AndroidTransparentQuobar", Color.White, true), (parts.Transform.ChildCount, look.Shader.Name, look.Color, button.IsDestroyed));
    }
}
