using System.Diagnostics;
using System.Text;

namespace Pexil.Desktop;

/// <summary>
/// One game for each data folder: two would each write over what a child has reached in the other. Whoever starts it again calls for the
/// first one's window.
/// </summary>
internal static class OnlyGame
{
    /// <summary>Where a Wayland desktop leaves its word that what was started may come forward.</summary>
    public const string Permit = "XDG_ACTIVATION_TOKEN";

    // A game that is just ending still saves, and one that has just begun has no window yet.
    private const double Patience = 5;

    private const int LongestPermit = 500;

    // A sharing violation as Linux, macOS and Windows number it.
    private static readonly int[] Taken = [11, 35, 32];

    // The system lets go of it when the program ends, however it ends.
    private static FileStream? running;
    private static long lookedAt;

    // It lies there for as long as somebody waits for the window.
    private static string Call => Path.Combine(Device.DataFolder, "come-forward");

    /// <summary>Comes before anything is read of the data folder. False if another game lives there: then its window has come forward, or cannot.</summary>
    public static bool Begin(out bool hasOtherCome)
    {
        hasOtherCome = false;
        var hasCalled = false;
        for (var since = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(since).TotalSeconds < Patience; Thread.Sleep(50))
        {
            if (TryRun()) return true;
            hasOtherCome = hasCalled && !File.Exists(Call);
            if (hasOtherCome) return false;
            hasCalled = hasCalled || Try(() => File.WriteAllText(Call, Environment.GetEnvironmentVariable(Permit) + "\n"));
        }

        Answer();
        return false;
    }

    /// <summary>All is saved: should this program be slow to end, or never do so, the next one plays all the same.</summary>
    public static void End() => running?.Dispose();

    /// <summary>Whether somebody has started the game again. Asked in each frame, it looks four times a second.</summary>
    public static bool IsCalled()
    {
        if (Environment.TickCount64 - lookedAt < 250) return false;
        lookedAt = Environment.TickCount64;
        // In a folder that cannot be written nobody calls: it was copied with the call of another day, which would never end.
        return running is not null && File.Exists(Call);
    }

    /// <summary>The permit of whoever calls, empty if there is none. It holds once: from then on null.</summary>
    public static string? TakePermit()
    {
        string? permit = null;
        Try(() =>
        {
            using var call = new FileStream(Call, FileMode.Open, FileAccess.ReadWrite);
            var text = new byte[LongestPermit + 1];
            var line = text.AsSpan(0, call.Read(text));
            if (line.IsEmpty) return;
            call.SetLength(0);
            // Anybody may have written there.
            permit = line[^1] == '\n' && !line[..^1].ContainsAnyExceptInRange((byte)'!', (byte)'~') ? Encoding.ASCII.GetString(line[..^1]) : "";
        });
        return permit;
    }

    public static void Answer() => Try(() => File.Delete(Call));

    // Where no lock can be made, as in a folder that cannot be written, a child plays all the same.
    private static bool TryRun()
    {
        try
        {
            Directory.CreateDirectory(Device.DataFolder);
            running = new(Path.Combine(Device.DataFolder, "running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (Exception e) when (Files.IsClosed(e))
        {
            return !Taken.Contains(e.HResult & 0xFFFF);
        }
    }

    private static bool Try(Action change)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception e) when (Files.IsClosed(e))
        {
            return false;
        }
    }
}
