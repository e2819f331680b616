namespace Pexil.Ads;

/// <summary>The kinds of ads. Stored and compared by number.</summary>
public enum AdType { None = 0, Banner = 1, Interstitial = 2, Rewarded = 4 }

public enum AdEntityState { Created = 0, Loading = 1, Loaded = 2, Destroyed = 3 }

public enum NetworkStatus { Undefine = 0, Created = 1, InProgressInitialization = 2, IsReady = 3, Broken = 4 }

public enum BannerPosition { Top = 0, Bottom = 1, TopLeft = 2, TopRight = 3, BottomLeft = 4, BottomRight = 5, Center = 6 }

public enum BannerAdSize { Banner = 0, MediumRectangle = 1, IABBanner = 2, Leaderboard = 3, SmartBanner = 4, Fixed = 5, Adaptive = 6 }

public enum AdSizeType { Standard = 0, SmartBanner = 1, Adaptive = 2 }

/// <summary>For whom an ad's content is fit; networks are told the name.</summary>
public enum DigitalContentLabel { G = 3, PG = 7, T = 12 }
