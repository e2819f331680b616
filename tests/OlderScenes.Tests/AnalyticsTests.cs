namespace Pexil.OlderScenes.Tests;

public class AnalyticsTests : GamePlay
{
    private enum Shown { Card, Page }

    private sealed class ShownQuery(Shown key, params object?[] values) : AnalyticQuery<Shown>(key, values)
    {
        protected override string CreateSegment() => "Shown";
    }

    private sealed class TextQuery() : AnalyticQuery<string>(new Dictionary<string, object?>())
    {
        protected override string CreateSegment() => "";
    }

    private sealed class Shelf : IAnalyticsSerializer
    {
        public List<IQueryMarker> Kept { get; } = [];

        public void Serialize<T>(T query) where T : IQueryMarker => Kept.Add(query);
        public List<T> Deserialize<T>() where T : IQueryMarker => [.. Kept.OfType<T>()];
    }

    public AnalyticsTests()
    {
        NoteEvents();
        Launcher.Prepare();
        Seconds(1);
    }

    [Fact]
    public void A_query_waits_for_the_network()
    {
        var shelf = new Shelf();
        var handler = new DefaultAnalyticsHandler(new DefaultAnalyticsSender(), new AnalyticsSerializerDecorator(shelf));
        var query = new ShownQuery(Shown.Page, 1, 2);
        Device.IsOnline = false;
        handler.Execute(query);
        Assert.DoesNotContain("Shown", NotedEvents);
        Assert.Equal([query], handler.Serializer.Deserialize<ShownQuery>());
        Device.IsOnline = true;
        handler.Execute(query);
        Assert.EndsWith("Shown 2", NotedEvents);
        Assert.Single(shelf.Kept);

        ShownQuery.CheckQueryType();
        Assert.Equal("Analytics query T need been Enum", Assert.Throws<InvalidQueryTypeException>(TextQuery.CheckQueryType).Message);
    }

    [Fact]
    public void The_platform_sends_no_event_without_a_parameter()
    {
        var service = new PlatformAnalytics.ToolkitAnalyticsService();
        var empty = new Dictionary<string, object?>();
        service.TrackEvent("Empty", empty);
        service.TrackEvent("Number", 3);
        service.TrackEvent("Named", "key", 0.5f);
        Assert.Equal(("value", null), (empty.Single().Key, empty.Single().Value));
        Assert.EndsWith("Empty null|Number 3|Named 0.5", NotedEvents);
        Assert.Throws<NotImplementedException>(service.Initialize);
    }

    [Fact]
    public void A_parameter_is_made_of_its_name()
    {
        NumberParameter number = "number";
        number.Value = 5;
        number.Reset();
        BoolParameter flag = "flag";
        Assert.Equal(("number", null, "flag", false), (number.Name, number.Value, flag.Name, flag.Value));
    }
}
