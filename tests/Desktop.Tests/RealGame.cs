using System.Buffers.Binary;
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Pexil.Desktop.Tests;

/// <summary>The real program on a screen of its own, with a mouse, eyes and ears.</summary>
internal sealed partial class RealGame : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("pexil-window").FullName;
    private readonly Process screen;
    private readonly Process game;
    private readonly SoundServer? sound;
    private readonly string[] words;
    private readonly string[] surroundings = [];
    private readonly string? shipped;
    private Process? desktop;

    /// <summary>
    /// Plays a scene of the tests' own, or the game as it is shipped when nothing is named: where PEXIL_SHIPPED names a program that
    /// tools/publish has made, that one. Words such as NAME=VALUE are the game's surroundings.
    /// </summary>
    public RealGame(string? scene = null, params string[] words) : this(scene, (SoundServer?)null, words) { }

    public RealGame(string? scene, SoundServer? sound, params string[] words) : this(scene, sound, 24, words) { }

    /// <param name="depth">The screen's bits per pixel.</param>
    public RealGame(string? scene, SoundServer? sound, int depth, params string[] words)
    {
        this.sound = sound;
        if (scene is null && words is []) shipped = Environment.GetEnvironmentVariable("PEXIL_SHIPPED");
        // Without a pointer: it is painted into the screen's memory, over what the tests look at.
        screen = Start("Xvfb", ["-displayfd", "1", "-fbdir", folder, "-screen", "0", $"1280x800x{depth}", "-nolisten", "tcp", "-nocursor"]);
        Display = ":" + screen.StandardOutput.ReadLine();
        HasBrowser = true;
        if (scene is not null) words = ["--scene", scene, "--assets", OwnAssets(), .. words];
        surroundings = [.. words.Where(word => word.Contains('='))];
        this.words = ["--data", DataFolder, .. words.Except(surroundings)];
        game = StartGame("--record-sound", SoundFile);
    }

    /// <summary>Whether pages open. They only seem to: what opens them notes their addresses down.</summary>
    public bool HasBrowser
    {
        set
        {
            var program = Path.Combine(folder, "xdg-open");
            File.WriteAllText(program, $"#!/bin/sh\necho \"$1\" >> '{PagesFile}'\nexit {(value ? 0 : 3)}\n");
            Process.Start("chmod", ["+x", program]).WaitForExit();
        }
    }

    /// <summary>The addresses of all pages that were to be opened.</summary>
    public string[] Pages => File.Exists(PagesFile) ? File.ReadAllLines(PagesFile) : [];

    private string PagesFile => Path.Combine(folder, "pages");
    private string Display { get; } = "";
    private string DataFolder => Path.Combine(folder, "data");
    private string SoundFile => Path.Combine(folder, "sound.wav");

    public bool HasEnded => game.HasExited;

    public static bool IsInstalled(string program) => Environment.GetEnvironmentVariable("PATH")!.Split(':').Any(p => File.Exists(Path.Combine(p, program)));

    /// <summary>From now on the window has a frame, and fills the screen or closes when a key asks for it. Its owner's own settings don't count.</summary>
    public void BeginDesktop() => desktop = Start("env", [$"XDG_CONFIG_HOME={folder}", "openbox", "--sm-disable"]);

    /// <summary>All that the game has saved.</summary>
    public string Saved => File.ReadAllText(Path.Combine(DataFolder, "values.json"));

    /// <summary>The names of all libraries that the game has needed so far.</summary>
    public string[] Loaded => [.. File.ReadLines($"/proc/{game.Id}/maps").Select(Path.GetFileNameWithoutExtension).Distinct()!];

    public int Wait() => Wait(game);

    /// <summary>What the program ends with when somebody starts it once more.</summary>
    public int StartAgain()
    {
        using var second = StartGame();
        return Wait(second);
    }

    /// <summary>What the game itself complained about; the system's libraries have their own worries.</summary>
    public string Errors => string.Join('\n', game.StandardError.ReadToEnd().Split('\n').Where(line => !FromLibrary().IsMatch(line))).Trim();

    [GeneratedRegex(@"^(lib[a-zA-Z]+|MESA|ALSA|pci id|\[[WE]\]\[)")]
    private static partial Regex FromLibrary();

    /// <summary>The colour at a place of the screen, from its upper left corner, as "#RRGGBB".</summary>
    public string Colour(int x, int y)
    {
        // The screen's memory as it stands: an XWD file, whose head gives sizes, and the bits of each colour, in 32-bit numbers.
        var file = File.ReadAllBytes(Path.Combine(folder, "Xvfb_screen0"));
        int Head(int field) => BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(field * 4));
        var pixel = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(Head(0) + Head(19) * 12 + y * Head(12) + x * Head(11) / 8));
        int Part(int mask) => (int)MathF.Round(255f * (pixel & mask) / mask);
        return $"#{Part(Head(14)):X2}{Part(Head(15)):X2}{Part(Head(16)):X2}";
    }

    /// <summary>Looks until something is so; other work on the computer may slow the game down.</summary>
    public void See(string what, Func<bool> isSo)
    {
        for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(30))
            if (HasEnded || watch.Elapsed.TotalSeconds > 30) Assert.Fail($"{what}: never seen. {(HasEnded ? Errors : "")}");
    }

    public void See(int x, int y, string colour) => See($"{colour} at {x}, {y}", () => Colour(x, y) == colour);

    /// <summary>The loudest sample since a moment of the recording, in seconds.</summary>
    public float Loudest(double since = 0)
    {
        using var file = new FileStream(SoundFile, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        file.Seek(Math.Min(44 + (long)(since * Mixer.Rate) * 8, file.Length), SeekOrigin.Begin);
        var bytes = new byte[(file.Length - file.Position) / 4 * 4];
        file.ReadExactly(bytes);
        var loudest = 0f;
        foreach (var sample in MemoryMarshal.Cast<byte, float>(bytes)) loudest = Math.Max(loudest, Math.Abs(sample));
        return loudest;
    }

    /// <summary>How much sound the loudspeaker has taken so far, in seconds.</summary>
    public double Heard => (new FileInfo(SoundFile).Length - 44) / 8.0 / Mixer.Rate;

    public void Click(int x, int y) => Do("mousemove", x, y, "click", 1);

    /// <summary>Hands words to xdotool, which plays the person at the window.</summary>
    public void Do(params object[] words)
    {
        using var tool = Start("xdotool", [.. words.Select(w => Convert.ToString(w, CultureInfo.InvariantCulture)!)]);
        tool.WaitForExit();
        Assert.Equal(0, tool.ExitCode);
    }

    /// <summary>Asks the program to end as the system does at its own end.</summary>
    public void Terminate() => Process.Start("sh", ["-c", $"kill {game.Id}"]).WaitForExit();

    /// <summary>Whether the game stands still, as when the computer is busy with other things.</summary>
    public bool IsFrozen
    {
        set => Process.Start("sh", ["-c", $"kill -{(value ? "STOP" : "CONT")} {game.Id}"]).WaitForExit();
    }

    /// <summary>As at logging out: the display ends first.</summary>
    public void EndScreen() => screen.Kill();

    public void Dispose()
    {
        foreach (var process in new[] { game, desktop, screen }.OfType<Process>())
        {
            if (!process.HasExited) process.Kill();
            process.WaitForExit();
            process.Dispose();
        }

        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The game's assets, with the tests' own scenes and graphs in place of its own.</summary>
    private string OwnAssets()
    {
        var all = Path.Combine(folder, "assets");
        Directory.CreateDirectory(all);
        foreach (var kind in Directory.GetDirectories(Path.Combine(AppContext.BaseDirectory, "OwnAssets")).Concat(Directory.GetDirectories(Assets.Root)))
            if (!Path.Exists(Path.Combine(all, Path.GetFileName(kind)))) Directory.CreateSymbolicLink(Path.Combine(all, Path.GetFileName(kind)), kind);
        return all;
    }

    private static int Wait(Process program)
    {
        Assert.True(program.WaitForExit(20_000), "the program did not end");
        return program.ExitCode;
    }

    private Process StartGame(params string[] usual) => Start(shipped ?? Path.Combine(AppContext.BaseDirectory, "Pexil"), [.. usual, .. words]);

    private Process Start(string program, string[] words)
    {
        var start = new ProcessStartInfo(program, words) { RedirectStandardOutput = true, RedirectStandardError = true, RedirectStandardInput = true };
        // Families have no SDK: nothing leads to this computer's.
        if (program == shipped) start.Environment.Clear();
        else start.Environment["PATH"] = folder + ":" + start.Environment["PATH"];
        start.Environment["DISPLAY"] = Display;
        start.Environment.Remove("WAYLAND_DISPLAY");
        // Libraries complain when they have no place of their own.
        start.Environment["XDG_RUNTIME_DIR"] = folder;
        // Otherwise they start a desktop's services, which settle in that place.
        start.Environment["DBUS_SESSION_BUS_ADDRESS"] = "disabled:";
        // Nobody hears the tests: the game finds no loudspeaker, on any computer, but at most a silent one.
        start.Environment["SDL_AUDIODRIVER"] = sound is null ? "none" : "pulseaudio";
        start.Environment["PULSE_SERVER"] = sound?.Address;
        foreach (var word in surroundings) start.Environment[word.Split('=')[0]] = word.Split('=')[1];
        return Process.Start(start)!;
    }
}
