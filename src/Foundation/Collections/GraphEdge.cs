namespace Pexil.Foundation;

/// <summary>A line between two different vertices: from the first to the second if it is directed, else both ways.</summary>
public class GraphEdge<TVertex> : IEquatable<GraphEdge<TVertex>> where TVertex : GraphVertex
{
    /// <summary>A mark for walks over the graph, and for whoever calls.</summary>
    public int Tag;

    // The top bit tells the direction, the others are the same for both.
    private readonly int hashCode;

    public GraphEdge(TVertex vertex1, TVertex vertex2, bool isDirected)
    {
        Vertex1 = vertex1 ?? throw new ArgumentNullException(nameof(vertex1));
        Vertex2 = vertex2 ?? throw new ArgumentNullException(nameof(vertex2));
        if (vertex1 == vertex2) throw new ArgumentException("vertex1 cannot be the same as vertex2");
        hashCode = CalculateHashCode(vertex1, vertex2) & int.MaxValue | (isDirected ? int.MinValue : 0);
    }

    public TVertex Vertex1 { get; }
    public TVertex Vertex2 { get; }

    public bool IsDirected => hashCode < 0;

    /// <summary>The other end; null for a vertex that is no end.</summary>
    public TVertex? this[TVertex vertex] => GetOpposite(vertex);

    public TVertex? GetOpposite(TVertex vertex) => vertex == Vertex1 ? Vertex2 : vertex == Vertex2 ? Vertex1 : null;

    public bool IsFrom(TVertex vertex) => vertex == Vertex1 || !IsDirected && vertex == Vertex2;
    public bool IsTo(TVertex vertex) => vertex == Vertex2 || !IsDirected && vertex == Vertex1;

    public virtual void CopyData(GraphEdge<TVertex> other) { }

    public GraphEdge<TVertex, TData> WithData<TData>(TData data) => new(Vertex1, Vertex2, IsDirected, data) { Tag = Tag };

    public static GraphEdge<TVertex> operator -(GraphEdge<TVertex> edge) => edge.Turned();

    protected virtual GraphEdge<TVertex> Turned() => new(Vertex2, Vertex1, IsDirected) { Tag = Tag };

    /// <summary>A hash that is equal for both orders of the vertices.</summary>
    public static int CalculateHashCode(TVertex vertex1, TVertex vertex2)
    {
        int a = vertex1.GetHashCode(), b = vertex2.GetHashCode();
        return a < b ? b ^ a * 33 : a ^ b * 33;
    }

    public override int GetHashCode() => hashCode & int.MaxValue;

    /// <summary>Equal are edges with the same ends in the same order; or in the other, if one of the two goes both ways.</summary>
    public virtual bool Equals(GraphEdge<TVertex>? other) => other is not null
        && (other.Vertex1 == Vertex1 && other.Vertex2 == Vertex2
            || !(IsDirected && other.IsDirected) && other.Vertex1 == Vertex2 && other.Vertex2 == Vertex1);

    public sealed override bool Equals(object? obj) => Equals(obj as GraphEdge<TVertex>);

    public override string ToString() => FormattableString.Invariant($"({Vertex1} {Arrow} {Vertex2}):{Tag}");

    protected string Arrow => IsDirected ? "->" : "--";
}

/// <summary>A line that carries something.</summary>
public class GraphEdge<TVertex, TData> : GraphEdge<TVertex> where TVertex : GraphVertex
{
    public TData Data;

    public GraphEdge(TVertex vertex1, TVertex vertex2, bool isDirected) : this(vertex1, vertex2, isDirected, default!) { }
    public GraphEdge(TVertex vertex1, TVertex vertex2, bool isDirected, TData data) : base(vertex1, vertex2, isDirected) => Data = data;

    public GraphEdge<TVertex, TData> SetData(TData data)
    {
        Data = data;
        return this;
    }

    public override void CopyData(GraphEdge<TVertex> other)
    {
        if (other is GraphEdge<TVertex, TData> sameKind) Data = sameKind.Data;
    }

    public static GraphEdge<TVertex, TData> operator -(GraphEdge<TVertex, TData> edge) => edge.Turned();

    protected override GraphEdge<TVertex, TData> Turned() => new(Vertex2, Vertex1, IsDirected, Data) { Tag = Tag };

    public override string ToString() => FormattableString.Invariant($"({Vertex1} {Arrow} {Vertex2} | {Data}):{Tag}");
}
