using System.Net;
using System.Text;

namespace Pexil.Engine.Tests;

public class WebTests : GameTest
{
    private readonly HttpListener server = new();
    private readonly string address;

    public WebTests()
    {
        // A port that is free now may be taken a moment later.
        for (var tries = 0; ; tries++)
        {
            address = $"http://127.0.0.1:{Random.Shared.Next(20000, 60000)}/";
            server.Prefixes.Clear();
            server.Prefixes.Add(address);
            try
            {
                server.Start();
                break;
            }
            catch (HttpListenerException) when (tries < 20)
            {
            }
        }

        Answer().Forget();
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
                case "/packs/moved.pack": call.Response.Redirect(address + "packs/fruit.pack"); break;
                case "/packs/broken.pack": call.Response.Close([1, 2, 3], willBlock: true); continue;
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
        Assert.Equal(302, Send(new(address + "elsewhere") { FollowsRedirects = false }).Status);

        foreach (var nobody in new[] { "http://127.0.0.1:1/", "https://nobody.invalid/", "no address", "file:///etc/passwd" })
            Assert.Equal((0, "0"), (Send(new(nobody)).Status, Send(new(nobody)).StatusName));
    }

    [Fact]
    public void A_request_ends_when_it_is_disposed_or_takes_too_long()
    {
        Assert.Equal(0, Send(new(address + "silent") { TimeLimit = 0.05 }).Status);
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
        ("animations/fall.json", """{ "objects": { "Stalk": { "position.y": [[0, 0], [1, -90, "line"]] } } }"""),
        ("templates/stalk.json", """{ "name": "Stalk" }"""),
        ("pictures/skin.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20"><rect width="30" height="20" fill="red"/></svg>"""));

    private PackResponse Fetch(string name, string? from = null)
    {
        var task = new PackRequest($"{from ?? address}packs/{name}.pack", "1").Send();
        StepUntil(() => task.IsCompleted || task.Wait(1), seconds: 120);
        return task.Result;
    }

    [Fact]
    public void A_pack_is_fetched_once_and_takes_along_what_it_made()
    {
        var first = Fetch("fruit");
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

        PackCache.Expiry = TimeSpan.Zero;
        Assert.False(PackCache.Holds("fruit", "1"));
        Assert.Null(Fetch("broken").Pack);
        // A storage's key must not travel on to another server.
        Assert.Equal((302, null), (Fetch("moved") is var moved ? moved.Web.Status : 0, moved.Pack));
        Assert.Equal(["fruit"], PackCache.Names);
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
        if (before == "") Pack.Read("good", Zipped.Files(("a.svg", Drawing("""<g id="a"/><use xlink:href="#a" fill="url(#b)"/>""")))).GetAwaiter().GetResult();
    }

    [Theory]
    [InlineData("<g id='a'><use href='#b'/></g><g id='b'><use href='#a'/></g>", "shows itself")]
    [InlineData("<filter id='a'><feMorphology radius='5000'/></filter>", "filters")]
    [InlineData("<style>@media all{.a{fill:red}}</style>", "plain rules")]
    [InlineData("<mask id='a'/><style>*{mask:url(#a)}</style>", "more than colours")]
    [InlineData("deep", "within each other")]
    [InlineData("wide", "draws too much")]
    public void A_small_drawing_in_a_pack_is_no_great_work(string inside, string fault)
    {
        static string Repeat(string text, int times) => string.Concat(Enumerable.Repeat(text, times));
        inside = inside switch
        {
            "deep" => Repeat("<g>", 200) + Repeat("</g>", 200),
            // Each group shows the one before ten times.
            "wide" => "<g id='a0'/>" + string.Concat(Enumerable.Range(1, 30).Select(i => $"<g id='a{i}'>{Repeat($"<use href='#a{i - 1}'/>", 10)}</g>")),
            _ => inside,
        };
        var error = Assert.Throws<InvalidDataException>(() => Pack.Read("bad", Zipped.Files(("a.svg", $"<svg viewBox='0 0 9 9'>{inside}</svg>"))).GetAwaiter().GetResult());
        Assert.Contains(fault, error.Message);
    }

    [Theory]
    [InlineData("""{ "name": "A", "TextRenderer": { "Fits": true, "MaxSize": 1e30 } }""")]
    [InlineData("""{ "name": "A", "position": [NaN, 0] }""")]
    [InlineData("""{ "name": "A", "position": [99999999999999999999999, 0] }""")]
    public void A_template_in_a_pack_holds_sound_numbers(string template) =>
        Assert.Throws<InvalidDataException>(() => Pack.Read("bad", Zipped.Files(("templates/a.json", template))).GetAwaiter().GetResult());

    [Fact]
    public void Templates_in_a_pack_hold_each_other_only_so_often()
    {
        static string Ten(string of) => $$"""{ "name": "A", "children": [{{string.Join(", ", Enumerable.Repeat($$"""{ "template": "{{of}}" }""", 10))}}] }""";
        var pack = Pack.Read("many", Zipped.Files(("templates/self.json", """{ "name": "A", "children": [{ "template": "self" }] }"""),
            ("templates/a.json", Ten("b")), ("templates/b.json", Ten("c")), ("templates/c.json", Ten("d")), ("templates/d.json", Ten("e")), ("templates/e.json", """{ "name": "E" }"""))).Result;
        Assert.Throws<InvalidDataException>(() => pack.Find<SceneObject>("a"));
        Assert.Throws<InvalidDataException>(() => pack.Find<SceneObject>("self"));
    }

    [Fact]
    public void A_pack_brings_nothing_that_acts()
    {
        Assert.Throws<InvalidDataException>(() => Pack.Read("page", Zipped.Files(("pictures/a.svg", "<html viewBox='0 0 9 9'/>"))).GetAwaiter().GetResult());
        Asset("templates/own.json", """{ "name": "Own", "StateMachine": {} }""");
        var pack = Pack.Read("sly", Zipped.Files(("templates/machine.json", """{ "name": "A", "StateMachine": {} }"""), ("templates/loan.json", """{ "name": "A", "template": "own" }"""),
            ("animations/call.json", """{ "objects": {}, "events": [{ "time": 0, "call": "OnMouseUpMT" }] }"""),
            ("animations/reach.json", """{ "objects": { "": { "StateMachine.IsEnabled": [[0, 1]] } } }"""))).Result;
        Assert.Contains("StateMachine", Assert.Throws<ContentException>(() => pack.Find<SceneObject>("machine")).Message);
        Assert.Contains("calls nobody", Assert.Throws<ContentException>(() => pack.Find<AnimationClip>("call")).Message);
        Assert.Contains("StateMachine", Assert.Throws<ContentException>(() => pack.Find<AnimationClip>("reach")).Message);
        Assert.Contains("own", Assert.Throws<ContentException>(() => pack.Find<SceneObject>("loan")).Message);
    }
}
