using System.Diagnostics;
using SkiaSharp;

namespace Pexil.Desktop.Tests;

/// <summary>./play shows drawings that were prepared when the game was built; all other tests read their files.</summary>
public class ReadyDrawingsTests : GameTest
{
    private const int Size = 100;

    private static readonly string Program = Path.Combine(AppContext.BaseDirectory, "Pexil");
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "drawings");

    [Fact]
    public void Prepared_drawings_look_like_their_files()
    {
        var files = Assets.Addresses("pictures").Where(a => Assets.File("pictures", a)!.EndsWith(".svg")).ToArray();
        Clear();
        try
        {
            var read = files.Select(Look).ToArray();
            // Two builds at once don't disturb each other.
            var programs = Array.ConvertAll([1, 2], _ => Process.Start(Program, "--make-drawings"));
            foreach (var program in programs)
            {
                program.WaitForExit();
                Assert.Equal(0, program.ExitCode);
                program.Dispose();
            }

            Forget();
            Assert.Empty(files.Where((address, i) => Look(address) != read[i]));

            // What reads SVG files is not even loaded.
            using (var game = new RealGame(null, "--scene", "PexilLobby"))
            {
                game.See("the sky", () => game.Colour(20, 60) != "#000000");
                Assert.DoesNotContain("Svg.Skia", game.Loaded);
            }

            // One in another's place is seen there: it is really they that are shown.
            File.Copy(PathOf("menus/flags/fr"), PathOf("menus/flags/de"), overwrite: true);
            File.SetLastWriteTimeUtc(PathOf("menus/flags/de"), File.GetLastWriteTimeUtc(Assets.File("pictures", "menus/flags/de")!));
            Forget();
            Assert.Equal(Look("menus/flags/fr"), Look("menus/flags/de"));

            // Found whole, and no longer so when it is shown: somebody builds the game while it runs. The last is of a Skia that this one cannot read.
            const string cat = "characters/KOSHKA";
            var whole = File.ReadAllBytes(PathOf(cat));
            foreach (var damaged in (byte[][])[[], whole[..^1], [.. whole[..24], 0, .. whole[25..]]])
            {
                File.WriteAllBytes(PathOf(cat), whole);
                File.SetLastWriteTimeUtc(PathOf(cat), File.GetLastWriteTimeUtc(Assets.File("pictures", cat)!));
                Forget();
                Assets.Need<Picture>(cat);
                File.WriteAllBytes(PathOf(cat), damaged);
                Assert.Equal(read[Array.IndexOf(files, cat)], Look(cat));
            }
        }
        finally
        {
            Clear();
        }
    }

    [Fact]
    public void Prepared_drawings_that_cannot_be_used_leave_the_game_to_their_files()
    {
        Clear();
        try
        {
            foreach (var (i, address) in Assets.Addresses("pictures").Index())
            {
                var (ready, file) = (PathOf(address), Assets.File("pictures", address)!);
                Directory.CreateDirectory(Path.GetDirectoryName(ready)!);
                // A link to nothing stands for a file that is there and stays closed, also to who may open all. The others are empty, or of another version.
                if (i % 3 == 0) File.CreateSymbolicLink(ready, "/nothing");
                else File.WriteAllText(ready, i % 3 == 1 ? "" : "skiapict, as another version of the game has prepared it");
                File.SetLastWriteTimeUtc(ready, File.GetLastWriteTimeUtc(file));
            }

            using var game = new RealGame(null, "--scene", "PexilLobby");
            game.See("the sky", () => game.Colour(20, 60) != "#000000");
            Assert.Contains("Svg.Skia", game.Loaded);
            game.Terminate();
            Assert.Equal(0, game.Wait());
            Assert.Equal("", game.Errors);
        }
        finally
        {
            Clear();
        }
    }

    [Fact]
    public void The_program_says_so_if_it_cannot_prepare_the_drawings()
    {
        Clear();
        File.WriteAllText(Folder, "stands in the way");
        try
        {
            using var program = Process.Start(new ProcessStartInfo(Program, "--make-drawings") { RedirectStandardError = true })!;
            Assert.StartsWith("Not all drawings could be prepared: ", program.StandardError.ReadToEnd());
            program.WaitForExit();
            Assert.Equal(1, program.ExitCode);
        }
        finally
        {
            File.Delete(Folder);
        }
    }

    private static void Clear()
    {
        if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
    }

    private static string PathOf(string address) => Path.Combine(Folder, Assets.FileName(address) + ".skp");

    // What was drawn once is kept otherwise.
    private static void Forget() => Assets.Root = Assets.Root;

    // The whole by all its pixels, and each part by its place and the colour in its middle.
    private static string Look(string address)
    {
        var picture = Assets.Need<Picture>(address);
        var parts = new SceneObject("Parts");
        picture.Open(parts.Transform);
        var look = string.Join(' ', parts.GetAllBelow<MeshRenderer>().Select(r =>
            (r.Owner.Name, r.Transform.Parent!.Owner.Name, r.Bounds, r.SharedMaterial!.MainTexture!.Sample(new(0.5f)))));
        parts.Destroy();
        using var bitmap = new SKBitmap(Size, Size);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Scale(Size / Math.Max(picture.Size.X, picture.Size.Y));
            picture.DrawOn(canvas);
        }

        return look + Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(bitmap.GetPixelSpan()));
    }
}
