namespace Pexil.Config;

/// <summary>The object store from which all remote files come: one container of an account, read by HTTPS.</summary>
public sealed class StorageServiceClient(string account, string? token)
{
    public static readonly AnalyticsKey OVH_SERVER_URL_KEY = new ZkvAnalyticsKey("ss", "ovhUrl").SetStore();
    public static readonly AnalyticsKey OVH_SERVER_ACC_KEY = new ZkvAnalyticsKey("ss", "ovhAcc").SetStore();
    public static readonly AnalyticsKey ServerUseAuthentication = new ZkvAnalyticsKey("ss", "ovhUseToken").SetStore();
    public static readonly AnalyticsKey ServerTokenKey = new ZkvAnalyticsKey("ss", "ovhToken").SetStore();

    public string Account => account;

    /// <summary>Opens a container that is not for everybody.</summary>
    public string? AuthToken => token;

    /// <summary>Real seconds after which a request counts as unanswered, however much has come.</summary>
    public double TimeLimit { get; set; } = 600;

    // The token is asked for without keeping it.
    public static StorageServiceClient Create() => new(
        RemoteConfig.GetString(OVH_SERVER_ACC_KEY).Or(AppConfig.OVHStorageAccount),
        RemoteConfig.GetBool(ServerUseAuthentication) ? RemoteConfig.GetString(ServerTokenKey, cache: false).Or(AppConfig.OvhStorageToken) : null);

    /// <summary>The container's address. Its server may change while the game runs.</summary>
    public static string GetPrimaryEndpoint(string account) =>
        $"{RemoteConfig.GetString(OVH_SERVER_URL_KEY).Or(AppConfig.OVHStorageUrl)}AUTH_{Uri.EscapeDataString(account)}/{AppConfig.OVHContainer}";

    public string PrimaryEndpoint() => GetPrimaryEndpoint(Account);

    public StorageService GetBlobService() => new(this);

    public override string ToString() => PrimaryEndpoint();
}
