namespace Pexil.Config;

/// <summary>The ids that a system has for advertisers and for the maker, where it has them.</summary>
public interface INativeSelector
{
    string IDFAString { get; }
    string IDFVString { get; }

    /// <summary>Null until the user has been asked.</summary>
    bool? IdfaSelectionAllowed { get; }

    void Initialize();
}

/// <summary>One name for this device in all of the maker's apps: the first app makes it up, the others find it.</summary>
public sealed class VemoAnalyticsId(ISharedPrefs sharedPrefs) : IAnalyticsId
{
    public const string UserIdSaveString = "zkv_sa_userId";

    private string? id;

    public VemoAnalyticsId() : this(SharedPrefsInject.CRUTCH_SingletonInstance) { }

    // The id is known from the beginning, so this is never raised.
    event Action<string?>? IAnalyticsId.OnInitialized { add { } remove { } }

    public bool Initialized => true;

    public string AnalyticsId => id ??= sharedPrefs.GetBy(UserIdSaveString) is { Length: > 0 } shared ? shared : ShareOwnId();

    /// <summary>Gives all apps the id that an older version kept for this app alone, or a new one.</summary>
    private string ShareOwnId()
    {
        var ownId = LocalPrefs.GetBy(UserIdSaveString).Or(Guid.NewGuid().ToString());
        sharedPrefs.Set(UserIdSaveString, ownId);
        return ownId;
    }
}
