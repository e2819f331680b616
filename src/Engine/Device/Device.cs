namespace Pexil.Engine;

public enum DevicePlatform { Desktop, Android, Phone, Television, StoreApp }

/// <summary>One profile answers what the game asks of the device it runs on.</summary>
public static class Device
{
    static Device() => Statics.OnReset(SetDefaults);

    /// <summary>What the game takes the device for.</summary>
    public static DevicePlatform Platform { get; set; } = DevicePlatform.Android;

    /// <summary>The game's version, as it was built.</summary>
    public static string AppVersion { get; set; } = BuiltVersion;

    /// <summary>Dots per inch of the screen; 0, if it does not say.</summary>
    public static float DotsPerInch { get; set; } = 96;

    /// <summary>A build for developers, which reports more.</summary>
    public static bool IsDevelopment { get; set; } = BuiltForDevelopment;

    private static string BuiltVersion => typeof(Device).Assembly.GetName().Version?.ToString(3) ?? "1.0.0";

    private static bool BuiltForDevelopment
    {
        get
        {
#if DEBUG
            return true;
#else
            return false;
#endif
        }
    }

    private static void SetDefaults()
    {
        Platform = DevicePlatform.Android;
        AppVersion = BuiltVersion;
        DotsPerInch = 96;
        IsDevelopment = BuiltForDevelopment;
    }
}
