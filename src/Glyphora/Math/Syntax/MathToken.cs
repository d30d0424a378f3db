/*
 * Marks a stretch of a formula by kind, start and length without holding its text, so Slice must
 * be given the same source that the token was cut from.
 */
namespace Halvane;

enum MathTokenType : byte
{
    Number, Letter, Command, Superscript, Subscript, OpenBrace, CloseBrace, OpenBracket, CloseBracket, OpenParen, CloseParen, Ampersand,
    /// <summary>Two backslashes, which end a row of a matrix.</summary>
    Newline,
    Operator, Punctuation, Whitespace, End,
}

readonly struct MathToken(MathTokenType type, int start, int length)
{
    public readonly MathTokenType type = type;
    public readonly int start = start, length = length;

    /// <summary>
    /// Exclusive: a token at 2 of length 3 ends at 5.
    /// </summary>
    public int End => start + length;

    public ReadOnlySpan<char> Slice(ReadOnlySpan<char> source) => source.Slice(start, length);

    public override string ToString() => $"[{type} @{start}..{End})";
}
