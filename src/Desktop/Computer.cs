using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Tells the game what only the window system knows of the computer.</summary>
internal static unsafe class Computer
{
    // The dots per inch that Android counts for a display of scale 1.
    private const float UsualDpi = 160;

    private static int sleepTimeout = int.MinValue;

    /// <summary>
    /// Without one OpenGL would be drawn in software: that takes a hundred megabytes and longer to start, and is no faster than Skia on the
    /// processor.
    /// </summary>
    public static bool HasGraphicsCard => !OperatingSystem.IsLinux() || File.Exists("/dev/nvidiactl")
        || (Directory.Exists("/dev/dri") && Directory.EnumerateFiles("/dev/dri", "renderD*").Any());

    /// <summary>
    /// The name of a library that the game needs and this Linux lacks, and its package in Debian. Called before anything that asks for a culture:
    /// without ICU the runtime would end the program with a message of its own.
    /// </summary>
    public static string? MissingLibrary()
    {
        if (!OperatingSystem.IsLinux()) return null;
        if (!HasIcu()) return "ICU (libicu)";
        return NativeLibrary.TryLoad("libfontconfig.so.1", out _) ? null : "Fontconfig (libfontconfig1)";

        // Its file's name ends with its version, and the runtime takes any of these. To try them takes much longer than to look into the linker's list.
        static bool HasIcu()
        {
            const string list = "/etc/ld.so.cache";
            return (File.Exists(list) && File.ReadAllBytes(list).AsSpan().IndexOf("libicuuc.so."u8) >= 0)
                || Enumerable.Range(50, 50).Any(static version => NativeLibrary.TryLoad($"libicuuc.so.{version}", out _));
        }
    }

    /// <summary>Sets what the game's first decisions rest on. Called before the game is built.</summary>
    public static void Describe(Options options)
    {
        if (options.DataFolder is not null) Device.DataFolder = options.DataFolder;
        if (options.AssetFolder is not null) Assets.Root = options.AssetFolder;
        Device.IsTelevision = options.Television;
        if (Locales() is { Count: > 0 } locales) Device.Locales = locales;
    }

    public static void DescribeScreen(SDL_Window* window) => Device.Dpi = UsualDpi * Math.Max(SDL_GetWindowDisplayScale(window), 0.5f);

    /// <summary>Lets the screen sleep, or not, as the game wishes.</summary>
    public static void KeepAwake()
    {
        if (sleepTimeout == Device.SleepTimeout) return;
        sleepTimeout = Device.SleepTimeout;
        if (sleepTimeout == -1) SDL_DisableScreenSaver();
        else SDL_EnableScreenSaver();
    }

    private static List<string> Locales()
    {
        var tags = new List<string>();
        var count = 0;
        var locales = SDL_GetPreferredLocales(&count);
        for (var i = 0; i < count; i++)
        {
            var language = Marshal.PtrToStringUTF8((nint)locales[i]->language);
            if (string.IsNullOrEmpty(language)) continue;
            var country = Marshal.PtrToStringUTF8((nint)locales[i]->country);
            tags.Add(string.IsNullOrEmpty(country) ? language : $"{language}-{country}");
        }

        SDL_free(locales);
        return tags;
    }
}
