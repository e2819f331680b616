using System.Globalization;
using System.Runtime.CompilerServices;
using Pexil.Alphabet;
using Pexil.Core;
using Pexil.ParentMenus;
using SkiaSharp;

namespace Pexil.Pictures.Tests;

/// <summary>
/// Whole plays beside what somebody has looked at: a sheet with a small picture of each second, and a list of all that is heard.
/// After a change that is meant, PEXIL_APPROVE=1 ./test storyboard takes the plays that differ: look at them before they are kept.
/// </summary>
public class StoryboardTests : GamePlay
{
    private const int Height = 135, Columns = 8;

    private readonly List<SKBitmap> pictures = [];
    private readonly SortedDictionary<string, float> loudness = new(StringComparer.Ordinal);
    private readonly List<string> heard = [];
    private int frame;

    [Fact]
    public void The_first_start_and_the_second()
    {
        Launcher.Start();
        Watch().Forget();
        Await<WelcomeParentsWindow>();
        Tap("Camera/WelcomeParents(Clone)/Content/Ok");
        Await<ChooseModeView>();
        Tap("Camera/Views/ChooseModeView(Clone)/Panel/Syllables");
        Seconds(1.5);
        Tap("Camera/Views/ChooseModeView(Clone)/Panel/Play");
        WaitForScene("MetaIntro");
        Seconds(6);
        OpenMenu();
        Tap("Settings");
        WaitForScene("MetaLobby", 60);
        Seconds(4);
        OpenMenu();
        Press("Buttons/Language");
        Press("Languages/Keys/de");
        Seconds(4);

        Restart();
        Watch().Forget();
        Seconds(14);
        Compare("start");
    }

    [Fact]
    public void A_letter_from_its_card_to_its_feast()
    {
        Launcher.Start("MetaLobby");
        Watch().Forget();
        Seconds(9);
        Tap(MainCharacterPlace);
        Seconds(3);
        Tap(Search.All<ArrowButton>().Single(a => a.ScrollDirection == ScrollDirection.Right).Owner.Need<BoxCollider2D>().Bounds.Center);
        Seconds(1.5);
        Drag(300, -300, frames: 20);
        Touches.Release(1);
        Seconds(2);
        Tap(Search.First<ContentContainer>()!.ClosestToAnchorItem!.Owner.Need<BoxCollider2D>().Bounds.Center);
        StepUntil(() => Search.All<PresentBox>().Count() == 3, 40, "the presents");
        Seconds(4);
        Tap(Search.First<StoryLetter>()!.Transform.Position);
        Seconds(1);
        Tap(Search.All<PresentBox>().ElementAt(1).Transform.Position);
        WaitForScene("PexilMiniGame");
        Seconds(3);
        new RoundPlayer().Finish();
        WaitForScene("MetaLobby", 60);
        Seconds(7);
        Compare("letter");
    }

    [Fact]
    public void The_box_map_in_a_narrow_window()
    {
        Screen.Resize(1024, 768);
        Launcher.Start("PexilLobby");
        Watch().Forget();
        Seconds(3);
        // The main character speaks on when the menu has been closed.
        OpenMenu();
        Tap("Settings");
        Seconds(3);
        Tap("Map/Right");
        Seconds(1.5);
        Tap(Search.All<LetterButton>().First(b => b.Letter == "F").Position);
        Seconds(2.5);
        Drag(200, -100, frames: 30);
        Touches.Release(1);
        Seconds(2);
        // Small fingers slip.
        Tap(default, slipsTo: new(40, 0, 0));
        WaitForScene("PexilMiniGame");
        Seconds(2);
        Tap(Search.First<ExitGameButton>()!.Transform.Position);
        WaitForScene("PexilLobby");
        Seconds(6);
        Tap(MainCharacterPlace);
        Seconds(4);
        Compare("boxes");
    }

    [Theory]
    [InlineData("round", OrunAppUILang.en, ModeType.Letters, CharacterType.Car)]
    [InlineData("round-by-syllables", OrunAppUILang.ru, ModeType.Syllables, CharacterType.Cat)]
    public void A_round(string name, OrunAppUILang language, ModeType mode, CharacterType character)
    {
        Launcher.Start("PexilLobby");
        Get<Config.AppState>().CurrentLang = language;
        Get<ReadingModeService>().CurrentMode = mode;
        Seconds(1);
        Watch().Forget();
        var player = RoundPlayer.Begin(character);
        // A hand shows how, until somebody begins.
        player.Idle(12);
        player.Finish();
        Seconds(4);
        Compare(name);
    }

    [Fact]
    public void The_parents_menus()
    {
        NotePages();
        Launcher.Start("PexilLobby");
        Watch().Forget();
        Seconds(2);
        OpenMenu();
        Press("Buttons/Language");
        Press("Languages/Keys/fr");
        Press("Buttons/Music");
        Press("Buttons/Rate");
        Type("6");
        Seconds(1);
        Type("7");
        Seconds(1);
        Answer(right: true);
        Seconds(1.5);
        Tap("Settings");
        Seconds(1.5);
        Assert.True(RateAppEngine.ForceShow());
        Seconds(1.5);
        Tap(Search.First<StandardMenuView>()!.Owner.Find("Content/No")!.Transform.Position);
        Seconds(1.5);
        Compare("menus");
    }

