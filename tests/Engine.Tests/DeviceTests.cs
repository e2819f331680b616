namespace Pexil.Engine.Tests;

public class DeviceTests : GameTest
{
    [Fact]
    public void A_message_reaches_all_who_listen_for_its_kind()
    {
        var heard = "";
        Action<string> listener = text => heard += text;
        Messages.Subscribe("hello", (Action<string>)(_ => throw new InvalidOperationException("as the test asks")));
        Messages.Subscribe("hello", listener);
        Messages.Subscribe("hello", (Action<int>)(number => heard += number));
        Messages.Send("hello", "a");
        Messages.Send("hello", 5);
        Messages.Unsubscribe("hello", listener);
        Messages.Send("hello", "b");
        Assert.Equal("a5", heard);
    }

    [Fact]
    public void Only_pages_open_and_the_stores_own_if_it_has_one()
    {
        var opened = NotePages();
        Links.StorePage = "https://store.example/app";
        Assert.Equal([true, false, false, true], new[] { "https://a.example/b", "file:///etc/passwd", "sh -c x", "market://details?id=a.b" }.Select(a => Links.Open(a).Result));
        Assert.Equal("https://store.example/app?id=a.b", opened[1]);
        foreach (var page in (string[])["store.example/app", "store.example:8080/app", "/app"])
        {
            Links.StorePage = page;
            Assert.False(Links.Open("market://details?id=a.b").Result);
        }
    }

    [Fact]
    public void A_text_that_a_language_lacks_comes_from_the_nearest_one_that_has_it()
    {
        Asset("texts/ui/answers/en.json", """{ "yes": "Yes", "no": "No" }""");
        Asset("texts/ui/answers/zh-CN.json", """{ "yes": "是" }""");
        Asset("texts/ui/colours/zh.json", """{ "red": "红" }""");
        Texts.Language = "zh-CN";
        Assert.Equal(["是", "红", "No", "none"], new[] { "yes", "red", "no", "none" }.Select(Texts.Get));
        Assert.Equal("Chinese (Simplified)", Texts.LanguageName);
    }
}
