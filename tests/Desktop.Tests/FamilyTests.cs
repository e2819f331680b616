using System.Diagnostics;
using static SDL.SDL3;

namespace Pexil.Desktop.Tests;

/// <summary>What happens to the program in a home: put to sleep for a night, torn from its folder, without sound at first.</summary>
public class FamilyTests : GameTest
{
    [Fact]
    public void A_night_of_sleep_without_a_sound_device_is_a_frame_like_others()
    {
        var file = Path.GetTempFileName();
        using (var sound = new SoundDevice(file))
        {
            // Usually so much is played as has passed.
            sound.Step(1 / 16.0);
            Assert.Equal(44 + Mixer.Rate / 16 * 8, new FileInfo(file).Length);
            sound.Step(25_000);
        }

        Assert.InRange(new FileInfo(file).Length, 100, 100_000);
        File.Delete(file);
    }

    [Theory]
    [InlineData]
    [InlineData("--make-drawings")]
    public void The_program_without_its_folder_says_what_is_missing(params string[] words)
    {
        var folder = Directory.CreateTempSubdirectory("pexil-alone");
        foreach (var file in Directory.GetFiles(AppContext.BaseDirectory).Where(f => Path.GetExtension(f) is "" or ".dll" or ".json"))
            File.Copy(file, Path.Combine(folder.FullName, Path.GetFileName(file)));
        using var program = Process.Start(new ProcessStartInfo(Path.Combine(folder.FullName, "Pexil"), words) { RedirectStandardError = true })!;
        Assert.Equal("Pexil's other files are missing. Copy or unpack its whole folder, and start it there.\n", program.StandardError.ReadToEnd());
        program.WaitForExit();
        Assert.Equal(1, program.ExitCode);
        folder.Delete(recursive: true);
    }

    [Theory]
    [InlineData("libicu", "ICU (libicu)")]
    [InlineData("libfontconfig", "Fontconfig (libfontconfig1)")]
    public void A_computer_that_lacks_a_library_is_told_its_name(string file, string name)
    {
        // Covers the library's files, and the linker's list of them, for this program only.
        const string script = """for f in /usr/lib/*/"$1"*.so.* /etc/ld.so.cache; do mount --bind /dev/null "$f" || exit 77; done; exec "$0" --seconds 1""";
        using var program = Process.Start(new ProcessStartInfo("unshare", ["-rm", "sh", "-c", script, Path.Combine(AppContext.BaseDirectory, "Pexil"), file])
        {
            RedirectStandardError = true,
        })!;
        var told = program.StandardError.ReadToEnd();
        program.WaitForExit();
        Assert.SkipWhen(program.ExitCode == 77 || told.StartsWith("unshare"), "Nothing can be covered here");
        Assert.Equal($"Pexil needs {name}, which this computer lacks. Install it with the system's package manager and start again.\n", told);
        Assert.Equal(1, program.ExitCode);
    }

    [Fact]
    public unsafe void The_first_of_the_computers_languages_comes_first()
    {
        SDL_SetEnvironmentVariable(SDL_GetEnvironment(), "LANG", "de_AT.UTF-8", true);
        SDL_SetEnvironmentVariable(SDL_GetEnvironment(), "LANGUAGE", "de:en", true);
        Computer.Describe(new());
        Assert.Equal(["de-AT", "de", "en"], Device.Locales);
    }

    [Fact]
    public void Headphones_that_connect_after_the_start_are_heard()
    {
        Assert.SkipUnless(SoundServer.IsInstalled, "This takes PulseAudio");
        using var server = new SoundServer();
        server.End();
        using var game = new RealGame(null, server, "--scene", "PexilMiniGame");
        game.See("the round", () => game.Colour(20, 60) != "#000000");
        game.See("time that passes for sounds", () => game.Heard > 3);
        server.Renew();
        game.See("sound", () => server.IsHeard);
    }
}
