namespace Pexil.Presentation;

/// <summary>How the screen fades, and what dims it behind dialogs.</summary>
public sealed class EffectSettings : DataAsset
{
    public const string subPath = "Settings/";
    public const string assetName = "EffectSettings";

    public FadingParams fading = new();
    public BackScreenParams parentalGateBackScreen = new();
    public BackScreenParams crossPromoBannerBackScreen = new();

    public static string assetFullName => PrjSettings.GetAssetNameToActivePlatform(assetName);
    public static string assetNameSuffix => PrjSettings.GetAssetNameToActivePlatform("");

    /// <summary>The platform's settings; with their defaults, if they cannot be had.</summary>
    public static EffectSettings GetEffectSettings()
    {
        try
        {
            return SettingsAssetCreator.CreateFromResources<EffectSettings>(subPath, assetFullName);
        }
        catch (Exception e) when (e is NullReferenceException or KeyNotFoundException)
        {
            return new();
        }
    }
}

public static class GuiInjectExtension
{
    public static Bindings BindGui(this Bindings container)
    {
        container.Single(context =>
        {
            context.Get<PrjSettings>();
            var settings = EffectSettings.GetEffectSettings();
            OvScreenFaderController.Init(settings);
            return settings;
        });
        return container;
    }
}
