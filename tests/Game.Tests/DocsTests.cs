using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Pexil.Alphabet;
using Pexil.Imaging;
using SkiaSharp;

namespace Pexil.Game.Tests;

/// <summary>What the pages for developers show can be copied.</summary>
public partial class DocsTests : GamePlay
{
    private static string Page(string name) => File.ReadAllText(Path.Combine(Assets.Root, "..", name));

    /// <summary>Words in capitals stand for a name of the reader's own; what examples name is theirs.</summary>
    [Fact]
    public void Every_file_that_a_page_names_is_there()
    {
        var root = Path.Combine(Assets.Root, "..");
        foreach (var page in Directory.GetFiles(Path.Combine(root, "docs"), "*.md").Select(f => $"docs/{Path.GetFileName(f)}").Prepend("README.md"))
        {
            var text = Code().Replace(Example().Replace(Page(page), ""), "");
            var named = NamedPath().Matches(text).Select(m => m.Value).Where(path => !OwnName().IsMatch(path));
            Assert.All(named, path => Assert.True(Path.Exists(Path.Combine(root, path)) || Path.Exists(Path.Combine(root, path + ".cs")), $"{page}: {path}"));
        }
    }

    [Fact]
    public void The_example_of_a_script_plays()
    {
        Launcher.Prepare();
        var scene = SceneFiles.TemplateFromText($$"""{ "name": "Page", "children": {{Example().Match(Page("docs/scripts.md")).Groups[1].Value}} }""", "scripts.md").Copy();
        SceneObject cat = scene.Find("Cat")!, ball = scene.Find("Cat/Ball")!;
        var (hops, isUp) = (0, false);
        Frames(2);
        Assert.Equal(1, AudioController.SoundsCount);
        StepUntil(() =>
        {
            if (isUp != (isUp = cat.Transform.LocalPosition.Y > 50) && isUp) hops++;
            return !ball.IsOn;
        });
        Assert.Equal(2, hops);
    }

    [Fact]
    public void A_round_has_the_objects_that_its_page_draws()
    {
        Launcher.Prepare();
        Config.AppState.instance!.CurrentLang = OrunAppUILang.en;
        RoundPlayer.Begin(CharacterType.Cat);
        var above = new List<SceneObject>();
        foreach (var line in Tree().Match(Page("docs/mini-games.md")).Groups[1].Value.Split('\n'))
        {
            var name = line.TrimStart().Split("  ")[0];
            var depth = (line.Length - line.TrimStart().Length) / 2;
            var drawn = depth == 0 ? Search.Named("/" + name) : above[depth - 1].Find(name);
            Assert.True(drawn is not null, line);
            above = [.. above.Take(depth), drawn];
        }
    }

    [Theory]
    [InlineData("Present")]
    [InlineData("Star")]
    public void The_example_of_a_button_opens_its_present(string button)
    {
        StartBirthday();
        SceneObject lid = Search.Named("Present/Lid")!, cat = Search.First<Pages.Surprise>()!.Holds;
        Assert.Equal((true, false), (lid.IsOn, cat.IsOn));
        Tap(button);
        Seconds(1.5);
        Assert.Equal((false, true, new Vector3(450, 100, 0)), (lid.IsOn, cat.IsOn, cat.Transform.Position));
    }

    [Theory]
    [InlineData("\"BoxCollider2D\": { \"Size\": [760, 460] },", "", "Birthday: Present (Surprise): it answers touches, but has no collider that a finger could meet")]
    [InlineData("\"ClipPlayer\": { \"clips\": [\"present/Open\"] }", "\"ClipPlayer\": {}", "Birthday: Present (ClipPlayer): it has no clip 'Open'")]
    [InlineData("\"Holds\": \"/Cat\"", "", "Birthday: Present (Surprise): System.NullReferenceException")]
    [InlineData("scale.y", "scael.y", "Birthday: Present: its clips move ': scael.y', which is not there")]
    [InlineData("scale.y", "scale.w", "Birthday: Present: its clips move ': scale.w', which is not there")]
    [InlineData("\"length\": 0.6,", "\"length\": 0.6, \"events\": [{ \"time\": 0.3, \"call\": \"Opne\" }],", "Birthday: Present: clip 'Open' calls 'Opne', which nothing there answers")]
    [InlineData("\"Star\", ", "\"Star\", \"Knock\": {}, ", "Birthday: Star (Knock): nothing calls 'OnMouseUpAsButonMT'")]
    public void A_mistake_in_a_scene_or_a_clip_is_named_in_the_log(string text, string mistake, string named)
    {
        if (named.Contains("Exception")) ExpectReport(named);
        var log = ReportLog.Begin();
        StartBirthday(text, mistake);
        Tap("Present");
        Tap("Star");
        Seconds(0.5);
        Assert.Contains(log.Lines, line => line.StartsWith(named));
    }

    [Fact]
    public void A_scene_without_a_camera_is_named_in_the_log()
    {
        var log = ReportLog.Begin();
        StartBirthday("\"name\": \"Camera\"", "\"active\": false, \"name\": \"Camera\"");
        Assert.Contains("Birthday: without a camera nothing of it is seen or touched", log.Lines);
    }

    [Theory]
    [InlineData("MetaLobby")]
    [InlineData("MetaStory")]
    [InlineData("PexilLobby")]
    [InlineData("PexilMiniGame")]
    public void The_scenes_of_the_game_leave_the_log_empty(string scene)
    {
        var log = ReportLog.Begin();
        Launcher.Start(scene);
        Seconds(3);
        Assert.Empty(log.Lines);
    }

