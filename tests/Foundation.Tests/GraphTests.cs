namespace Pexil.Foundation.Tests;

public class GraphTests
{
    private sealed class Place : GraphVertex<string>
    {
        public Place() : this("") { }
        public Place(string name) : base(name) { }
    }

    private sealed class Road(Place from, Place to) : GraphEdge<Place>(from, to, isDirected: true);

    private sealed class Map : Graph<Place, GraphEdge<Place, int>>
    {
        public Place this[string name]
        {
            get
            {
                if (Vertices.FirstOrDefault(p => p.Data == name) is { } there) return there;
                var place = new Place(name);
                AddVertex(place);
                return place;
            }
        }

        /// <summary>"A-B" leads both ways, "A>B" one way; a number behind them is what the edge carries.</summary>
        public Map(string edges = "")
        {
            foreach (var e in edges.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                AddEdge(new(this[e[..1]], this[e[2..3]], e[1] == '>', e.Length > 3 ? int.Parse(e[3..]) : 0));
        }

        public string Text => string.Join(' ', Edges.Select(Write));

        public static string Write(GraphEdge<Place, int> e) => $"{e.Vertex1.Data}{(e.IsDirected ? '>' : '-')}{e.Vertex2.Data}{(e.Data == 0 ? "" : e.Data)}";
    }

    [Theory]
    [InlineData("A>B B>A", 2, 2, "1 1")]
    [InlineData("A>B B>A A-B", 1, 1, "1 1")]
    [InlineData("A-B A>B", 1, 1, "1 0")]
    [InlineData("A-B B>A", 1, 1, "0 1")]
    [InlineData("A>B A>B", 1, 1, "1 0")]
    [InlineData("A>B C>A A-D", 3, 3, "2 2")]
    public void Two_places_have_one_road_each_way(string roads, int all, int atA, string ways)
    {
        var map = new Map(roads);
        var (from, to) = map.CountEdges(map["A"]);
        Assert.Equal((all, atA, ways), (map.EdgeCount, map.CountIncidentEdges(map["A"]), $"{from} {to}"));
        Assert.Equal((all, atA), (map.Edges.Count(), map.EnumerateIncidentEdges(map["A"]).Count()));
        Assert.Equal((from, to), (map.EnumerateEdgesFrom(map["A"]).Count(), map.EnumerateEdgesTo(map["A"]).Count()));
        Assert.All(map.Edges, e => Assert.True(map.ContainsEdge(e) && map.GetEdge(e.Vertex1, e.Vertex2) == e));
        Assert.All(map.Edges.ToArray(), e => Assert.False(map.AddEdge(e)));
    }

    [Fact]
    public void Roads_come_and_go()
    {
        var map = new Map("A>B1");
        var (a, b) = (map["A"], map["B"]);
        var road = map.GetEdge(a, b)!;
        Assert.Equal(road, map.AddEdge(a, b, directed: false));
        Assert.False(map.ContainsEdge(new GraphEdge<Place, int>(a, b, true)));
        Assert.False(map.AddEdge(new(a, new("C"), true)));
        Assert.True(map.AddEdge(new(a, new("C"), true), addVertices: true));
        Assert.Equal("Graph(Vertices: 3, Edges: 2)", $"{map}");

        Assert.True(map.RemoveEdge(road));
        Assert.False(map.RemoveEdge(road) || map.RemoveEdge(a, b));
        Assert.Equal((2, null), (map.CountAdjacentVertices(a), map.GetEdge(a, b)));
        Assert.Equal([a], map.EnumerateAdjacentVertices(b));

        map = new("A>B B>A A>C");
        Assert.True(map.RemoveEdge(map["A"], map["B"]));
        Assert.Equal("A>C B>A", map.Text);
        Assert.False(map.RemoveEdge(map["A"], map["B"], directed: false));
        Assert.True(map.RemoveEdge(map["B"], map["A"], directed: false));
        Assert.True(map.RemoveIncidentEdges(map["A"]));
        Assert.False(map.RemoveIncidentEdges(map["A"]));
        Assert.Equal((3, 0), (map.VertexCount, map.EdgeCount));

        map = new("A>B B>A B-C C>D");
        Assert.True(map.RemoveEdge(map["A"], map["B"], directed: false));
        Assert.Equal(2, map.EdgeCount);
        Assert.True(map.RemoveVertices([map["C"], new Place("other")]));
        Assert.Equal((3, 0, 0), (map.VertexCount, map.EdgeCount, map.CountAdjacentVertices(map["D"])));
    }

