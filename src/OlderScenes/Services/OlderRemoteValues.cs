using System.Globalization;

namespace Pexil.OlderScenes;

// Remote values that older scenes and graphs read from the stored preferences.

/// <summary>What holds without remote values.</summary>
public sealed class RemoteConfigContainer
{
    /// <summary>After how many chances parents are asked for a rating: the first time, and from then on.</summary>
    public string rateAppChances = "1,1";

    /// <summary>For each language the number of letters and the places of other apps' icons.</summary>
    public string crossPromo =
        "ru_33/3/7/11/16/20/25/30,en_26/3/7/11/16/20/23,de_30/3/7/11/16/20/25,es_27/3/7/11/16/20/23,pt_26/3/7/11/16/20/23,"
        + "fr_26/3/7/11/16/20/23,it_21/3/7/11/16/20,tr_29/3/7/11/16/20/25,uk_33/3/7/11/16/20/25/30";

    public bool isRateAppEnabled = true, isCrossPromoEnabled = true, isChooseModeEnabled = true, isFlagsEnabled;
    public int isMetaVideoBuild;
}

/// <summary>Copies the remote values to where older graphs read them.</summary>
public sealed class RemoteSettingsController : Component
{
    internal const string
        RateAppPrefsKey = "RateThisApp", FirstChancePrefsKey = "FirstChanceToView", NextChancePrefsKey = "ChanceToView",
        ChooseModePrefsKey = "ChooseModeView", FlagsPrefsKey = "ui.isFlagsEnabled";

    private static readonly AnalyticsKey
        CrossPromoKey = Setting("crossPromo"), RateAppChancesKey = Setting("rateAppChances"), RateAppKey = Setting("isRateAppEnabled"),
        CrossPromoSwitchKey = Setting("isCrossPromoEnabled"), ChooseModeKey = Setting("isChooseModeEnabled"), MetaVideoBuildKey = Setting("isMetaVideoBuild"),
        InterstitialOnHomeKey = Setting("isInterstitialOnHomeButtonReward"), FlagsKey = new AppAnalyticsKey("ui", "isFlagEnabled"),
        RemoteMetaVideoBuildKey = new AppAnalyticsKey("remoteConfig", "isMetaVideoBuild");

    protected override void Wake()
    {
        if (!Device.IsOnline) Store(new());
        else if (RemoteConfig.IsInitialized) Read();
        else RemoteConfig.Initialized += Read;
    }

    protected override void Destroyed() => RemoteConfig.Initialized -= Read;

    private static AnalyticsKey Setting(string action) => new AppAnalyticsKey("set", action);

    private static void Read()
    {
        var values = new RemoteConfigContainer();
        values.crossPromo = RemoteConfig.GetString(CrossPromoKey).Or(values.crossPromo);
        values.rateAppChances = RemoteConfig.GetString(RateAppChancesKey).Or(values.rateAppChances);
        values.isRateAppEnabled = RemoteConfig.GetBool(RateAppKey);
        values.isCrossPromoEnabled = RemoteConfig.GetBool(CrossPromoSwitchKey);
        values.isChooseModeEnabled = RemoteConfig.GetBool(ChooseModeKey);
        values.isFlagsEnabled = RemoteConfig.GetBool(FlagsKey);
        values.isMetaVideoBuild = RemoteConfig.GetInteger(RemoteMetaVideoBuildKey);
        Store("isInterstitialOnHomeButtonReward", RemoteConfig.GetBool(InterstitialOnHomeKey));
        Store(values);
    }

    private static void Store(RemoteConfigContainer values)
    {
        Store(RateAppPrefsKey, values.isRateAppEnabled);
        Store("IsCrossEnabled", values.isCrossPromoEnabled);
        Store(ChooseModePrefsKey, values.isChooseModeEnabled);
        Store(FlagsPrefsKey, values.isFlagsEnabled);
        Prefs.Set(MetaVideoBuildKey.ToString(), values.isMetaVideoBuild);
        if (values.rateAppChances.Split(',') is [var first, var next]
            && int.TryParse(first, CultureInfo.InvariantCulture, out var firstChance) && int.TryParse(next, CultureInfo.InvariantCulture, out var nextChance))
        {
            Prefs.Set(FirstChancePrefsKey, firstChance);
            Prefs.Set(NextChancePrefsKey, nextChance);
        }

        foreach (var entry in values.crossPromo.Split(','))
            if (entry.Split('_', 2) is [var language, var places]) Prefs.Set("Cross_" + language, places);
    }

    private static void Store(string key, bool value) => Prefs.Set(key, value.ToInt());
}

/// <summary>Hides its object unless flags are switched on.</summary>
public sealed class RemoteFlagDisabler : Component
{
    protected override void Wake()
    {
        if (Prefs.Get(RemoteSettingsController.FlagsPrefsKey, 0) == 1) Destroy();
        else Owner.IsOn = false;
    }
}
