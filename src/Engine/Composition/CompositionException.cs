namespace Pexil.Engine;

/// <summary>The game cannot be put together: says what is wrong, and who needed whom on the way there.</summary>
public sealed class CompositionException(string problem) : Exception(problem)
{
    private readonly List<string> way = [];

    public override string Message => way.Count < 2 ? base.Message : $"{base.Message} ({string.Join(" → ", way)})";

    /// <summary>Notes a type that was being made. For exception filters: always false, so that the exception goes on.</summary>
    internal bool PassesBy(Type type)
    {
        if (way.Count == 0 || way[0] != type.Name) way.Insert(0, type.Name);
        return false;
    }
}
