namespace Pexil.CrossPromo;

/// <summary>Delays, icons and debug drawings of cross-promotion, for one platform and store. Without a settings file the defaults hold.</summary>
public sealed class PromoSettings : DataAsset
{
    public const string subPath = "Settings/";
    public const string assetName = "PromoSettings";

    public enum IconMovementType { Static = 0, Dynamic = 1 }

    /// <summary>Who starts the icons' background animation.</summary>
    public enum IconAnimationControlType { Auto = 0, ManualBckg = 1 }

    /// <summary>Seconds without loading after a change of language.</summary>
    public int loadNewLangDelay = 60;

    /// <summary>Seconds until an unused icon goes.</summary>
    public int unloadUnusedPromoDelay = 120;

    public IconMovementType iconMovementType;
    public IconAnimationControlType iconAnimationControlType;
    public bool sendAnalyticsInEditor;

    /// <summary>Without it no option below counts.</summary>
    public bool logMessages;

    public PromoUsageLog promoUsageLog = new();

    public PromoSettings() => Connect();

    public static string assetFullName => PrjSettings.GetAssetNameToActivePlatform(assetName);

    public static PromoSettings GetPromoSettings() => SettingsAssetCreator.CreateFromResources<PromoSettings>(subPath, assetFullName);

    protected override void Loaded() => Connect();

    private void Connect() => promoUsageLog.analytics.promoSettings = promoUsageLog.animation.promoSettings = this;

    public sealed class PromoUsageLog
    {
        public PromoUsageAnalyticsLog analytics = new(), animation = new();
    }

    public sealed class PromoUsageAnalyticsLog
    {
        [Stored] private bool _enabled;
        [Stored] private bool _drawIconBoundingBox;

        public Color iconIsVisibleColor = new(0, 1, 0, 1);
        public Color iconIsChangingStateColor = new(0.5f, 0.5f, 0.5f, 1);
        public Color iconIsHiddenColor = new(1, 0, 0, 1);
        public Color cameraColor = new(0, 1, 1, 1);
        public Color iconOverlappingObjectsColor = new(1, 0, 1, 1);

        internal PromoSettings? promoSettings { get; set; }

        public bool enabled => promoSettings is { logMessages: true } && _enabled;
        public bool drawIconBoundingBox => enabled && _drawIconBoundingBox;

        // The flags by themselves, for those who set them.
        public bool enabledInInspector { get => _enabled; set => _enabled = value; }
        public bool drawIconBoundingBoxInInspector { get => _drawIconBoundingBox; set => _drawIconBoundingBox = value; }
    }
}
