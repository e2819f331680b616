namespace Pexil.Foundation;

/// <summary>How large things are on the screen that a finger touches.</summary>
public static class PlatformUtils
{
    private const float CmPerInch = 2.54f;

    public static int ScreenResolutionX => Screen.Width;
    public static int ScreenResolutionY => Screen.Height;

    public static float PixelsPerCm => PixelsPerInch(DevicePlatform.Android, Device.Dpi, ScreenResolutionX, ScreenResolutionY) / CmPerInch;

    /// <summary>What the screen says of itself, or else what devices of its kind and size usually have.</summary>
    public static float PixelsPerInch(DevicePlatform platform, float reported, int width, int height)
    {
        if (reported > 0) return reported;
        var (smaller, larger) = (Math.Min(width, height), Math.Max(width, height));
        return platform switch
        {
            DevicePlatform.MacOS => 72,
            DevicePlatform.IOS => width switch { 640 => 326, 1024 => 132, 2048 => 264, _ => 163 },
            DevicePlatform.Android when smaller >= 720 && larger >= 960 => 320,
            DevicePlatform.Android when smaller >= 480 && larger >= 640 => 240,
            DevicePlatform.Android when smaller < 320 || larger < 470 => 120,
            DevicePlatform.Android => 160,
            _ => 96,
        };
    }
}
