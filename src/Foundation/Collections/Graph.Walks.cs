namespace Pexil.Foundation;

public partial class Graph<TVertex, TEdge>
{
    /// <summary>Marks all vertices and edges.</summary>
    public void SetTags(int vertexTag, int edgeTag)
    {
        SetVertexTags(vertexTag);
        SetEdgeTags(edgeTag);
    }

    public void SetVertexTags(int vertexTag)
    {
        foreach (var vertex in vertices.Keys) vertex.Tag = vertexTag;
    }

    public void SetEdgeTags(int edgeTag)
    {
        foreach (var edge in Edges) edge.Tag = edgeTag;
    }

    /// <summary>
    /// Follows a chain from a vertex through one of its neighbours, as long as there is exactly one way on. The last
    /// vertex is a dead end, a branching, or one that the walk had passed.
    /// </summary>
    /// <param name="includeFirst">Whether the start comes too, with no edge.</param>
    public IEnumerable<(TEdge? Edge, TVertex Vertex)> Walk(TVertex startVertex, TVertex nextVertex, bool includeFirst = false)
    {
        return Unchanged(Steps());

        IEnumerable<(TEdge?, TVertex)> Steps()
        {
            if (!ContainsVertex(startVertex)) throw new ArgumentException("Start vertex is not in the graph");
            if (!ContainsVertex(nextVertex)) throw new ArgumentException("Next vertex is not in the graph");
            if (includeFirst) yield return (null, startVertex);
            HashSet<TVertex> visited = [startVertex];
            var (previous, next, edge) = (startVertex, nextVertex, GetEdge(startVertex, nextVertex));
            while (edge is not null)
            {
                yield return (edge, next);
                if (!visited.Add(next)) yield break;
                edge = OnlyNextEdge(next, previous);
                (previous, next) = (next, edge?.GetOpposite(next) ?? next);
            }
        }
    }

    private TEdge? OnlyNextEdge(TVertex vertex, TVertex previous)
    {
        TEdge? onlyEdge = null;
        foreach (var (neighbour, link) in vertices[vertex])
        {
            if (neighbour == previous || link.From is null) continue;
            if (onlyEdge is not null) return null;
            onlyEdge = link.From;
        }

        return onlyEdge;
    }

    /// <summary>Spreads from one vertex; see the other form.</summary>
    public void Propagate(TVertex seed, Func<TEdge?, TVertex, bool> callback, bool from = true, bool to = false) =>
        Propagate([seed], callback, from, to);

    /// <summary>
    /// Spreads from the seeds in waves. Each seed, with no edge, and each crossed edge with the vertex behind it is
    /// shown to the caller, who says whether to go on from there. Tags then tell the distance in edges, −1 what was not reached.
    /// </summary>
    /// <param name="from">Whether edges are followed in their direction.</param>
    /// <param name="to">Whether they are followed against it.</param>
    public void Propagate(IEnumerable<TVertex> seeds, Func<TEdge?, TVertex, bool> callback, bool from = true, bool to = false)
    {
        SetTags(-1, -1);
        if (!from && !to) return;
        var startVersion = version;
        HashSet<TVertex> wave = [], next = [];
        foreach (var seed in seeds.Where(ContainsVertex).Distinct()) Reach(null, seed, 0);
        while (next.Count > 0)
        {
            (wave, next) = (next, wave);
            next.Clear();
            foreach (var vertex in wave)
            {
                foreach (var link in vertices[vertex].Values)
                {
                    if (from) Cross(link.From, vertex);
                    if (to) Cross(link.To, vertex);
                }
            }
        }

        void Cross(TEdge? edge, TVertex vertex)
        {
            if (edge is null || edge.Tag >= 0) return;
            edge.Tag = vertex.Tag;
            Reach(edge, edge.GetOpposite(vertex)!, vertex.Tag + 1);
        }

        void Reach(TEdge? edge, TVertex vertex, int distance)
        {
            var before = vertex.Tag;
            if (before < 0) vertex.Tag = distance;
            if (callback(edge, vertex)) next.Add(vertex);
            else vertex.Tag = before;
            CheckVersion(startVersion);
        }
    }
}
