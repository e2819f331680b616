using Pexil.Game;

namespace Pexil.CrossPromo.Tests;

public sealed class PromoIconCopyTests : PromoTest, IAnalyticsClient
{
    private readonly List<string> told = [];
    private readonly PromoIconOriginal original;
    private DateTime now = new(2030, 5, 1, 12, 0, 0, DateTimeKind.Utc);

    public PromoIconCopyTests()
    {
        Launcher.Prepare();
        AnalyticsServiceLocator.Register<PromoIconCopyTests>(this, null);
        Clock.SetNow(() => now);
        AddCamera(z: -100).Aspect = 1;
        var tree = Anchored(new(-400, 400, 0), new(400, -400, 0));
        Square(tree.Find("CTRL")!, "Ground").Transform.LocalScale = new(8);
        original = Icon(tree);
        StepUntil(() => original.IsReady);
    }

    void IAnalyticsClient.Initialize() { }
    void IAnalyticsClient.TrackEvent(IAnalyticsEvent analyticsEvent) { }

    void IAnalyticsClient.TrackEvent(string eventName, IDictionary<string, object?> parameters)
    {
        if (eventName == CPAnalytics.IconEvent) told.Add(string.Join(' ', new[] { "action", "tag", "position", "category" }.Select(p => $"{parameters[p]}")));
    }

    private PromoIconCopy Show(bool moves = false, Vector3 position = default)
    {
        var icon = original.RequestCopy()!;
        icon.PositionForAnalytics = 3;
        if (moves) icon.SetMovementType(PromoSettings.IconMovementType.Dynamic);
        icon.SetPosition(position, positionIsLocal: false);
        return icon;
    }

    private void Pass(double seconds)
    {
        for (var left = seconds; left > 1e-6; left -= 1 / 60.0)
        {
            now = now.AddSeconds(1 / 60.0);
            Frames();
        }
    }

    [Fact]
    public void An_icon_is_counted_once_when_it_has_been_seen_for_a_second()
    {
        var icon = Show();
        icon.CategoryForAnalytics = "map";
        Pass(0.9);
        Assert.Empty(told);
        Pass(5);
        Assert.Equal(["visible farm 3 map"], told);
        Assert.True(icon.animationController!.IsPlaying);
    }

    [Fact]
    public void Icons_from_packs_move_again_and_again()
    {
        var pictures = SisterApps.Tags.Select(tag =>
        {
            // The revision stands in the pack's name.
            var icon = Icon(Pack.Read(tag, SisterApps.Icon(tag)).Result.Find<SceneObject>(tag)!.Copy(), tag, StringUtils.GetBundleRevisionFromBundleName(SisterApps.NameOf(tag, "ico")));
            StepUntil(() => icon.IsReady);
            return icon.RequestCopy()!.Owner.FindChild("picture")!.Transform;
        }).ToArray();
        Pass(1);
        var starts = new int[pictures.Length];
        var rested = new bool[pictures.Length];
        for (var frame = 0; frame < 600; frame++)
        {
            Pass(1 / 60.0);
            for (var i = 0; i < pictures.Length; i++)
            {
                var rests = pictures[i].LocalPosition == Vector3.Zero && pictures[i].LocalRotation == Quaternion.Identity;
                if (rested[i] && !rests) starts[i]++;
                rested[i] = rests;
            }
        }

        Assert.All(starts, s => Assert.InRange(s, 2, 20));
    }

    [Theory]
    [InlineData(false, 3, 0.5, 1)]
    [InlineData(false, 3, 2, 2)]
    [InlineData(false, 0.5, 0.2, 1)]
    [InlineData(true, 3, 0.5, 1)]
    [InlineData(true, 3, 2, 2)]
    [InlineData(true, 0.5, 0.2, 1)]
    public void An_icon_that_comes_back_at_once_is_not_counted_again(bool isNew, double seen, double away, int count)
    {
        var icon = Show();
        Pass(seen);
        if (isNew) icon.DestroyThisCopy();
        else icon.Owner.IsOn = false;
        Pass(away);
        if (isNew) Show();
        else icon.Owner.IsOn = true;
        Pass(0.9);
        Assert.Equal(seen < 1 ? 0 : 1, told.Count);
        Pass(2);
        Assert.Equal(count, told.Count);
    }

    [Theory]
    [InlineData(0, true, true)]
    [InlineData(760, true, true)] // Half of it is in sight.
    [InlineData(800, false, true)]
    [InlineData(1050, false, false)]
    [InlineData(0, false, true, 480)]
    [InlineData(0, true, true, 240, 240)]
    [InlineData(0, true, true, 480, 0, 700)] // It stands behind.
    public void An_icon_that_moves_counts_as_seen_only_where_enough_of_it_shows(float x, bool isSeen, bool moves, float covered = 0, float alsoCovered = 0, float z = -50)
    {
        var icon = Show(moves: true, new(5000, 0, 0));
        Pass(0.1);
        icon.SetPosition(new(x, 0, 0), positionIsLocal: false);
        icon.AddStaticOverlappingArea(new(new(-400 + covered / 2, 0, z), new(covered, 2000, 1)), null);
        icon.AddStaticOverlappingArea(new(new(400 - alsoCovered / 2, 0, z), new(alsoCovered, 2000, 1)), null);
        Pass(2);
        Assert.Equal((isSeen ? 1 : 0, moves), (told.Count, icon.animationController!.IsPlaying));
    }

    [Fact]
    public void An_icon_that_flickers_is_not_seen_and_one_that_leaves_stands_still()
    {
        var icon = Show(moves: true);
        for (var i = 0; i < 10; i++)
        {
            icon.SetPosition(new(i % 2 * 5000, 0, 0), positionIsLocal: false);
            Pass(0.5);
        }

        Assert.Empty(told);
        Assert.False(icon.animationController!.IsPlaying);
        icon.SetPosition(default, positionIsLocal: false);
        Pass(2);
        Assert.Single(told);
        Assert.True(icon.animationController.IsPlaying);
    }

    [Fact]
    public void Whoever_looks_for_a_reason_sees_the_outlines()
    {
        CPIconRemoteSettings.enableTestDrawBounds = true;
        var icon = Show(moves: true);
        icon.AddDynamicOverlappingObject(Square(Store, "Cloud"), includeChildren: true, null);
        icon.AddDynamicOverlappingBounds(new(new(300, 300, -50), new(200, 200, 1)), new("Bird"), null);
        Pass(2);
        Assert.Equal((new(0, 255, 0), new SkiaSharp.SKColor(255, 0, 255)), (ColourAt(new(-400, 0, 0)), ColourAt(new(200, 300, 0))));
    }

    [Fact]
    public void An_icon_fits_where_it_is_put()
    {
        var icon = Show();
        icon.SetSize(new(400, 200, 10));
        Assert.Equal(new(0.25f, 0.25f, 1), icon.Transform.LocalScale);
        var holder = new SceneObject("Holder") { Transform = { LocalPosition = new(5), LocalScale = new(0.5f) } };
        icon.SetParent(holder.Transform, resetToParent: true);
        Assert.Equal((new(5), new(0.5f)), (icon.Transform.Position, icon.Transform.WorldScale));
    }
}
