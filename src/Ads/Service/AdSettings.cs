namespace Pexil.Ads;

/// <summary>What remote values, the parent's word on the child's age and the number of starts say about ads.</summary>
public sealed class AdSettings(
    ZkvSomeAnalytics someAnalytics, IOptions<MainSettings> mainSettings, IOptions<AdRestrictions> restrictions, IOptions<AdOptionalSettings> optionalSettings) : ICommonAdSettings
{
    private readonly ILog log = LogFactory.CreateFor<AdSettings>(AdLog.Tag);
    private int countOfStarts;

    private MainSettings MainSettings => mainSettings.Value!;
    private AdRestrictions ADRestriction => restrictions.Value!;
    private AdOptionalSettings ADOptionalSettings => optionalSettings.Value!;

    public bool ReadyToShowAd => countOfStarts >= ADOptionalSettings.CountStart;
    public bool BannerEnable => MainSettings.Banner;
    public bool InterstitialEnable => MainSettings.Interstitial;
    public bool RewardEnable => MainSettings.Reward;
    public IEnumerable<string> TestDeviceIds => ADOptionalSettings.TestIds;
    public bool ForChild => ADRestriction.ForChild;
    public bool ForUnderAge => ADRestriction.ForUnderAge;
    public float AdLoadTimeout => ADOptionalSettings.AdLoadTimeout;
    public int DelayAfterSuccessfulLoad => ADOptionalSettings.DelayAfterSuccessfulLoad;
    public float DelayForRepeatLoad => ADOptionalSettings.DelayForRepeatLoad;

    /// <summary>By the child's age, if it is known.</summary>
    public string ContentRating
    {
        get
        {
            var age = someAnalytics.UserAge;
            if (age == 0) return ADRestriction.ContentRating;
            var label = (age switch { >= 13 => DigitalContentLabel.T, >= 8 => DigitalContentLabel.PG, _ => DigitalContentLabel.G }).ToString();
            if (label != ADRestriction.ContentRating) log.Info("User age: {0}, installed DigitalContentLabel: {1}", age, label);
            return label;
        }
    }

    public void Initialize()
    {
        countOfStarts = LocalPrefs.GetInt(AdKeys.CountOfStartGame) + 1;
        LocalPrefs.SetInt(AdKeys.CountOfStartGame, countOfStarts);
        LocalPrefs.Save();
    }
}
