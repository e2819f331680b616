using System.Net;

namespace Pexil.CrossPromo;

/// <summary>Short labels for where a file came from and why it did not: "OVH_gra_Vemo", "404NotFound".</summary>
public static class CrossStorageUtils
{
    public const string UnknownStorage = "Unknown";
    public const int MinAccountLength = 5;

    private const string AccountMark = "AUTH_";

    public static string GetCurrentStorageType() => Label(Client.ovhClient.Account, Client.ovhClient.PrimaryEndpoint());

    public static string GetStorageTypeFromUrl(string? url)
    {
        var start = StringUtils.LastLetterInWordIndex(url, AccountMark);
        var end = start < 0 ? -1 : url!.IndexOf('/', start);
        return start < end ? Label(url![start..end], url) : UnknownStorage;
    }

    public static string BuildOvhString(string storage, string account) => $"OVH_{storage}_{account}";

    /// <summary>An account is told by its first letters, the brand's own by a name.</summary>
    public static string ParseOvhAccount(string? text) => !IsOneWord(text) ? ""
        : text.Length <= MinAccountLength ? text
        : text == AppConfig.OVHStorageAccount ? GetStorageAccount()
        : text[..MinAccountLength];

    public static string GetStorageAccount() =>
        PrjSettings.instance.Brand is OrunAppBrand.VEMO or OrunAppBrand.VEMOTRAL or OrunAppBrand.VEMOSEL ? "Vemo" : "Kasmeri";

    public static string ParseOvhStorage(string? text) => IsOneWord(text) ? GetOvhStorage(text) : "";

    /// <summary>The region in "https://storage.gra.cloud.example/v1/AUTH_…", else the beginning of the server's name.</summary>
    public static string GetOvhStorage(string text)
    {
        const string Region = "storage.";
        var end = text.IndexOf(AccountMark, StringComparison.Ordinal);
        if (end <= 0) return "";
        text = text[..end];
        var start = StringUtils.LastLetterInWordIndex(text, "//");
        if (start < 0) return "";
        if (StringUtils.LastLetterInWordIndex(text, Region) is > 0 and var region) start = region;
        var length = text.IndexOf(".cloud.", StringComparison.Ordinal) - start;
        if (length <= 0) length = text.Length - start;
        return text.Substring(start, Math.Min(length, MinAccountLength));
    }

    public static string ParseErrorFromServerResponse(int statusCode, string? errorMessage) => $"{statusCode}{GetFailureReason(statusCode, errorMessage)}";

    public static string GetFailureReason(int statusCode, string? errorMessage) =>
        Device.IsOnline ? GetFailureByStatusCode(statusCode, errorMessage) : "NoInternet";

    public static string GetFailureByStatusCode(int statusCode, string? errorMessage) =>
        Enum.IsDefined((HttpStatusCode)statusCode) ? ((HttpStatusCode)statusCode).ToString()
        : string.IsNullOrEmpty(errorMessage) ? "Unknown"
        : errorMessage.Contains("Exception message: ", StringComparison.Ordinal) ? "Exception"
        // Spelt so in all analytics that have been collected.
        : errorMessage == "Response has empty body" ? "EmptyResponceBody"
        : "UnidentifiedError";

    private static string Label(string account, string address) =>
        ParseOvhAccount(account) is { Length: > 0 } name && ParseOvhStorage(address) is { Length: > 0 } storage ? BuildOvhString(storage, name) : UnknownStorage;

    private static bool IsOneWord([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] string? text) => !string.IsNullOrEmpty(text) && !text.Any(char.IsWhiteSpace);
}
