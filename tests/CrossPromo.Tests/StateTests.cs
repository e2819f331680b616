namespace Pexil.CrossPromo.Tests;

public class StateTests : ListsTest
{
    private const UserType All = UserType.NotPaying;

    private static State State => StateProvider.CurrentState;

    private static string Shown => string.Join(' ', State.ValidTags);

    private static string Weights => string.Join(' ', State.CurrentTags.Select(t => FormattableString.Invariant($"{t.Tag}:{t.Weight:0.###}")));

    private static string Loadable(OrunAppUILang language) => string.Join(' ', State.GetPromoTagsListForLanguage(language).Select(a => a.AppTag));

    [Fact]
    public void Apps_are_shown_that_have_packs_and_are_neither_here_nor_out_of_reach()
    {
        Ship("farm paint puzzle pexil abroad",
            (All, OrunAppUILang.en, "puzzle:1"),
            (All, OrunAppUILang.none, "unknown:1 farm:0 pexil:1 abroad:1 paint:1 farm:5 paint:2 puzzle:-1"),
            (UserType.PayingInOtherApps, OrunAppUILang.none, "farm:1"));
        Asset("data/svc-dynamic-links/appscountriesstate-1.json", """{ "_codeVersion": 1, "_apps": [{ "_tag": "abroad", "_google": ["FR"] }] }""");
        StartWith();
        Assert.Equal("puzzle", Shown);

        // A language without a list of its own begins with the standard one.
        AppState.instance!.CurrentLang = OrunAppUILang.ru;
        Assert.Equal("paint farm", Shown);
        Assert.Equal(["paint", "farm"], State.CurrentBundles.Select(b => b.AppTag));
        Assert.Equal("farm pexil abroad paint puzzle", Loadable(OrunAppUILang.ru));
        Assert.Equal(("puzzle", ""), (Loadable(OrunAppUILang.en), Loadable(OrunAppUILang.de)));
        Assert.Equal("farm pexil paint puzzle", Wanted());

        // An app that is installed meanwhile goes when the icons are next handed out.
        Device.InstalledApps = new HashSet<string> { "test.example.paint" };
        Assert.Equal("paint farm", Shown);
        State.ClearCache();
        Assert.Equal(("farm", "farm pexil puzzle"), (Shown, Wanted()));

        // Those who pay have lists of their own.
        StartWith("\"zkv_cp_isPayingUser\": \"true\"");
        Assert.Equal("farm", Shown);

        static string Wanted() => string.Join(' ', CrossPromoStateController.instance!.GetPromoAppList(OrunAppUILang.ru).Select(a => a.AppTag));
    }

    [Fact]
    public void Without_lists_nothing_is_shown_and_nothing_fails()
    {
        foreach (var list in new[] { """{ "codeVersion": 1 }""", "{ broken", List(1), List(1, (UserType.PayingInThisApp, OrunAppUILang.none, "farm:1")), List(1, (All, OrunAppUILang.de, "farm:1")) })
        {
            Ship("farm");
            Asset("data/svc-cross-promotion/google-crosspromostate-3.json", list);
            StartWith("\"zkv_cp_changeListAlgorithm\": \"1\"");
            Assert.Equal(("", 0, ""), (Shown, State.CurrentBundles.Count, Loadable(OrunAppUILang.en)));
            State.ChangeCrossPromos(App("farm"));
            Assert.Empty(State.CurrentTags);
        }
    }

    [Fact]
    public void An_opened_app_moves_down_its_list()
    {
        foreach (var (shift, before, opened, after) in new[]
        {
            (4, "p q r s t u", "p", "q r s t p u"),
            (2, "p x q r", "p", "x q r p"),
            (2, "p x q r s", "p", "x q r p s"),
            (4, "p q r", "p", "q r p"),
            (4, "p q r", "r", "p q r"),
            (1, "p q r", "q", "p r q"),
            (0, "p q r", "p", "p q r"),
            (-1, "p q r", "p", "p q r"),
            (4, "p q r", "u", "p q r"),
        })
        {
            Ship("p q r s t u", (All, OrunAppUILang.none, string.Join(' ', before.Split(' ').Select(t => t + ":1"))));
            StartWith($"\"zkv_cp_shiftingValue\": \"{shift}\"");
            State.CrossPromoStorage.UpdateTags(App(opened));
            Assert.Equal(after, string.Join(' ', State.CurrentTags.Select(t => t.Tag)));
        }
    }

    [Fact]
    public void An_opened_app_loses_weight_and_the_device_keeps_that()
    {
        const string ByWeight = "\"zkv_cp_changeListAlgorithm\": \"1\"";
        Ship("p q r s", (All, OrunAppUILang.none, "p:50 q:30 r:20 s:10 gone:7 q:-3"));
        StartWith(ByWeight);
        Device.InstalledApps = new HashSet<string> { "test.example.s" };
        State.ChangeCrossPromos(App("p"));
        Assert.Equal("p:0.333 q:0.4 r:0.267 s:0 gone:0 q:0", Weights);
        WaitFor(() => File.Exists(State.Address.LocalUri));
        Frames(2);

        // The app stays out when it has been removed from the device. What is not for this game is kept too.
        StartWith(ByWeight);
        Assert.Equal("p:0.333 q:0.4 r:0.267 s:0 gone:0 q:0", Weights);
        Assert.Equal(OrunAppUILang.pt, Assert.Single(State.inappPriorities!)!.Language);
    }

    [Fact]
    public void Weights_and_chance_order_what_is_shown()
    {
        Ship("p q r", (All, OrunAppUILang.none, "p:1 q:99 r:0 r:1e-50"));
        StartWith("\"zkv_cp_changeListAlgorithm\": \"1\"");
        string Draw()
        {
            State.ClearCache();
            var order = string.Join(' ', State.CurrentBundles.Select(b => b.AppTag));
            Assert.Equal(order, string.Join(' ', State.CurrentBundles.Select(b => b.AppTag)));
            return order;
        }

        var drawn = Enumerable.Range(0, 1000).Select(_ => Draw()).CountBy(o => o).ToDictionary();
        Assert.InRange(drawn["q p"], 950, 1000);
        Assert.Equal(1000, drawn["q p"] + drawn.GetValueOrDefault("p q"));

        StartWith("\"zkv_cp_changeListAlgorithm\": \"2\"");
        drawn = Enumerable.Range(0, 1000).Select(_ => Draw()).CountBy(o => o).ToDictionary();
        Assert.Equal(6, drawn.Count);
        Assert.All(drawn.Values, n => Assert.InRange(n, 80, 260));

        // A way of ordering that this game doesn't know.
        Assert.Throws<ArgumentOutOfRangeException>(() => PriorityListStorages.Create((SwitchingListAlgorithm)3, State));
        ExpectReport("Unsupported algorithm for switching lists");
        StartWith("\"zkv_cp_changeListAlgorithm\": \"3\"");
        Assert.Equal("p q r", Draw());
    }
}
