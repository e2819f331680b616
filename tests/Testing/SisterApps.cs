using Newtonsoft.Json;

namespace Pexil.Testing;

/// <summary>
/// Three made-up apps of the same maker: their icons and banners as packs, and the lists that name them, on a server of their own.
/// The pictures and trees lie beside this file.
/// </summary>
public sealed class SisterApps : IDisposable
{
    /// <summary>The icon of the last one moves by a script.</summary>
    public static readonly string[] Tags = ["farm", "paint", "puzzle"];

    /// <summary>The first one was once called so.</summary>
    public const string OldTag = "barn";

    private const int ListVersion = 2;
    private const string Lists = "svc-cross-promotion/", StateName = "google-crosspromostate-3", CatalogueName = "google-crosspromobundles-2";

    // An icon is the middle of its banner.
    private const string WholeView = "viewBox=\"0 0 1600 1000\"", MiddleView = "viewBox=\"400 100 800 800\"";
    private const string WholeFrame = "x=\"8\" y=\"8\" width=\"1584\" height=\"984\"", MiddleFrame = "x=\"408\" y=\"108\" width=\"784\" height=\"784\"";

    private static readonly string State = Write(new
    {
        codeVersion = ListVersion,
        priorities = new[] { 0, 1 }.Select(userType => new
        {
            userType,
            languages = new[] { new { language = 0, tags = Tags.Select(tag => new { tag, weight = 1 }) } },
        }),
        inappPriorities = Array.Empty<int>(),
    });

    private static readonly string Catalogue = Write(new
    {
        codeVersion = ListVersion,
        bundles = Tags.Select(appTag => new
        {
            appTag,
            versions = new[] { new { appVersion = "1.0.0", icoBundleCode = CodeOf(appTag, "ico"), bannerBundleCode = CodeOf(appTag, "banner"), languages = new[] { 1 } } },
        }),
    });

    private static readonly string Identifiers = Write(new
    {
        _schemaVersion = "20180124",
        _codeVersion = ListVersion,
        _identifiers = Tags.Select(tag => (tag, id: $"test.example.{tag}")).Prepend(("pexil", "com.vemotorlani.pexil"))
            .Select(app => new { _tag = app.Item1, _aliases = app.Item1 == Tags[0] ? new[] { OldTag } : [], _googlePackageName = app.Item2 }),
    });

    public SisterApps()
    {
        foreach (var tag in Tags)
        {
            Server.Files[PathOf(tag, "ico")] = [new(200, Icon(tag))];
            Server.Files[PathOf(tag, "banner")] = [new(200, Banner(tag))];
        }

        var config = $"{LoopbackServer.Container}app-config/release/";
        Server.Files[$"{config}appsidentifiersstate-2.json"] = [new(200, Identifiers)];
        Server.Files[$"{config}pexil/{StateName}-{ListVersion}.json"] = [new(200, State)];
        Server.Files[$"{config}pexil/{CatalogueName}-{ListVersion}.json"] = [new(200, Catalogue)];
    }

    public LoopbackServer Server { get; } = new();

    /// <summary>To be given to the game before it starts: see <see cref="GivenRemoteValues"/>.</summary>
    public Dictionary<string, string> RemoteValues => new()
    {
        ["zkv_ss_ovhUrl"] = $"{Server.Address}v1/",
        ["zkv_ai_configVersion"] = $"{ListVersion}",
        ["zkv_cp_configVersion"] = $"{ListVersion}",
        ["zkv_cp_bundleConfigVersion"] = $"{ListVersion}",
        ["zkv_cp_bundleRequestDelay"] = "1",
        ["zkv_cp_positionScroll"] = "100",
    };

    /// <summary>The name of a pack in English; the kind is "ico" or "banner".</summary>
    public static string NameOf(string tag, string kind) => $"google-prefab-{tag}-{kind}-{CodeOf(tag, kind)}-en";

    /// <summary>Where the server has it, for a test that puts something else there.</summary>
    public static string PathOf(string tag, string kind) => $"{LoopbackServer.Container}app-communication/release/{tag}/{NameOf(tag, kind)}.pack";

    public static byte[] Icon(string tag)
    {
        var picture = Read($"{tag}.svg").Replace(WholeView, MiddleView).Replace(WholeFrame, MiddleFrame);
        return HasScripts(tag) ? Zip(tag, "icon-with-scripts", ["intro", "sway"], ("icon", picture)) : Zip(tag, "icon", ["intro", "background"], ("icon", picture));
    }

    public static byte[] Banner(string tag) => Zip(tag, "banner", ["intro", "background"], ("banner", Read($"{tag}.svg")), ("button", Read("button.svg")));

    /// <summary>The device has the lists from an earlier run, so that icons come in the first one already.</summary>
    public static void KeepLists()
    {
        Files.WriteText($"{Device.DataFolder}/{Lists}{StateName}.json", State);
        Files.WriteText($"{Device.DataFolder}/{Lists}{CatalogueName}.json", Catalogue);
        Files.WriteText($"{Device.DataFolder}/{AppsIdentifiersState.DocumentName}.json", Identifiers);
        LocalPrefs.SetInt(new ZkvAnalyticsKey("ai", "formatIteration").ToString(), new AppsIdentifiersState().FormatIteration);
        LocalPrefs.Save();
    }

    public void Dispose() => Server.Dispose();

    private static bool HasScripts(string tag) => tag == Tags[^1];

    // The number behind the dash tells what the pack may hold.
    private static string CodeOf(string tag, string kind) => kind == "ico" && HasScripts(tag) ? "a-2" : "a-1";

    private static string Write(object document) => JsonConvert.SerializeObject(document, Formatting.Indented);

    private static string Read(string file)
    {
        using var reader = new StreamReader(typeof(SisterApps).Assembly.GetManifestResourceStream($"SisterApps/{file}")!);
        return reader.ReadToEnd();
    }

    private static byte[] Zip(string tag, string tree, string[] clips, params (string Name, string Drawing)[] pictures) => Zipped.Files(
        [($"templates/{tag}.json", Read($"{tree}.json").Replace("TAG", tag)),
        .. clips.Select(clip => ($"animations/{clip}.json", Read($"{clip}.json"))),
        .. pictures.Select(picture => ($"pictures/{picture.Name}.svg", picture.Drawing))]);
}
