using System.Reflection;

namespace Pexil.Foundation;

/// <summary>
/// Vertices joined by edges: between two of them at most one edge each way, or a single one for both ways.
/// Sequences over the graph are lazy, and fail once a vertex or an edge has come or gone since they were made.
/// </summary>
public partial class Graph<TVertex, TEdge> where TVertex : GraphVertex where TEdge : GraphEdge<TVertex>
{
    private static readonly ConstructorInfo? EdgeMaker = typeof(TEdge).GetConstructor([typeof(TVertex), typeof(TVertex), typeof(bool)]);

    // For each vertex its neighbours, each with what leads there and back. An entry without edges still makes a neighbour.
    private readonly Dictionary<TVertex, Dictionary<TVertex, Link>> vertices = [];
    private int version;

    public int VertexCount => vertices.Count;
    public int EdgeCount { get; private set; }

    /// <summary>A live view; what is set takes the place of all vertices and edges.</summary>
    public IEnumerable<TVertex> Vertices
    {
        get => vertices.Keys;
        set
        {
            // The new ones may come from this very graph.
            TVertex[] newVertices = [.. value];
            ClearVertices();
            AddVertices(newVertices);
        }
    }

    /// <summary>Each edge once. What is set takes the place of all edges, as far as its vertices are here.</summary>
    public IEnumerable<TEdge> Edges
    {
        get => Unchanged(vertices.SelectMany(v => v.Value.Values.Select(l => l.From).OfType<TEdge>().Where(e => e.IsDirected || e.Vertex1 == v.Key)));
        set
        {
            TEdge[] newEdges = [.. value];
            ClearEdges();
            AddEdges(newEdges);
        }
    }

    public override string ToString() => FormattableString.Invariant($"Graph(Vertices: {VertexCount}, Edges: {EdgeCount})");

    public void ClearVertices()
    {
        if (VertexCount == 0) return;
        vertices.Clear();
        EdgeCount = 0;
        version++;
    }

    public void ClearEdges()
    {
        if (EdgeCount == 0) return;
        foreach (var links in vertices.Values) links.Clear();
        EdgeCount = 0;
        version++;
    }

    // Vertices --------------------------------------------------------------------------------------------------------

    public bool ContainsVertex(TVertex? vertex) => vertex is not null && vertices.ContainsKey(vertex);

    public bool AddVertex(TVertex vertex)
    {
        if (!vertices.TryAdd(vertex, [])) return false;
        version++;
        return true;
    }

    public TVertex AddVertex()
    {
        var vertex = Activator.CreateInstance<TVertex>();
        AddVertex(vertex);
        return vertex;
    }

    public bool AddVertices(IEnumerable<TVertex> all) => ApplyToAll(all, AddVertex);

    public bool RemoveVertex(TVertex vertex)
    {
        if (!vertices.TryGetValue(vertex, out var links)) return false;
        Detach(vertex, links);
        vertices.Remove(vertex);
        return true;
    }

    public bool RemoveVertices(IEnumerable<TVertex> all) => ApplyToAll(all, RemoveVertex);

    public bool RemoveIncidentEdges(TVertex vertex)
    {
        if (LinksOf(vertex) is not { Count: > 0 } links) return false;
        Detach(vertex, links);
        links.Clear();
        return true;
    }

    public int CountAdjacentVertices(TVertex vertex) => LinksOf(vertex).Count;
    public int CountIncidentEdges(TVertex vertex) => LinksOf(vertex).Values.Sum(l => l.Count);

    /// <summary>How many lead away and how many lead here; one for both ways does both.</summary>
    public (int From, int To) CountEdges(TVertex vertex)
    {
        var links = LinksOf(vertex).Values;
        return (links.Count(l => l.From is not null), links.Count(l => l.To is not null));
    }

