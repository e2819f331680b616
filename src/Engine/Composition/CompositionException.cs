namespace Pexil.Engine;

/// <summary>The game cannot be put together: says what is wrong, and who needed whom on the way there.</summary>
public sealed class CompositionException(string problem) : Exception(problem)
{
    private readonly List<string> chain = [];

    public override string Message => chain.Count < 2 ? base.Message : $"{base.Message} ({string.Join(" → ", chain)})";

    /// <summary>Notes a type that was being made. For exception filters: always false, so that the exception goes on.</summary>
    internal bool AddToChain(Type type)
    {
        if (chain.Count == 0 || chain[0] != type.Name) chain.Insert(0, type.Name);
        return false;
    }
}
