using System.Net;
using System.Text;

namespace Pexil.Engine.Tests;

public class WebTests : GameTest
{
    private readonly HttpListener server = Listen();
    private readonly string address;

    public WebTests()
    {
        address = server.Prefixes.Single();
        Answer().Forget();
    }

    private static HttpListener Listen()
    {
        // A port that is free now may be taken a moment later, and a listener that has failed is of no more use.
        for (var tries = 0; ; tries++)
        {
            var server = new HttpListener();
            server.Prefixes.Add($"http://127.0.0.1:{Random.Shared.Next(20000, 60000)}/");
            try
            {
                server.Start();
                return server;
            }
            catch (HttpListenerException) when (tries < 20)
            {
            }
        }
    }

    public override void Dispose()
    {
        server.Close();
        base.Dispose();
    }

    /// <summary>Says what it was asked, and does what the path's name says.</summary>
    private async Task Answer()
    {
        while (server.IsListening)
        {
            HttpListenerContext call;
            try
            {
                call = await server.GetContextAsync().ConfigureAwait(false);
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                return;
            }

            var body = await new StreamReader(call.Request.InputStream).ReadToEndAsync().ConfigureAwait(false);
            switch (call.Request.Url!.AbsolutePath)
            {
                case "/silent": continue;
                case "/missing": call.Response.StatusCode = 404; break;
                case "/elsewhere": call.Response.Redirect(address + "here"); break;
                case "/packs/fruit.pack": call.Response.Close(Fruit(), willBlock: true); continue;
                case "/packs/later.pack": call.Response.Close(Zipped.Files(("sounds/later.ogg", "")), willBlock: true); continue;
                case "/packs/moved.pack": call.Response.Redirect(address + "packs/fruit.pack"); break;
                case "/packs/broken.pack": call.Response.Close([1, 2, 3], willBlock: true); continue;
                case "/small":
                    call.Response.Headers["Content-Encoding"] = "gzip";
                    call.Response.Close(Zipped.Gzip(new byte[1 << 20]), willBlock: true);
                    continue;
            }

            call.Response.Close(Encoding.UTF8.GetBytes($"{call.Request.HttpMethod} {call.Request.Headers["X-Secret"]} {call.Request.ContentType} {body}"), willBlock: true);
        }
    }

    private static WebResponse Send(WebRequest request)
    {
        var task = request.Send();
        // Real time passes outside the game's steps.
        StepUntil(() => task.IsCompleted || task.Wait(1), seconds: 120);
        return task.Result;
    }

    [Fact]
    public void Every_end_of_a_request_is_a_response()
    {
        var posted = new WebRequest(address + "here", "PUT") { Headers = { ["X-Secret"] = "s" } };
        posted.SetBody("ä", "text/plain");
        posted.SetBody("a second body is one too many");
        var response = Send(posted);
        Assert.Equal((200, true, "PUT s text/plain ä", 1f), (response.Status, response.IsSuccess, response.Text, posted.Progress));

        var typed = new WebRequest(address + "here", "POST") { Headers = { ["Content-Type"] = "text/html" } };
        typed.SetBody("b");
        Assert.Equal("POST  text/html b", Send(typed).Text);

        var missing = Send(new(address + "missing"));
        Assert.Equal((404, false, "NotFound"), (missing.Status, missing.IsSuccess, missing.StatusName));

        Assert.Equal((0, 200), (Send(new(address + "here") { MostBytes = 3 }).Status, Send(new(address + "elsewhere")).Status));
        var secret = new WebRequest(address + "elsewhere");
        secret.AddSecret("X-Secret", "s");
        Assert.Equal(302, Send(secret).Status);

        // What came small counts in its whole length.
        Assert.Equal((1 << 20, 0), (Send(new(address + "small")).Content.Length, Send(new(address + "small") { MostBytes = 1 << 19 }).Status));

        foreach (var nobody in new[] { "http://127.0.0.1:1/", "https://nobody.invalid/", "no address", "file:///etc/passwd" })
            Assert.Equal((0, "0"), (Send(new(nobody)).Status, Send(new(nobody)).StatusName));
    }

