using System.Runtime.CompilerServices;

namespace Pexil.Foundation;

/// <summary>A point of a <see cref="Graph{TVertex, TEdge}"/>. Two are equal only if they are the same object.</summary>
public class GraphVertex
{
    /// <summary>A mark for walks over the graph, and for whoever calls.</summary>
    public int Tag;

    public virtual void CopyData(GraphVertex other) { }

    // Edges from here, which belong to no graph yet ------------------------------------------------------------------

    public GraphEdge<TVertex> To<TVertex>(TVertex other) where TVertex : GraphVertex => new((TVertex)this, other, isDirected: true);
    public GraphEdge<TVertex> Link<TVertex>(TVertex other) where TVertex : GraphVertex => new((TVertex)this, other, isDirected: false);

    public GraphEdge<TVertex, TData> To<TVertex, TData>(TVertex other, TData data) where TVertex : GraphVertex =>
        new((TVertex)this, other, isDirected: true, data);

    public GraphEdge<TVertex, TData> Link<TVertex, TData>(TVertex other, TData data) where TVertex : GraphVertex =>
        new((TVertex)this, other, isDirected: false, data);

    public sealed override bool Equals(object? obj) => this == obj;
    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => FormattableString.Invariant($"{{}}:{Tag}");
}

/// <summary>A point that carries something.</summary>
public class GraphVertex<TData> : GraphVertex
{
    public TData Data;

    public GraphVertex() : this(default!) { }
    public GraphVertex(TData data) => Data = data;

    public GraphVertex<TData> SetData(TData data)
    {
        Data = data;
        return this;
    }

    public override void CopyData(GraphVertex other)
    {
        if (other is GraphVertex<TData> sameKind) Data = sameKind.Data;
    }

    public override string ToString() => FormattableString.Invariant($"{{{Data}}}:{Tag}");
}
