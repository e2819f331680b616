namespace Pexil.Presentation;

// Cuts a text into words, numbers, signs and blocks.
public static partial class BasicParser
{
    /// <summary>One token after another, as they are asked for; kinds to skip are passed over.</summary>
    public static IEnumerable<Token> EnumerateTokens(string? text, int position, BlockToken[]? blockTokens, TokenType skip)
    {
        if (text is null || position < 0) yield break;
        while (position < text.Length)
        {
            var token = TokenAt(text, position, blockTokens ?? []);
            position = token.Max;
            if ((token.Type & skip) == 0) yield return token;
        }
    }

    /// <summary>An empty token at the end.</summary>
    public static Token NextToken(IEnumerator<Token> tokens) => tokens.MoveNext() ? tokens.Current : default;

    private static Token TokenAt(string text, int p, BlockToken[] blocks)
    {
        var (c, next) = (text[p], p + 1 < text.Length ? text[p + 1] : '\0');
        if (IsLineEnd(c)) return Plain(TokenType.Newline, IsLineEnd(next) && next != c ? p + 2 : p + 1);
        if (char.IsWhiteSpace(c)) return Plain(TokenType.Whitespace, Run(static c => char.IsWhiteSpace(c) && !IsLineEnd(c)));
        if (char.IsLetter(c) || c == '_') return Plain(TokenType.Identifier, Run(static c => char.IsLetterOrDigit(c) || c == '_'));
        if (char.IsAsciiDigit(c) || c == '.' && char.IsAsciiDigit(next)) return Plain(TokenType.Number, EndOfNumber(text, p + 1));
        foreach (var block in blocks)
            if (IsAt(text, p, block.Start)) return ReadBlock(text, p, block);
        return Plain(TokenType.Symbol, p + 1);

        Token Plain(TokenType type, int end) => new(type, p, end, p, end, text);

        int Run(Func<char, bool> belongs)
        {
            var end = p + 1;
            while (end < text.Length && belongs(text[end])) end++;
            return end;
        }
    }

    private static int EndOfNumber(string text, int p)
    {
        const int whole = 0, fraction = 1, mark = 2, exponent = 3;
        for (var state = whole; p < text.Length; p++)
        {
            var c = text[p];
            if (char.IsAsciiDigit(c)) state = state == mark ? exponent : state;
            else if (c == '.' && state == whole) state = fraction;
            else if (c is 'e' or 'E' && state < mark) state = mark;
            else if (c is '+' or '-' && state == mark) state = exponent;
            else break;
        }

        return p;
    }

    private static Token ReadBlock(string text, int start, BlockToken block)
    {
        var endsWithLine = string.IsNullOrEmpty(block.End);
        var end = endsWithLine && block.Type == TokenType.String ? block.Start : block.End;
        var body = start + block.Start.Length;
        for (var p = body; p < text.Length;)
        {
            if (IsAt(text, p, block.Escape)) p += block.Escape!.Length;
            else if (IsAt(text, p, block.Escape2)) p += block.Escape2!.Length;
            else if (IsAt(text, p, end)) return new(block.Type, start, p + end!.Length, body, p, text);
            else if (endsWithLine && IsLineEnd(text[p])) return new(block.Type, start, p, body, p, text);
            else p++;
        }

        return new(block.Type, start, text.Length, body, text.Length, text);
    }

    private static bool IsAt(string text, int p, string? token) => !string.IsNullOrEmpty(token) && string.CompareOrdinal(text, p, token, 0, token.Length) == 0;

    private static bool IsLineEnd(char c) => c is '\r' or '\n';
}