    [Fact]
    public void A_request_ends_when_it_is_disposed_or_takes_too_long()
    {
        Assert.Equal(0, Send(new(address + "silent") { TimeLimit = 0.05 }).Status);
        Assert.Equal(0, Send(new(address + "silent") { LongestSilence = 0.05 }).Status);
        // A slow one is not silent, as long as it goes on. A busy computer may itself be silent once.
        using var slow = new LoopbackServer { Otherwise = _ => new(200, new byte[25], MillisecondsPerByte: 100) };
        Assert.Contains(Enumerable.Range(0, 3), _ => Send(new(slow.Address) { LongestSilence = 2 }).Content.Length == 25);
        var request = new WebRequest(address + "silent");
        var task = request.Send();
        Frames(3);
        Assert.False(task.IsCompleted);
        request.Dispose();
        StepUntil(() => task.IsCompleted || task.Wait(1), seconds: 120);
        Assert.Equal(0, task.Result.Status);
    }

    private static byte[] Fruit() => Zipped.Files(
        ("templates/apple.json", """
            { "name": "Apple", "PictureRenderer": { "Picture": "skin" }, "ClipPlayer": { "DefaultClip": "fall" }, "children": [{ "template": "stalk" }] }
            """),
        ("animations/fall.json", """{ "objects": { "Stalk": { "position.y": [[0, 0], [1, -90]] } } }"""),
        ("templates/stalk.json", """{ "name": "Stalk" }"""),
        ("pictures/skin.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20"><rect width="30" height="20" fill="red"/></svg>"""));

    private PackResponse Fetch(string name, string? from = null, string? secret = null)
    {
        var request = new PackRequest($"{from ?? address}packs/{name}.pack", "1");
        if (secret is not null) request.AddSecret("X-Secret", secret);
        var task = request.Send();
        StepUntil(() => task.IsCompleted || task.Wait(1), seconds: 120);
        return task.Result;
    }

    [Fact]
    public void A_pack_is_fetched_once_and_takes_along_what_it_made()
    {
        var first = Fetch("fruit");
        // Until something of it has been made, nobody knows whether it does harm.
        Assert.Equal(200, Fetch("fruit").Web.Status);
        Assert.Empty(PackCache.Names);
        first.Pack!.Find<SceneObject>("apple");
        WaitFor(() => PackCache.Holds("fruit", "1"));
        var second = Fetch("fruit");
        Assert.Equal((200, 0, ""), (first.Web.Status, second.Web.Status, second.Web.Error));
        Assert.Equal(["fruit"], PackCache.Names);

        var pack = second.Pack!;
        Assert.Equal(["apple", "stalk"], pack.Names);
        var apple = pack.Find<SceneObject>("apple")!;
        Assert.Equal((new(30, 20), "Stalk"), (apple.Need<PictureRenderer>().Picture!.Size, apple.Transform.Children[0].Name));
        Assert.Null(Assets.Find<SceneObject>("apple"));
        var fallen = apple.Copy();
        Seconds(1.1);
        Assert.Equal(-90, fallen.Transform.Children[0].Transform.LocalPosition.Y);
        pack.Destroy();
        Assert.False(apple.IsLive());
        Assert.Null(pack.Find<SceneObject>("apple"));

        // A week later it is too old, and goes.
        PackCache.Expiry = TimeSpan.FromDays(7);
        var later = Clock.UtcNow + TimeSpan.FromDays(8);
        Clock.SetNow(() => later);
        PackCache.Write("pear", "1", Fruit());
        Assert.Equal((false, true), (PackCache.Holds("fruit", "1"), PackCache.Holds("pear", "1")));
        PackCache.RemoveExpired();
        Assert.Equal(["pear"], PackCache.Names);

        // One without templates is perhaps for another day.
        Fetch("later");
        WaitFor(() => PackCache.Holds("later", "1"));
        PackCache.Remove("later");

        Assert.Null(Fetch("broken").Pack);
        // A storage's key must not travel on to another server.
        Assert.Equal((302, null), (Fetch("moved", secret: "s") is var moved ? moved.Web.Status : 0, moved.Pack));
        Assert.NotNull(Fetch("moved").Pack);
        Assert.Equal(["pear"], PackCache.Names);
        Assert.Equal("only HTTPS is safe", Fetch("melon", "http://elsewhere.example/").Web.Error);
    }

    [Theory]
    [InlineData("""<image href="file:///etc/passwd"/>""")]
    [InlineData("""<use xlink:href="https://elsewhere.example/a.svg#a"/>""")]
    [InlineData("""<rect fill="url( 'https://elsewhere.example/a.svg#a')"/>""")]
    [InlineData("<style>@import 'a.css';</style>")]
    [InlineData("<?xml-stylesheet href='a.css'?>")]
    [InlineData("<svg viewBox='0 0 100000 5'/>")]
    [InlineData("<image href='data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAE4gAAAABAQAAAAAaanklAAAAD0lEQVR42mNgGAWjgJ4AAAJyAAFTnZuEAAAAAElFTkSuQmCC'/>")]
    [InlineData("", "<!DOCTYPE svg [<!ENTITY a SYSTEM 'file:///etc/passwd'>]>")]
    public void A_pack_with_a_drawing_that_reaches_out_is_refused(string inside, string before = "")
    {
        string Drawing(string shapes) => $"""{before}<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 9 9">{shapes}</svg>""";
        Assert.Throws<InvalidDataException>(() => Pack.Read("bad", Zipped.Files(("a.svg", Drawing(inside)))).GetAwaiter().GetResult());
        if (before == "") Pack.Read("good", Zipped.Files(("a.svg", Drawing("""<g id="a" style="stroke-dasharray:none"/><use xlink:href="#a" fill="url(#b)"/>""")))).GetAwaiter().GetResult();
    }

    [Theory]
    [InlineData("<g id='a'><use href='#b'/></g><g id='b'><use href='#a'/></g>", "shows itself")]
    [InlineData("<filter id='a'><feMorphology radius='5000'/></filter>", "filter")]
    [InlineData("<marker id='a'/>", "marker")]
    [InlineData("<pattern id='a'/>", "pattern")]
    [InlineData("<path stroke-dasharray='0.1'/>", "dashed line")]
    [InlineData("<path style='stroke-dasharray: 0.1'/>", "dashed line")]
    [InlineData("<style>@media all{.a{fill:red}}</style>", "plain rules")]
    [InlineData("<mask id='a'/><style>*{mask:url(#a)}</style>", "more than colours")]
    [InlineData("deep", "within each other")]
    [InlineData("chain down", "within each other")]
    [InlineData("chain up", "within each other")]
    [InlineData("wide", "draws too much")]
    [InlineData("masked", "draws too much")]
    [InlineData("wordy", "draws too much")]
    [InlineData("long", "longer than 2 MB")]
    public void A_small_drawing_in_a_pack_is_no_great_work(string inside, string fault)
    {
        static string Repeat(string text, int times) => string.Concat(Enumerable.Repeat(text, times));
        inside = inside switch
        {
            "deep" => Repeat("<g>", 200) + Repeat("</g>", 200),
            // 20,000 that each show the next, or the one before.
            "chain down" => string.Concat(Enumerable.Range(0, 20_000).Select(i => $"<use id='a{i}' href='#a{i + 1}'/>")),
            "chain up" => string.Concat(Enumerable.Range(0, 20_000).Select(i => $"<use id='a{i}' href='#a{i - 1}'/>")),
            "masked" => "<mask id='a'/>" + Repeat("<g mask='url(#a)'/>", 100),
            "wordy" => string.Concat(Enumerable.Repeat($"<text>{Repeat("a", 100_000)}</text>", 15)) + Repeat("<g/>", 9_000),
            "long" => Repeat("<g/>", 600_000),
            // Each group shows the one before ten times.
            "wide" => "<g id='a0'/>" + string.Concat(Enumerable.Range(1, 30).Select(i => $"<g id='a{i}'>{Repeat($"<use href='#a{i - 1}'/>", 10)}</g>")),
            _ => inside,
        };
        var error = Assert.Throws<InvalidDataException>(() => Pack.Read("bad", Zipped.Files(("a.svg", $"<svg viewBox='0 0 9 9'>{inside}</svg>"))).GetAwaiter().GetResult());
        Assert.Contains(fault, error.Message);
    }

    [Fact]
    public void Marks_and_notes_that_computers_leave_in_a_pack_do_no_harm()
    {
        var pack = Pack.Read("marked", Zipped.Files(("templates/a.json", "\uFEFF{ \"name\": \"A\" }"), ("templates/notes", "?"), ("__MACOSX/pictures/._a.svg", "?"))).GetAwaiter().GetResult();
        Assert.Equal(("a", "A"), (Assert.Single(pack.Names), pack.Find<SceneObject>("a")!.Name));
    }

    [Theory]
    [InlineData("""{ "name": "A", "TextRenderer": { "Fits": true, "MaxSize": 1e30 } }""")]
    [InlineData("""{ "name": "A", "position": [NaN, 0] }""")]
    [InlineData("""{ "name": "A", "position": [99999999999999999999999, 0] }""")]
    public void A_template_in_a_pack_holds_sound_numbers(string template) =>
        Assert.Throws<InvalidDataException>(() => Pack.Read("bad", Zipped.Files(("templates/a.json", template))).GetAwaiter().GetResult());

    [Theory]
    [InlineData(1, 1, 0, "holds itself")]
    [InlineData(3, 1, 0, "holds itself")]
    [InlineData(500, 1, null, "lie within each other")]
    [InlineData(5, 10, null, "more than 2000 objects")]
    [InlineData(15, 1, null, null)]
    public void Templates_in_a_pack_hold_each_other_only_so_often(int count, int times, int? next, string? fault)
    {
        // Each holds the next, and the last one none or the first.
        var files = Enumerable.Range(0, count).Select(i => (i < count - 1 ? i + 1 : next) is { } held
            ? ($"templates/{i}.json", $$"""{ "name": "A", "children": [{{string.Join(", ", Enumerable.Repeat($$"""{ "template": "{{held}}" }""", times))}}] }""")
            : ($"templates/{i}.json", """{ "name": "A" }"""));
        var pack = Pack.Read("many", Zipped.Files(files)).GetAwaiter().GetResult();
        if (fault is null) Assert.Equal(count, pack.Find<SceneObject>("0")!.Walk().Count());
        else Assert.Contains(fault, Assert.ThrowsAny<Exception>(() => pack.Find<SceneObject>("0")).Message);
    }

    [Theory]
    [InlineData("""{ "name": "A", "children": [MANY] }""", """{ "name": "B", "parts": "two" }""", 500)]
    [InlineData("""{ "name": "A", "BoxCollider": [MANY] }""", "{}", 2001)]
    public void All_that_an_object_brings_along_counts(string template, string one, int times)
    {
        var pack = Pack.Read("many", Zipped.Files(("templates/a.json", template.Replace("MANY", string.Join(',', Enumerable.Repeat(one, times)))),
            ("pictures/two.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'><g id='a'><rect width='5' height='5'/></g><g id='b'><rect width='9' height='5'/></g></svg>")))
            .GetAwaiter().GetResult();
        Assert.Contains("more than 2000 objects", Assert.Throws<InvalidDataException>(() => pack.Find<SceneObject>("a")).Message);
    }

    /// <summary>Each is little, and all of them keep the game busy.</summary>
    [Theory]
    [InlineData("""{ "TextRenderer": { "Text": "ten letter" } }""", 101, "letters")]
    [InlineData("""{ "GlyphRenderer": { "Letter": "ABCDE" } }""", 201, "letters")]
    [InlineData("""{ "ParticleSystem": { "Burst": 10 } }""", 51, "particles")]
    [InlineData("""{ "ParticleSystem": { "Burst": 0, "Rate": 10, "Life": [1, 1] } }""", 51, "particles")]
    [InlineData("""{ "ParticleSystem": { "Burst": -1000, "Rate": 10, "Life": [1, 1] } }""", 51, "particles")]
    [InlineData("""{ "ParticleSystem": { "Burst": 1, "IsLoop": true, "Duration": 0.1, "Life": [1, 1] } }""", 51, "particles")]
    [InlineData("""{ "LineRenderer": { "Points": [[0, 0, 0], [1, 0, 0], [1, 1, 0], [0, 1, 0], [0, 2, 0], [1, 2, 0]] } }""", 501, "points")]
    [InlineData("""{ "PictureRenderer": {} }""", 301, "pictures")]
    [InlineData("""{ "PictureRenderer": { "SharedMaterials": ["Unlit/Transparent", "Unlit/Transparent", "Unlit/Transparent"] } }""", 101, "pictures")]
    [InlineData("""{ "PictureRenderer": { "SharedMaterials": ["Custom/OutlineShader"] } }""", 2, "pictures")]
    [InlineData("""{ "ClipPlayer": { "DefaultClip": "sway", "clips": ["sway", "sway", "sway", "sway", "sway", "sway", "sway", "sway", "sway"] } }""", 501, "clips")]
    public void What_a_template_draws_is_bounded_as_a_whole(string one, int tooMany, string fault)
    {
        SceneObject Read(int count) => Pack.Read("many", Zipped.Files(
            ("animations/sway.json", """{ "objects": { "": { "rotation": [[0, 0], [1, 9]] } } }"""),
            ("templates/one.json", $$"""{ "name": "One", {{one[1..]}}"""),
            ("templates/all.json", $$"""{ "name": "All", "children": [{{string.Join(", ", Enumerable.Repeat("""{ "template": "one" }""", count))}}] }""")))
            .GetAwaiter().GetResult().Find<SceneObject>("all")!;
        Assert.Equal(tooMany / 2, Read(tooMany / 2).Transform.ChildCount);
        Assert.Contains(fault, Assert.Throws<ContentException>(() => Read(tooMany)).Message);
    }

    [Fact]
    public void All_packs_together_leave_room_for_the_game()
    {
        var large = Zipped.Files(("filler", new string(' ', 60 << 20)));
        Pack Large() => Pack.Read("large", large).GetAwaiter().GetResult();
        var packs = Enumerable.Range(0, 4).Select(_ => Large()).ToList();
        Assert.Contains("all packs", Assert.Throws<InvalidDataException>(Large).Message);
        packs[0].Destroy();
        Large();
    }

    [Fact]
    public void A_pack_brings_nothing_that_acts()
    {
        Assert.Throws<InvalidDataException>(() => Pack.Read("page", Zipped.Files(("pictures/a.svg", "<html viewBox='0 0 9 9'/>"))).GetAwaiter().GetResult());
        Asset("templates/own.json", """{ "name": "Own", "StateMachine": {} }""");
        var pack = Pack.Read("sly", Zipped.Files(("templates/machine.json", """{ "name": "A", "StateMachine": {} }"""), ("templates/loan.json", """{ "name": "A", "template": "own" }"""),
            ("animations/call.json", """{ "objects": {}, "events": [{ "time": 0, "call": "OnMouseUpMT" }] }"""),
            ("animations/grow.json", """{ "objects": { "": { "ParticleSystem.Burst": [[0, 1000]] } } }"""), ("animations/fade.json", """{ "objects": { "": { "TextRenderer.Color.a": [[0, 1]] } } }"""),
            ("animations/reach.json", """{ "objects": { "": { "StateMachine.IsEnabled": [[0, 1]] } } }"""))).Result;
        Assert.Contains("StateMachine", Assert.Throws<ContentException>(() => pack.Find<SceneObject>("machine")).Message);
        Assert.Contains("calls nobody", Assert.Throws<ContentException>(() => pack.Find<AnimationClip>("call")).Message);
        Assert.Contains("StateMachine", Assert.Throws<ContentException>(() => pack.Find<AnimationClip>("reach")).Message);
        Assert.Contains("Burst", Assert.Throws<ContentException>(() => pack.Find<AnimationClip>("grow")).Message);
        Assert.NotNull(pack.Find<AnimationClip>("fade"));
        Assert.Contains("own", Assert.Throws<ContentException>(() => pack.Find<SceneObject>("loan")).Message);
    }
}