    [Theory]
    [InlineData("S>N1 T>N2", "T>N2")]
    [InlineData("S>N1 N>S3 N>T4", "T>N1 N>T4")]
    [InlineData("S-N1 T>N2", "T-N1")]
    [InlineData("S-N1 T>N2 N>T3", "T>N2 N>T3")]
    [InlineData("S>N1 N-T2", "N-T2")]
    [InlineData("S>T1 S-M2", "T-M2")]
    public void A_place_takes_over_the_roads_of_another(string before, string after)
    {
        var map = new Map(before);
        map.Merge(map["S"], map["T"]);
        Assert.Equal(after.Split(' ').Order(), map.Text.Split(' ').Order());
        Assert.Equal("Source vertex is not in the graph", Assert.Throws<ArgumentException>(() => map.Merge(new("S"), map["T"])).Message);
        Assert.Equal("Target vertex is not in the graph", Assert.Throws<ArgumentException>(() => map.Merge(map["T"], new("S"))).Message);
        map.Merge(map["T"], map["T"]);
        Assert.DoesNotContain(map.Vertices, p => p.Data == "T");
    }

    [Theory]
    [InlineData("A-B5", "A-M5 M-B5")]
    [InlineData("A>B5", "A>M5 M>B5")]
    [InlineData("A>B5 B>A6", "A>M5 M>B5 B>M6 M>A6")]
    public void A_place_comes_into_the_middle_of_a_road(string before, string after)
    {
        var map = new Map(before);
        var road = map.Edges.First();
        var middle = map.Split(road);
        Assert.Equal("A", middle.Data);
        middle.Data = "M";
        Assert.Equal(after.Split(' ').Order(), map.Text.Split(' ').Order());
        Assert.Equal("Edge is not in the graph", Assert.Throws<ArgumentException>(() => map.Split(road)).Message);
        Assert.Equal(3, map.VertexCount);
    }

    [Fact]
    public void A_sequence_ends_with_the_graph_that_it_was_made_from()
    {
        var map = new Map("A-B B-C");
        var (all, none) = (map.Edges, map.EnumerateEdgesFrom(new("none")));
        Assert.Equal((2, 2, 0), (all.Count(), all.Count(), none.Count()));
        map.SetTags(1, 2);
        map["A"].Data = "a";
        Assert.Equal(2, all.Count());
        map.AddVertex();
        foreach (var old in new[] { all, none })
            Assert.Equal("Graph was modified; enumeration operation may not execute.", Assert.Throws<InvalidOperationException>(() => old.Count()).Message);

        // What replaces a graph's content may be a part of it.
        map.Edges = map.Edges.Where(e => e.Vertex1.Data == "B");
        Assert.Equal("B-C", map.Text);
        map.Vertices = map.Vertices.Where(p => p.Data != "");
        Assert.Equal((3, 0), (map.VertexCount, map.EdgeCount));
    }

    [Fact]
    public void Edges_know_their_ends()
    {
        GraphVertex<int> one = new(1), two = new(2), three = new(3);
        GraphEdge<GraphVertex<int>> there = one.To(two), back = two.To(one), both = two.Link(one);
        Assert.True(there.IsDirected && !both.IsDirected);
        Assert.False(there.Equals(back));
        Assert.True(there.Equals(both) && both.Equals(there) && both.Equals(one.Link(two)) && there.Equals((object)one.Link(two, "x")));
        Assert.Single(new HashSet<int> { there.GetHashCode(), back.GetHashCode(), both.GetHashCode() });
        Assert.Equal((two, null, true, false), (there[one], there[three], there.IsFrom(one), there.IsTo(one)));
        Assert.True(both.IsFrom(one) && both.IsTo(one));

        var named = one.Link(two, "x");
        (named.Tag, one.Tag) = (7, -1);
        Assert.Equal("({1}:-1 -- {2}:0 | x):7", $"{named}");
        Assert.Equal("({2}:0 -- {1}:-1 | x):7", $"{-(GraphEdge<GraphVertex<int>>)named}");
        Assert.Equal("({1}:-1 -> {2}:0 | 5):0", $"{there.WithData(5)}");
        Assert.Equal("({}:0 -> {}:0):0", $"{new GraphVertex().To(new GraphVertex())}");

        Assert.Throws<ArgumentNullException>("vertex2", () => one.To<GraphVertex<int>>(null!));
        Assert.Equal("vertex1 cannot be the same as vertex2", Assert.Throws<ArgumentException>(() => one.To(one)).Message);
        var roads = new Graph<Place, Road>();
        Assert.Equal("Road does not have a constructor with (Place, Place, bool) parameters",
            Assert.Throws<InvalidOperationException>(() => roads.AddEdge(new Place("A"), new Place("B"))).Message);
    }

