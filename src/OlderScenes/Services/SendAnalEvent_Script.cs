namespace Pexil.OlderScenes;

/// <summary>Sends an event when its object is tapped.</summary>
public sealed class SendAnalEvent_Script : Component
{
    public string eventName = "";

    public void OnMouseUpAsButtonMT() => SendNamed(eventName);

    /// <summary>What follows the first "_" of a name is the game that the event speaks of.</summary>
    public static void SendNamed(string name)
    {
        var parts = name.Split('_', 2);
        var parameters = new Dictionary<string, object?>();
        if (parts.Length > 1) parameters["gameName"] = parts[1];
        AnalyticsService.TrackEvent(parts[0], parameters);
    }
}
