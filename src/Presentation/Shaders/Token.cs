namespace Pexil.Presentation;

[Flags]
public enum TokenType
{
    None = 0, Identifier = 1, Number = 2, String = 4, Symbol = 8, Comment = 16, Whitespace = 32, Newline = 64, Object = 128,
    NonPrintable = Whitespace | Newline, Skippable = Comment | NonPrintable, All = 255,
}

/// <summary>A piece of a text. Ends are exclusive; a block's body lies between its delimiters.</summary>
public readonly record struct Token(TokenType Type, int Min, int Max, int BodyMin, int BodyMax, string? Source)
{
    public string? Data => Source?[Min..Max];
    public string? Body => Source?[BodyMin..BodyMax];
    public string? LowercaseData => Data?.ToLowerInvariant();
    public string? LowercaseBody => Body?.ToLowerInvariant();

    public override string ToString() => Data ?? "";

    public static implicit operator string?(Token token) => token.Data;
}

/// <summary>How strings and comments begin and end, and what does not end them. Without an end they close with their own beginning, or with the line.</summary>
public readonly record struct BlockToken(TokenType Type, string Start, string? End, string? Escape, string? Escape2)
{
    public BlockToken(string start, string? end, string? escape, string? escape2)
        : this(start.AsSpan().ContainsAny('"', '\'') ? TokenType.String : TokenType.Comment, start, end, escape, escape2) { }
}
