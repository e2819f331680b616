using System.Runtime.Serialization;

namespace Pexil.Config;

[Flags]
public enum ShowType { None = 0, Start = 1, Game = 2, Time = 4 }

/// <summary>The popups of the start-up flow.</summary>
public enum Unit { None = 0, Manual = 1, Questionnaire = 2, ReadingMode = 4, PrivacyPolicy = 5, DateOfBirth = 6, WelcomeParents = 7 }

public enum CountryType { All = 0, Subscription = 1, Donation = 2, InApp = 3, Ads = 4 }

public enum Project { Platform = 0, Zestrel = 1, Pellowin = 2, Tarnhollow = 3, Quorrelin = 4, Brenvask = 5, Othmira = 6 }

/// <summary>The start-up popup plan.</summary>
public sealed class Meeting
{
    public ShowType UsedType = ShowType.Start;
    public Dictionary<ShowType, Settings>? meetingSettings;

    public Meeting() { }

    public Meeting(ShowType usedType, Dictionary<ShowType, Settings>? meetingSettings) => (UsedType, this.meetingSettings) = (usedType, meetingSettings);

    /// <summary>The plan of exactly this type; a combination is looked up as one value.</summary>
    public Settings? GetSettings(ShowType type) => meetingSettings?.GetValueOrDefault(type);

    public sealed class Settings
    {
        public int MaxShow = 4;
        public int FirstShow;
        public int NextShow = 2;
        public Unit[] Units = [Unit.Questionnaire, Unit.Manual];

        public Settings() { }

        public Settings(int maxShow, int firstShow, int nextShow, Unit[] units) =>
            (MaxShow, FirstShow, NextShow, Units) = (maxShow, firstShow, nextShow, units);
    }
}

/// <summary>Popups by elapsed time, the latest first.</summary>
public sealed class Tray
{
    public Settings[] traySettings = [new()];

    public Tray() { }

    public Tray(Settings[] traySettings)
    {
        this.traySettings = traySettings;
        Sort();
    }

    public Unit[]? GetUnits(float time) => Array.Find(traySettings, s => s.Time < time)?.Units;

    [OnDeserialized]
    private void AfterReading(StreamingContext context) => Sort();

    private void Sort() => traySettings = [.. (traySettings ?? []).OrderByDescending(s => s.Time)];

    public sealed class Settings
    {
        public float Time = 30;
        public Unit[] Units = [Unit.Questionnaire, Unit.Manual];

        public Settings() { }

        public Settings(float time, Unit[] units) => (Time, Units) = (time, units);
    }
}

/// <summary>Two-letter country codes by the way the app earns there, each list one text.</summary>
public sealed class TypeCountries
{
    public string SubscriptionCountries = "US,JP,ES,FR,CN,BR,CA";
    public string DonationCountries = "";
    public string InAppCountries = "";
    public string AdsCountries = "";

    public TypeCountries() { }

    public TypeCountries(string subscription, string donation, string inApp, string ads) =>
        (SubscriptionCountries, DonationCountries, InAppCountries, AdsCountries) = (subscription, donation, inApp, ads);

    public CountryType TypeOfCountry(string country) =>
        SubscriptionCountries.Contains(country) ? CountryType.Subscription
        : DonationCountries.Contains(country) ? CountryType.Donation
        : InAppCountries.Contains(country) ? CountryType.InApp
        : AdsCountries.Contains(country) ? CountryType.Ads
        : CountryType.All;
}

/// <summary>Where promoted apps stand in the lists of each project.</summary>
public sealed class CrossPromo
{
    public Dictionary<Project, Dictionary<string, string>> Positions = [];

    public CrossPromo() { }

    public CrossPromo(Dictionary<Project, Dictionary<string, string>> positions) => Positions = positions;
}

/// <summary>The records that hold when nothing comes from outside; each call makes a new one.</summary>
public static class RemoteDataDefaultValues
{
    public static Meeting MeetingDefault() => new(ShowType.Start | ShowType.Game, new()
    {
        [ShowType.Start] = new(4, 0, -1, [Unit.Questionnaire, Unit.Manual]),
    });

    public static TypeCountries TypeCountriesDefault() => new();

    public static Tray TrayDefault() => new([new(150, [Unit.Manual, Unit.Questionnaire]), new(30, [])]);

    public static CrossPromo CrossPromoDefault() => new(new()
    {
        [Project.Pellowin] = new()
        {
            ["Other"] = "1,9",
            ["Cars"] = "1,9",
            ["Forest"] = "1,7",
            ["Digits"] = "1,9",
            ["NewYear"] = "1",
            ["Ocean"] = "1",
            ["Nature"] = "2,8",
            ["Zoo"] = "1,7",
            ["Letters"] = "1,7,15",
            ["Pets"] = "1,7",
            ["Halloween"] = "0,6",
            ["Farm"] = "1,9",
            ["FirstDrawing"] = "1,7",
            ["Favorite"] = "2,6",
            ["Mission"] = "1,7",
            ["Cute"] = "1,7",
            ["Animals"] = "1,7",
            ["FairyTale"] = "1,7",
        },
    });
}
