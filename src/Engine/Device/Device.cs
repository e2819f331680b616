using System.Globalization;
using System.Runtime.InteropServices;

namespace Pexil.Engine;

/// <summary>What the game asks of the computer. The window and the game itself fill in what they know better.</summary>
public static class Device
{
    private static bool? isOnline;

    static Device() => Statics.Begin(() =>
    {
        DataFolder = Environment.GetEnvironmentVariable("PEXIL_DATA") is { Length: > 0 } folder ? Path.GetFullPath(folder)
            : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Pexil");
        Locales = [CultureInfo.InstalledUICulture.Name];
        (AppId, AppName, AppVersion) = ("", "Pexil", "1.0.0.0");
        InstalledApps = new HashSet<string>();
        IsTelevision = false;
        Dpi = 160;
        SleepTimeout = -2;
        isOnline = null;
        (Graphics, GraphicsVersion) = ("", "");
        Quit = static () => Report.Plain("The game wants to end");
        Copy = static _ => false;
        IsDevelopment = false;
#if DEBUG
        IsDevelopment = true;
#endif
    });

    /// <summary>Where the game keeps what it saves; <c>PEXIL_DATA</c> names another.</summary>
    public static string DataFolder { get; set; } = null!;

    public static string AppId { get; set; } = null!;
    public static string AppName { get; set; } = null!;
    public static string AppVersion { get; set; } = null!;

    /// <summary>The person's languages, the first preferred, as language[-Script][-COUNTRY].</summary>
    public static IReadOnlyList<string> Locales { get; set; } = null!;

    /// <summary>How the person writes numbers and dates. The current culture is the same on each computer, for all that is not for people.</summary>
    public static CultureInfo Culture
    {
        get
        {
            try
            {
                return CultureInfo.GetCultureInfo(Locales[0]);
            }
            catch (CultureNotFoundException)
            {
                // On Linux a setting of any words may stand for a language.
                return CultureInfo.InvariantCulture;
            }
        }
    }

    /// <summary>Two capital letters, or "" if no locale names one.</summary>
    public static string Country => Locales.Select(l => l.Split('-')[^1]).FirstOrDefault(p => p.Length == 2 && char.IsAsciiLetterUpper(p[0])) ?? "";

    public static IReadOnlySet<string> InstalledApps { get; set; } = null!;
    public static bool IsTelevision { get; set; }

    /// <summary>Pixels per inch, on the scale of a phone.</summary>
    public static float Dpi { get; set; }

    /// <summary>Seconds until the screen may sleep: −1 never, −2 as the system has it.</summary>
    public static int SleepTimeout { get; set; }

    /// <summary>A build for those who make the game.</summary>
    public static bool IsDevelopment { get; set; }

    /// <summary>The Android level that the game reports: one at which a device keeps a person's languages as a list.</summary>
    public static int ApiLevel => 34;

    public static long FreeDiskSpace
    {
        get
        {
            try
            {
                var folder = new DirectoryInfo(DataFolder);
                while (!folder.Exists && folder.Parent is { } parent) folder = parent;
                return new DriveInfo(folder.FullName).AvailableFreeSpace;
            }
            catch (Exception e) when (Files.IsFileError(e) || e is ArgumentException)
            {
                return 0;
            }
        }
    }

    public static string System => RuntimeInformation.OSDescription;
    public static string Model => RuntimeInformation.OSArchitecture.ToString();
    public static string Processor => $"{Environment.ProcessorCount} × {RuntimeInformation.ProcessArchitecture}";

    /// <summary>The graphics device's name, once there is a window that draws through one.</summary>
    public static string Graphics { get; set; } = null!;

    public static string GraphicsVersion { get; set; } = null!;

    public static int MemoryInMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Whether the computer has a network. Once set, it stays as told.</summary>
    public static bool IsOnline
    {
        get => isOnline ?? global::System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable();
        set => isOnline = value;
    }

    /// <summary>Ends the game after this frame, as closing its window does; set by the window.</summary>
    public static Action Quit { get; set; } = null!;

    /// <summary>Puts a text where other programs can paste it; set by the window. True if it is there.</summary>
    public static Func<string, bool> Copy { get; set; } = null!;
}
