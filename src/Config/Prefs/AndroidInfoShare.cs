using System.Globalization;

namespace Pexil.Config;

/// <summary>What carries texts between the maker's apps on one device. Infos are texts by category; each app writes its own.</summary>
public interface IInfoSharePlugin
{
    string GetApplicationId();

    /// <summary>The apps that can be sent something.</summary>
    IReadOnlyList<string>? FindRecipients();

    void Broadcast(IReadOnlyList<string> recipients, string kind, IReadOnlyList<string>? messages);
    IReadOnlyList<string>? GetMessages();
    void RemoveMessages(int index, int count);
    IReadOnlyList<string>? GetCachedInfoNames(bool all);

    /// <summary>Without an app's name, this app's own.</summary>
    string? GetInfo(string? packageName, string category);

    void SetInfo(string category, string? data);
    IReadOnlyList<string>? GetInfoCategories(string packageName);
    void RemoveCachedInfos(IReadOnlyList<string> packageNames);
}

/// <summary>The bridge to the plug-in. Without one it answers with nothing, and says so once.</summary>
public static class AndroidInfoShare
{
    private const string TimeFormat = "yyyy-MM-dd HH:mm:ss";

    private static Lazy<IInfoSharePlugin?> plugin = null!;

    static AndroidInfoShare() => Statics.Begin(() => (plugin, CreatePlugin) = (new(Connect), () => new FileInfoShare(Device.AppId)));

    /// <summary>Called once in a run, when somebody first needs it.</summary>
    public static Func<IInfoSharePlugin?> CreatePlugin { get; set; } = null!;

    public static string ApplicationId => plugin.Value?.GetApplicationId() ?? "";

    public static IReadOnlyList<string>? FindRecipients() => plugin.Value?.FindRecipients();

    public static void SendMessages(string message, IReadOnlyList<string> recipients) => SendMessages([message], recipients);

    public static void SendMessages(IReadOnlyList<string> messages, IReadOnlyList<string> recipients) => plugin.Value?.Broadcast(recipients, "MESSAGE", messages);

    public static IReadOnlyList<(DateTime Time, string Field, string Text)>? GetMessages() =>
        plugin.Value?.GetMessages() is { } texts ? [.. texts.Select(ParseMessage)] : null;

    public static void RemoveMessages(int index = 0, int count = int.MaxValue) => plugin.Value?.RemoveMessages(index, count);

    /// <summary>
    /// Keeps the newest messages, up to <paramref name="count"/> of them with <paramref name="size"/> characters in
    /// all, and the one that exceeds this.
    /// </summary>
    public static void ClipMessages(int size, int count)
    {
        var texts = plugin.Value?.GetMessages() ?? [];
        var total = 0;
        for (int i = texts.Count - 1, position = 1; i >= 0; i--, position++)
        {
            if (position <= count && (total += texts[i].Length) <= size) continue;
            RemoveMessages(0, i);
            return;
        }
    }

    /// <summary>Asks those apps for their infos of which there is no copy yet.</summary>
    public static void RequestInfo()
    {
        if (FindRecipients() is not { Count: > 0 } recipients) return;
        plugin.Value?.Broadcast([.. recipients.Except(GetCachedInfoNames(all: false) ?? [])], "INFOGET", null);
    }

    public static IReadOnlyList<string>? GetCachedInfoNames(bool all) => plugin.Value?.GetCachedInfoNames(all);
    public static string? GetInfo(string? packageName, string category) => plugin.Value?.GetInfo(packageName, category);
    public static string? GetInfo(string category) => GetInfo(null, category);
    public static void SetInfo(string category, string? data) => plugin.Value?.SetInfo(category, data);
    public static IReadOnlyList<string>? GetInfoCategories(string packageName) => plugin.Value?.GetInfoCategories(packageName);
    public static void RemoveCachedInfos(IReadOnlyList<string> packageNames) => plugin.Value?.RemoveCachedInfos(packageNames);

    /// <summary>The parts of a category's infos in all apps, each once.</summary>
    public static IReadOnlyList<string>? GetInfoElements(string category, string separator) => plugin.Value is null ? null :
        [.. (GetCachedInfoNames(all: true) ?? []).Prepend(null).SelectMany(package => Elements(GetInfo(package, category), separator)).Distinct()];

    public static void AddInfoElement(string category, string element, string separator)
    {
        string[] existing = [.. Elements(GetInfo(category), separator).Distinct()], merged = [.. existing.Union(Elements(element, separator))];
        if (merged.Length > existing.Length) SetInfo(category, string.Join(separator, merged));
    }

    private static string[] Elements(string? info, string separator) => (info ?? "").Split(separator, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>A time, a tab, a field, a tab, the rest; what is missing stays empty.</summary>
    private static (DateTime, string, string) ParseMessage(string text) => text.Split('\t', 3) switch
    {
        [var time, var field, var rest] => (ParseTime(time), field, rest),
        [var time, var rest] => (ParseTime(time), "", rest),
        _ => (default, "", text),
    };

    private static DateTime ParseTime(string text) =>
        DateTime.TryParseExact(text, TimeFormat, CultureInfo.InvariantCulture, DateTimeStyles.AllowWhiteSpaces, out var time) ? time : default;

    private static IInfoSharePlugin? Connect()
    {
        var problem = "";
        try
        {
            if (CreatePlugin() is { } created) return created;
        }
        catch (Exception e)
        {
            problem = "\n" + e.Message;
        }

        Report.Plain("AndroidInfoShare: Can't get android class or activity." + problem);
        return null;
    }
}