    [Theory]
    [InlineData("K-L L-M M-N", "L M N")]
    [InlineData("K-L L-M M-K", "L M K")]
    [InlineData("K-L L-M M-N M-O", "L M")]
    [InlineData("K>L L>M N>M", "L M")]
    [InlineData("L>K", "")]
    [InlineData("K>L L>M M>N N>L", "L M N L")]
    public void A_walk_follows_the_only_way(string roads, string passed)
    {
        var map = new Map(roads);
        Assert.Equal(passed, string.Join(' ', map.Walk(map["K"], map["L"]).Select(s => s.Vertex.Data)));
        var whole = map.Walk(map["K"], map["L"], includeFirst: true).ToArray();
        Assert.Equal((null, map["K"]), whole[0]);
        Assert.All(whole.Skip(1), step => Assert.True(step.Edge!.IsTo(step.Vertex)));
        Assert.Empty(map.Walk(map["K"], map["K"]));
        var lost = map.Walk(new("lost"), map["K"]);
        Assert.Equal("Start vertex is not in the graph", Assert.Throws<ArgumentException>(() => lost.Any()).Message);
    }

    [Theory]
    [InlineData("K>L L>M", "K", true, false, "", "K0 L1 M2", "K>L:0 L>M:1")]
    [InlineData("K>L L>M", "K", false, true, "", "K0 L-1 M-1", "K>L:-1 L>M:-1")]
    [InlineData("K>L L>M", "M", false, true, "", "K2 L1 M0", "K>L:1 L>M:0")]
    [InlineData("K>L L>M", "L", true, true, "", "K1 L0 M1", "K>L:0 L>M:0")]
    [InlineData("K>L L>M", "K", false, false, "", "K-1 L-1 M-1", "K>L:-1 L>M:-1")]
    [InlineData("K-L L-M M-N K-N", "K", true, false, "L", "K0 L-1 M2 N1", "K-L:0 L-M:2 M-N:1 K-N:0")]
    [InlineData("K-L L-M M-N", "NK?N", true, false, "", "K0 L1 M1 N0", "K-L:0 L-M:1 M-N:0")]
    public void A_wave_tells_distances(string roads, string seeds, bool from, bool to, string refused, string places, string edges)
    {
        var map = new Map(roads);
        map.SetTags(5, 5);
        var start = seeds.Select(s => s == '?' ? new Place("?") : map[$"{s}"]).ToArray();
        map.Propagate(start, (_, place) => place.Data != refused, from, to);
        Assert.Equal(places, string.Join(' ', map.Vertices.OrderBy(p => p.Data).Select(p => $"{p.Data}{p.Tag}")));
        Assert.Equal(edges, string.Join(' ', map.Edges.Select(e => $"{Map.Write(e)}:{e.Tag}").OrderBy(t => roads.IndexOf(t[..3], StringComparison.Ordinal))));
    }

    [Fact]
    public void A_wave_stops_when_the_graph_changes()
    {
        var map = new Map("K-L L-M");
        var calls = 0;
        Assert.Throws<InvalidOperationException>(() => map.Propagate(map["K"], (edge, _) =>
        {
            calls++;
            if (edge is not null) map.AddVertex();
            return true;
        }));
        Assert.Equal(2, calls);
    }
}
