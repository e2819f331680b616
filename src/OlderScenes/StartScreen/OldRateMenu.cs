namespace Pexil.OlderScenes;

/// <summary>Keeps the older rate menu before everything else.</summary>
public sealed class RateAppUpdatePos : Component
{
    private const float Depth = -7100;

    public Vector3 neededPos;

    protected override void FirstFrame() => neededPos = Transform.Position with { Z = Depth };

    protected override void Frame() => Transform.Position = neededPos;
}

/// <summary>Tells when the older rate menu comes, is tapped and goes, and why it came.</summary>
public sealed class RateThisApp_Anal : Component
{
    public string RateMenuType = "";

    public void OnMouseUpAsButtonMT() => Send("Touch");

    protected override void FirstFrame()
    {
        RateMenuType = Prefs.Get("DangerMode", 0) == 1 ? "Danger" : Prefs.Get("ZeroRateAppMenu", 0) == 1 ? "Zero" : "First";
        Send("Create");
    }

    protected override void Destroyed() => Send("Close");

    private void Send(string action) =>
        AnalyticsService.TrackEvent("RateThisApp", new Dictionary<string, object?> { ["MenuType"] = RateMenuType, ["Action"] = action });
}