    public IEnumerable<TVertex> EnumerateAdjacentVertices(TVertex vertex) => Unchanged(LinksOf(vertex).Keys);
    public IEnumerable<TEdge> EnumerateIncidentEdges(TVertex vertex) => Unchanged(LinksOf(vertex).Values.SelectMany(l => l.UniqueEdges));
    public IEnumerable<TEdge> EnumerateEdgesFrom(TVertex vertex) => Unchanged(LinksOf(vertex).Values.Select(l => l.From).OfType<TEdge>());
    public IEnumerable<TEdge> EnumerateEdgesTo(TVertex vertex) => Unchanged(LinksOf(vertex).Values.Select(l => l.To).OfType<TEdge>());

    // Edges -----------------------------------------------------------------------------------------------------------

    /// <summary>The edge that leads from one vertex to another.</summary>
    public TEdge? GetEdge(TVertex vertex1, TVertex vertex2) => LinksOf(vertex1).GetValueOrDefault(vertex2).From;

    public bool ContainsEdge(TVertex vertex1, TVertex vertex2) => GetEdge(vertex1, vertex2) is not null;

    /// <summary>Whether this very object is here: an equal one does not count.</summary>
    public bool ContainsEdge(TEdge? edge) => edge is not null && GetEdge(edge.Vertex1, edge.Vertex2) == edge;

    /// <summary>Takes the place of what led the same way, and of an edge for both ways. False if nothing changed, or if a vertex is missing.</summary>
    public bool AddEdge(TEdge edge, bool addVertices = false)
    {
        var (a, b) = (edge.Vertex1, edge.Vertex2);
        if (!addVertices && !(ContainsVertex(a) && ContainsVertex(b)) || ContainsEdge(edge)) return false;
        vertices.TryAdd(a, []);
        vertices.TryAdd(b, []);
        var oldLink = vertices[a].GetValueOrDefault(b);
        var link = new Link(edge, !edge.IsDirected ? edge : oldLink.To is { IsDirected: true } back ? back : null);
        SetLink(a, b, link);
        EdgeCount += link.Count - oldLink.Count;
        version++;
        return true;
    }

    public bool AddEdges(IEnumerable<TEdge> all) => ApplyToAll(all, edge => AddEdge(edge));

    /// <summary>The edge that leads there already, whatever its direction, or a new one.</summary>
    public TEdge AddEdge(TVertex vertex1, TVertex vertex2, bool directed = true)
    {
        if (GetEdge(vertex1, vertex2) is { } existing) return existing;
        var edge = NewEdge(vertex1, vertex2, directed);
        AddEdge(edge, addVertices: true);
        return edge;
    }

    public bool RemoveEdge(TEdge edge) => GetEdge(edge.Vertex1, edge.Vertex2) == edge && RemoveEdge(edge.Vertex1, edge.Vertex2);

    public bool RemoveEdges(IEnumerable<TEdge> all) => ApplyToAll(all, RemoveEdge);

    /// <summary>Removes what leads from one vertex to the other; undirected, also what leads back.</summary>
    public bool RemoveEdge(TVertex vertex1, TVertex vertex2, bool directed = true)
    {
        var link = LinksOf(vertex1).GetValueOrDefault(vertex2);
        if (link.From is null) return false;
        version++;
        if (directed && link.From != link.To)
        {
            SetLink(vertex1, vertex2, link with { From = null });
            EdgeCount--;
        }
        else
        {
            vertices[vertex1].Remove(vertex2);
            vertices[vertex2].Remove(vertex1);
            EdgeCount -= link.Count;
        }

        return true;
    }

    /// <summary>Moves the edges of one vertex to another, whose own ones win, and removes the first. Merged with itself, a vertex is just removed.</summary>
    public void Merge(TVertex sourceVertex, TVertex targetVertex)
    {
        if (!ContainsVertex(sourceVertex)) throw new ArgumentException("Source vertex is not in the graph");
        if (!ContainsVertex(targetVertex)) throw new ArgumentException("Target vertex is not in the graph");
        foreach (var (neighbour, (from, to)) in vertices[sourceVertex])
        {
            if (neighbour == targetVertex) continue;
            var targetLink = vertices[targetVertex].GetValueOrDefault(neighbour);
            if (from is { IsDirected: false })
            {
                if (targetLink.From is null || targetLink.To is null) AddCopy(from, targetVertex, neighbour);
                continue;
            }

            if (from is not null && targetLink.From is null) AddCopy(from, targetVertex, neighbour);
            if (to is not null && targetLink.To is null) AddCopy(to, neighbour, targetVertex);
        }

        RemoveVertex(sourceVertex);
    }