    /// <summary>An arrow leads past every card and every box: all letters, pictures and English words are seen.</summary>
    [Fact]
    public void All_cards_and_boxes_on_a_television_in_China()
    {
        (Device.IsTelevision, Device.Locales) = (true, ["zh-CN"]);
        Launcher.Start("MetaLobby");
        Watch().Forget();
        Seconds(4);
        GoRight(Search.All<LetterCard>().Count() - 1);
        Load("PexilLobby");
        Seconds(3);
        GoRight(Search.All<Box>().Count());
        Compare("television");

        static void GoRight(int steps)
        {
            for (; steps > 0; steps--)
            {
                RemotePlayer.Press(RemoteKey.Right);
                Seconds(0.3);
            }

            // The row comes to rest.
            Seconds(1);
        }
    }

    private static void OpenMenu()
    {
        Tap("Settings");
        Seconds(1.5);
        // The system's fonts draw 中文, on each computer others.
        Search.First<SettingsView>()!.Owner.Find("Place/Content/Languages/Keys/zh")!.Need<TextRenderer>().Text = "Chinese";
    }

    private static void Press(string key)
    {
        Tap(Search.First<SettingsView>()!.Owner.Find("Place/Content/" + key)!.Transform.Position);
        Seconds(1.5);
    }

    /// <summary>From now on all that is seen and heard is noted. Whoever draws lots gets the same ones each time.</summary>
    private async Task Watch()
    {
        for (; ; frame++)
        {
            Chance.Seed(frame);
            await Wait.EndOfFrame();
            foreach (var sound in Mixer.Playing) loudness[sound.Clip.Address] = Math.Max(sound.Volume, loudness.GetValueOrDefault(sound.Clip.Address));
            if (frame % 60 != 0) continue;
            var sounds = loudness.Where(s => s.Value > 0.05f).Select(s => s.Value > 0.95f ? s.Key : string.Create(CultureInfo.InvariantCulture, $"{s.Key} {s.Value:0.0}"));
            heard.Add($"{frame / 60,3} s  {string.Join(", ", sounds)}".TrimEnd());
            loudness.Clear();
            using var picture = Picture();
            pictures.Add(Resize(picture, Height));
        }
    }

    private static SKBitmap Resize(SKBitmap picture, int height) =>
        picture.Resize(new SKSizeI(picture.Width * height / picture.Height, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));

    private void Compare(string name, [CallerFilePath] string source = "")
    {
        var approved = Path.Combine(Path.GetDirectoryName(source)!, "Storyboards", name);
        var approvedSounds = File.Exists(approved + ".txt") ? File.ReadAllLines(approved + ".txt") : [];
        using var approvedSheet = SKBitmap.Decode(approved + ".jpg") ?? new();
        // What a JPEG file does to pictures it does to both.
        using var file = MakeSheet(pictures, Columns);
        using var sheet = SKBitmap.Decode(file);

        var seconds = Enumerable.Range(0, Math.Max(approvedSounds.Length, heard.Count)).ToList();
        var seen = seconds.FindAll(i => IsOther(CutOut(approvedSheet, i), CutOut(sheet, i)));
        var sounds = seconds.FindAll(i => approvedSounds.ElementAtOrDefault(i) != heard.ElementAtOrDefault(i));
        if (seen.Count + sounds.Count == 0) return;
        if (Environment.GetEnvironmentVariable("PEXIL_APPROVE") is not null)
        {
            File.WriteAllBytes(approved + ".jpg", file.ToArray());
            File.WriteAllLines(approved + ".txt", heard);
            return;
        }

        var message = $"'{name}' is not as somebody has approved it. If that is meant: PEXIL_APPROVE=1 ./test storyboard, and look at {approved}.jpg before you commit it.";
        if (seen.Count > 0)
        {
            var beside = Path.Combine(AppContext.BaseDirectory, name + ".jpg");
            var first = seen.Take(10).ToList();
            using var pairs = MakeSheet([.. first.SelectMany(i => new[] { CutOut(approvedSheet, i), CutOut(sheet, i) })], 2);
            File.WriteAllBytes(beside, pairs.ToArray());
            message += $"\nseen at second {string.Join(", ", first)}{(seen.Count > first.Count ? " ..." : "")}, on the left as approved, on the right as it is now: {beside}";
        }

        foreach (var i in sounds.Take(4)) message += $"\nheard before: {approvedSounds.ElementAtOrDefault(i)}\nheard now:    {heard.ElementAtOrDefault(i)}";
        Assert.Fail(message);
    }

    /// <summary>Another processor rounds otherwise, and the file makes more of that: half as large, such pictures are still alike.</summary>
    private static bool IsOther(SKBitmap approved, SKBitmap now)
    {
        if (approved.Info.Size != now.Info.Size) return true;
        using var before = Resize(approved, Height / 2);
        using var after = Resize(now, Height / 2);
        return before.Pixels.Zip(after.Pixels, (a, b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue)).Count(by => by > 45) > 1;
    }

    /// <summary>The picture of a second, in the sheet's own memory; an empty one after the sheet's end.</summary>
    private static SKBitmap CutOut(SKBitmap sheet, int second)
    {
        var (width, picture) = (sheet.Width / Columns, new SKBitmap());
        sheet.ExtractSubset(picture, SKRectI.Create(second % Columns * width, second / Columns * Height, width, Height));
        return picture;
    }

    private static SKData MakeSheet(List<SKBitmap> pictures, int columns)
    {
        var width = pictures.Max(p => p.Width);
        using var sheet = new SKBitmap(width * columns, Height * ((pictures.Count + columns - 1) / columns), SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(SKColors.White);
        for (var i = 0; i < pictures.Count; i++)
            if (!pictures[i].IsEmpty) canvas.DrawBitmap(pictures[i], i % columns * width, i / columns * Height, default(SKSamplingOptions));
        return sheet.Encode(SKEncodedImageFormat.Jpeg, 85);
    }

    public override void Dispose()
    {
        pictures.ForEach(p => p.Dispose());
        base.Dispose();
    }
}
