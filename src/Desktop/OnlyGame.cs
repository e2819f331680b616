using System.Diagnostics;
using System.Text;

namespace Pexil.Desktop;

/// <summary>
/// A single instance of the game for each data folder: two would each write over what a child has reached in the other. Whoever starts the game again
/// calls for the first one's window.
/// </summary>
internal static class OnlyGame
{
    /// <summary>
    /// The environment variable with the activation token by which a Wayland desktop allows a program that it has started to come forward.
    /// </summary>
    public const string ActivationToken = "XDG_ACTIVATION_TOKEN";

    // Seconds to wait for the other game. One that is just ending still saves, and one that has just begun has no window yet.
    private const double Patience = 5;

    private const int LongestToken = 500;

    // A sharing violation as Linux, macOS and Windows number it.
    private static readonly int[] SharingViolations = [11, 35, 32];

    // The file that this game keeps locked while it uses the folder. The system unlocks it when the program ends, however it ends.
    private static FileStream? lockedFile;
    private static long lookedAt;

    // The file by which a game that is started calls for the running game's window. It is there until the window has come, or the caller gives up.
    private static string Call => Path.Combine(Device.DataFolder, "come-forward");

    /// <summary>
    /// Locks the data folder, before anything in it is read. False if another game uses it: <paramref name="hasOtherCome"/> tells whether
    /// that one's window has come forward.
    /// </summary>
    public static bool Begin(out bool hasOtherCome)
    {
        hasOtherCome = false;
        var hasCalled = false;
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < Patience; Thread.Sleep(50))
        {
            if (TryRun()) return true;
            hasOtherCome = hasCalled && !File.Exists(Call);
            if (hasOtherCome) return false;
            hasCalled = hasCalled || Try(() => File.WriteAllText(Call, Environment.GetEnvironmentVariable(ActivationToken) + "\n"));
        }

        Answer();
        return false;
    }

    /// <summary>Unlocks the data folder once all is saved: the next game can start even if this program is slow to end, or never does.</summary>
    public static void End() => lockedFile?.Dispose();

    /// <summary>Whether somebody has started the game again. Asked in each frame, it looks four times a second.</summary>
    public static bool IsCalled()
    {
        if (Environment.TickCount64 - lookedAt < 250) return false;
        lookedAt = Environment.TickCount64;
        // Without a lock the folder cannot be written: a call in it was copied along with the folder, and nobody could delete it.
        return lockedFile is not null && File.Exists(Call);
    }

    /// <summary>The calling game's activation token, empty if it has none. It can be taken only once: after that this gives null.</summary>
    public static string? TakeActivationToken()
    {
        string? token = null;
        Try(() =>
        {
            using var call = new FileStream(Call, FileMode.Open, FileAccess.ReadWrite);
            var text = new byte[LongestToken + 1];
            var line = text.AsSpan(0, call.Read(text));
            if (line.IsEmpty) return;
            call.SetLength(0);
            // Anybody may have written there.
            token = line[^1] == '\n' && !line[..^1].ContainsAnyExceptInRange((byte)'!', (byte)'~') ? Encoding.ASCII.GetString(line[..^1]) : "";
        });
        return token;
    }

    public static void Answer() => Try(() => File.Delete(Call));

    // Where no lock can be made, as in a folder that cannot be written, a child plays all the same.
    private static bool TryRun()
    {
        try
        {
            Directory.CreateDirectory(Device.DataFolder);
            lockedFile = new(Path.Combine(Device.DataFolder, "running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            return !SharingViolations.Contains(e.HResult & 0xFFFF);
        }
    }

    private static bool Try(Action change)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            return false;
        }
    }
}
