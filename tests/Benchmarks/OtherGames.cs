using Pexil.CrossPromo;
using Pexil.Game;
using Pexil.Testing;

namespace Pexil.Benchmarks;

/// <summary>The gallery of other games over the box map, with the sample set: the most that is drawn at once.</summary>
internal static class OtherGames
{
    public static void Run()
    {
        Steps.Begin();
        using var apps = new SisterApps();
        SisterApps.KeepLists();
        CloudPlatform.Current = new GivenRemoteValues(apps.RemoteValues);
        Launcher.Start(nameof(PexilSceneName.PexilLobby));
        while (Search.All<PromoTemplateOriginal>().Count(o => o.IsReady) < 2 * SisterApps.Tags.Length) Drawing.Step();
        CrossManager.instance!.ShowCrossPromoGallery(SisterApps.Tags[0], false);
        for (var i = 0; i < 120; i++) Drawing.Step();
        Measure.Report("the gallery of other games at rest", Measure.Middle(200, Drawing.Step), "ms a frame", 1000 / 60.0);

        var frame = 0;
        Drawing.Report("the gallery while a finger swipes", Swipe);
        Touches.CancelAll();

        void Swipe()
        {
            var (part, place) = (frame++ % 60, new System.Numerics.Vector2(1000 - frame % 60 * 14, 300));
            if (part == 0) Touches.Press(1, place);
            else if (part < 40) Touches.Move(1, place);
            else if (part == 40) Touches.Release(1);
        }
    }
}