    private sealed class Knock : Component
    {
        public void OnMouseUpAsButonMT() { }
    }

    /// <summary>The scene of one page, with the button and the clip of another.</summary>
    private void StartBirthday(string text = "-", string instead = "-")
    {
        var (scene, clip) = (Example().Match(Page("docs/scenes.md")).Groups[1].Value, Example().Match(Page("docs/touches-and-movement.md")).Groups[1].Value);
        Assert.Contains(text, scene + clip);
        TakeAway("scenes/Birthday.json", "animations/present/Open.json");
        // A reader may have copied the class into the game.
        Asset("scenes/Birthday.json", scene.Replace(text, instead).Replace("\"Surprise\"", "\"Pages.Surprise\""));
        Asset("animations/present/Open.json", clip.Replace(text, instead));
        Launcher.Start("Birthday");
        Seconds(0.5);
    }

    [Fact]
    public void The_example_of_a_graph_can_be_loaded()
    {
        Launcher.Prepare();
        Asset("machines/Example.json", Example().Match(Page("docs/mini-games.md")).Groups[1].Value);
        Assert.Contains("Open", Assets.Need<MachineGraph>("Example").Describe());
    }

    [Theory]
    [InlineData("docs/a-frame.md")]
    [InlineData("docs/mini-games.md")]
    public void The_tests_that_pages_show_are_run_here(string page) => IsTriedHere(page);

    [Fact]
    public void The_examples_of_images_compile_and_keep_their_colours()
    {
        IsTriedHere("docs/images.md");
        using var ring = new SKBitmap(800, 600);
        using var canvas = new SKCanvas(ring);
        canvas.DrawCircle(400, 300, 200, new() { Color = new(100, 50, 201), Style = SKPaintStyle.Stroke, StrokeWidth = 60 });
        var (data, lines, distances) = Reduce(ring.Encode(SKEncodedImageFormat.Png, 100).ToArray());
        Assert.Equal(256 * 192 * 2, data.Length);
        Assert.InRange(lines.Pixels.Count(isSet => isSet), 2 * 200 * Math.PI * 0.7, 2 * 200 * Math.PI);
        Assert.Equal(-30, distances[50, 75], 5f);
        Assert.Equal(170, distances[100, 75], 5f);

        var image = new Pixmap<Color32>(64, 64, new(49, 101, 148));
        image.FromBytes(Store(image), TextureFormat.RGB565);
        var average = ColorHelper.Average(image.Pixels);
        Assert.True(new Vector3(average.R - 49, average.G - 101, average.B - 148).Length() < 4, $"{average}");
    }

    private static (byte[], Pixmap<bool>, Pixmap<float>) Reduce(byte[] file)
    {
        var photo = (Pixmap<Color32>)Texture2D.Decode(file)!; // the bytes of a PNG or JPEG file
        var small = photo.Resampled(256, 256, keepAspect: true);
        small.Blur(new Color32Accumulator(), radius: 2);
        small.DitherFloydSteinberg(TextureFormat.RGBA4444);
        byte[] data = small.ToBytes(TextureFormat.RGBA4444);

        var letter = photo.Convert(p => p.A > 127);
        var lines = letter.Skeleton(trim: true, iterations: -1);
        var distances = letter.SignedDistanceField(isInside => isInside, scale: 0.25f, quality: 2);
        return (data, lines, distances);
    }

    private static byte[] Store(Pixmap<Color32> image)
    {
        image.DitherFloydSteinberg(c => new(Kept(c.R, 31), Kept(c.G, 63), Kept(c.B, 31)));
        byte[] data = image.ToBytes(TextureFormat.RGB565);
        return data;

        // The nearest of the levels from 0 to the highest, as the first byte that is stored as this level.
        static byte Kept(byte channel, int highest)
        {
            var level = (channel * highest + 127) / 255;
            return (byte)((level * 255 + highest - 1) / highest);
        }
    }

    /// <summary>Each line of code on a page stands in this file too, and so it compiles.</summary>
    private static void IsTriedHere(string page, [CallerFilePath] string source = "")
    {
        var tried = File.ReadLines(source).Select(l => l.Trim()).ToHashSet();
        var shown = Code().Matches(Page(page)).SelectMany(m => m.Groups[1].Value.Split('\n'));
        Assert.All(shown.Select(l => l.Trim()), l => Assert.Contains(l, tried));
    }

    [GeneratedRegex("```csharp\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex Code();

    [GeneratedRegex("```\n(Stage\n.*?)\n```", RegexOptions.Singleline)]
    private static partial Regex Tree();

    [GeneratedRegex(@"\b(src|assets|tests|tools|docs)/[\w./*-]*\w")]
    private static partial Regex NamedPath();

    [GeneratedRegex(@"\*|\b[A-Z]{4,}\b")]
    private static partial Regex OwnName();

    [GeneratedRegex("```json\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex Example();
}

public class WheelTests : GamePlay
{
    [Fact]
    public void A_touch_on_the_wheel_opens_the_parents_menu()
    {
        Launcher.Start("MetaLobby");        // assets/scenes/MetaLobby.json
        Seconds(1);
        Tap("Settings");                    // the object's path; a finger comes down, and two frames later it is lifted
        Seconds(1);
        Assert.NotNull(Search.First<SettingsView>());
    }
}

public class CatTests : GamePlay
{
    [Fact]
    public void A_whole_cat_is_named()
    {
        Launcher.Prepare();
        var heard = NoteSounds();
        RoundPlayer.Begin(CharacterType.Cat).PlayUntil("Show");     // a state of PexilGame_Director
        Assert.Contains("en/words/KOSHKA", heard);
    }
}
