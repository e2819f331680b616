namespace Pexil.ParentMenus;

/// <summary>Tells that a gate was opened, and how it ended.</summary>
public static class ParentalGateAnalytics
{
    public static readonly AnalyticsKey OpenEvent = new ZkvAnalyticsKey("sk", "openParentalGate");
    public static readonly AnalyticsKey CloseEvent = new ZkvAnalyticsKey("sk", "closeParentalGate");

    public static void SendOpenEvent(string source, ParentalGateLogic logic, string design) => AnalyticsService.TrackEvent(
        OpenEvent.ToString(), new Dictionary<string, object?> { ["source"] = source, ["type"] = logic, ["menu"] = design });

    public static void SendCloseEvent(int attempts, ParentalGateCloseAction action, string? age)
    {
        var parameters = new Dictionary<string, object?> { ["attempts"] = attempts, ["action"] = action };
        if (!string.IsNullOrEmpty(age)) parameters["age"] = age;
        AnalyticsService.TrackEvent(CloseEvent.ToString(), parameters);
    }
}
