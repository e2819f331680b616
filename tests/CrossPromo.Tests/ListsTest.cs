namespace Pexil.CrossPromo.Tests;

/// <summary>Starts of the game with remote values, lists and a storage of the test's own.</summary>
public abstract class ListsTest : RemoteFilesTest
{
    protected override void Install(Bindings bind)
    {
        TypeTable.Register(typeof(CrossManager).Assembly);
        bind.BindCrossPromotion();
        AppsCountriesController.AddToInitialization();
        CrossPromoStateController.AddToInitialization();
    }

    protected static AppIdentifierInfo App(string tag) => AppsIdentifiersContoller.instance!.TryGetAppInfoByTag(tag, out var info) ? info : throw new KeyNotFoundException(tag);

    /// <summary>The game's own lists: apps with packs in English and Russian, and in their order, by kind of user and language, "farm:1 paint:0.5".</summary>
    protected void Ship(string apps, params (UserType User, OrunAppUILang Language, string Tags)[] lists)
    {
        var tags = apps.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Asset("data/svc-dynamic-links/appsidentifiersstate-2.json", $$"""
            { "_codeVersion": 1, "_identifiers": [{{Join(tags, tag => $$"""{ "_tag": "{{tag}}", "_googlePackageName": "test.example.{{tag}}" }""")}}] }
            """);
        Asset("data/svc-cross-promotion/google-crosspromobundles-2.json", Catalogue(1, tags));
        Asset("data/svc-cross-promotion/google-crosspromostate-3.json", List(1, lists));
    }

    protected static string Catalogue(int version, params string[] tags) => $$"""
        { "codeVersion": {{version}}, "bundles": [{{Join(tags, tag => $$"""
            { "appTag": "{{tag}}", "versions": [{ "appVersion": "1.0.0", "icoBundleCode": "a-1", "bannerBundleCode": "a-1", "languages": [1, 2] }] }
        """)}}] }
        """;

    protected static string List(int version, params (UserType User, OrunAppUILang Language, string Tags)[] lists) => $$"""
        { "codeVersion": {{version}}, "priorities": [{{Join(lists.GroupBy(l => l.User), user => $$"""
            { "userType": {{(int)user.Key}}, "languages": [{{Join(user, list => $$"""
                { "language": {{(int)list.Language}}, "tags": [{{Join(list.Tags.Split(' ', StringSplitOptions.RemoveEmptyEntries), tag => $$"""
                    { "tag": "{{tag.Split(':')[0]}}", "weight": {{tag.Split(':')[1]}} }
                """)}}] }
            """)}}] }
        """)}}], "inappPriorities": [{ "language": 7, "tags": [] }] }
        """;

    private static string Join<T>(IEnumerable<T> all, Func<T, string> write) => string.Join(',', all.Select(write));
}