    /// <summary>Puts a new vertex in the middle of an edge, and of the one that leads back.</summary>
    public TVertex Split(TEdge edge)
    {
        var back = GetEdge(edge.Vertex2, edge.Vertex1);
        if (!RemoveEdge(edge)) throw new ArgumentException("Edge is not in the graph");
        var middle = AddVertex();
        middle.CopyData(edge.Vertex1);
        LeadThrough(edge);
        if (back is null || back == edge) return middle;
        RemoveEdge(back);
        LeadThrough(back);
        return middle;

        void LeadThrough(TEdge old)
        {
            AddCopy(old, old.Vertex1, middle);
            AddCopy(old, middle, old.Vertex2);
        }
    }

    private void AddCopy(TEdge old, TVertex vertex1, TVertex vertex2)
    {
        var edge = NewEdge(vertex1, vertex2, old.IsDirected);
        edge.CopyData(old);
        AddEdge(edge);
    }

    private static TEdge NewEdge(TVertex vertex1, TVertex vertex2, bool isDirected)
    {
        if (EdgeMaker is not null) return (TEdge)EdgeMaker.Invoke(BindingFlags.DoNotWrapExceptions, null, [vertex1, vertex2, isDirected], null);
        string edge = ReflectionUtils.GetReadableName(typeof(TEdge)), vertex = ReflectionUtils.GetReadableName(typeof(TVertex));
        throw new InvalidOperationException($"{edge} does not have a constructor with ({vertex}, {vertex}, bool) parameters");
    }

    private Dictionary<TVertex, Link> LinksOf(TVertex vertex) => vertices.GetValueOrDefault(vertex) ?? [];

    private void SetLink(TVertex a, TVertex b, Link link) => (vertices[a][b], vertices[b][a]) = (link, new(link.To, link.From));

    /// <summary>Takes a vertex out of its neighbours' links.</summary>
    private void Detach(TVertex vertex, Dictionary<TVertex, Link> links)
    {
        foreach (var (neighbour, link) in links)
        {
            vertices[neighbour].Remove(vertex);
            EdgeCount -= link.Count;
        }

        version++;
    }

    // Every element has its turn, also after the first success.
    private static bool ApplyToAll<T>(IEnumerable<T> all, Func<T, bool> change) => all.Aggregate(false, (changed, item) => change(item) || changed);

    private IEnumerable<T> Unchanged<T>(IEnumerable<T> sequence)
    {
        return Steps(version);

        IEnumerable<T> Steps(int startVersion)
        {
            CheckVersion(startVersion);
            foreach (var item in sequence)
            {
                yield return item;
                CheckVersion(startVersion);
            }
        }
    }

    private void CheckVersion(int startVersion)
    {
        if (startVersion != version) throw new InvalidOperationException("Graph was modified; enumeration operation may not execute.");
    }

    /// <summary>What leads from a vertex to a neighbour, and from there back. An edge for both ways stands in both places.</summary>
    private readonly record struct Link(TEdge? From, TEdge? To)
    {
        public int Count => (From is null ? 0 : 1) + (To is null || To == From ? 0 : 1);

        public IEnumerable<TEdge> UniqueEdges
        {
            get
            {
                if (From is not null) yield return From;
                if (To is not null && To != From) yield return To;
            }
        }
    }
}

/// <summary>A graph of plain edges.</summary>
public sealed class Graph<TVertex> : Graph<TVertex, GraphEdge<TVertex>> where TVertex : GraphVertex;
