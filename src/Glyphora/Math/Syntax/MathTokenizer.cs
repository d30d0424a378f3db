/*
 * Walks once through a formula and hands out one token for each call of NextToken, which picks a
 * scanner by the character at the position. The scanners find where their token ends, and Take
 * makes the token and moves the position there. Comments, and blanks after a command of letters,
 * yield no token, so neighbouring tokens need not touch.
 */
namespace Halvane;

/// <summary>Cuts a formula into tokens. It never fails: what is nothing else is a letter.</summary>
ref struct MathTokenizer(ReadOnlySpan<char> source)
{
    const string Blanks = " \t\r\n";

    readonly ReadOnlySpan<char> source = source;
    int position;

    public readonly int Position => position;
    public readonly bool IsAtEnd => position >= source.Length;

    public void Seek(int pos) => position = pos;

    public MathToken NextToken()
    {
        while (!IsAtEnd && source[position] == '%') SkipComment();
        // The position stays where it is, so further calls give End again.
        if (IsAtEnd) return new(MathTokenType.End, source.Length, 0);
        var c = source[position];
        return c == '\\' ? ScanBackslash()
            : char.IsAsciiDigit(c) ? ScanNumber()
            : IsMathSpace(source, position) ? ScanWhitespace()
            : Take(ClassifyChar(c), position + UnicodeData.SizeAt(source, position));
    }

    void SkipComment()
    {
        var length = source[position..].IndexOfAny('\r', '\n');
        // A comment takes its line end with it, \r\n as one, so it leaves no whitespace token
        // behind.
        if (length < 0) position = source.Length;
        else position += length + (source[(position + length)..].StartsWith("\r\n") ? 2 : 1);
    }

    MathToken ScanBackslash()
    {
        var end = position + 1;
        // A lone backslash at the very end is a command of length 1, with no name.
        if (end == source.Length) return Take(MathTokenType.Command, end);
        if (!char.IsAsciiLetter(source[end])) return Take(source[end] == '\\' ? MathTokenType.Newline : MathTokenType.Command, end + 1);

        while (end < source.Length && char.IsAsciiLetter(source[end])) end++;
        // Taken before the blanks are skipped, so that they don't count as part of it: in "\alpha
        // x" the token covers 0 to 6, and the position goes on to 7.
        var command = Take(MathTokenType.Command, end);
        while (!IsAtEnd && Blanks.Contains(source[position])) position++;
        return command;
    }

    MathToken ScanNumber()
    {
        var end = SkipDigits(position);
        // A point belongs to the number only with a digit after it: "3.14" is one token, but "3."
        // is a number and then punctuation.
        if (end + 1 < source.Length && source[end] == '.' && char.IsAsciiDigit(source[end + 1])) end = SkipDigits(end + 1);
        return Take(MathTokenType.Number, end);
    }

    MathToken ScanWhitespace()
    {
        var end = position;
        while (end < source.Length && IsMathSpace(source, end)) end += UnicodeData.SizeAt(source, end);
        return Take(MathTokenType.Whitespace, end);
    }

    readonly int SkipDigits(int index)
    {
        while (index < source.Length && char.IsAsciiDigit(source[index])) index++;
        return index;
    }

    MathToken Take(MathTokenType type, int end)
    {
        var token = new MathToken(type, position, end - position);
        position = end;
        return token;
    }

    /// <summary>
    /// Characters that are ignorable by default count as space, so invisible ones don't become
    /// letters. The tilde is not found here; ClassifyChar makes each one a whitespace token of its
    /// own.
    /// </summary>
    static bool IsMathSpace(ReadOnlySpan<char> text, int index) => char.IsAscii(text[index])
        ? Blanks.Contains(text[index])
        : char.IsWhiteSpace(text[index]) || UnicodeData.IsDefaultIgnorable((int)UnicodeData.DecodeAt(text, index, out _));

    static MathTokenType ClassifyChar(char c) => c switch
    {
        '!' or '#' or '$' or '\'' or '*' or '+' or '-' or '/' or '<' or '=' or '>' or '@' or '|' => MathTokenType.Operator,
        ',' or '.' or ':' or ';' => MathTokenType.Punctuation,
        '&' => MathTokenType.Ampersand,
        '(' => MathTokenType.OpenParen,
        ')' => MathTokenType.CloseParen,
        '[' => MathTokenType.OpenBracket,
        ']' => MathTokenType.CloseBracket,
        '{' => MathTokenType.OpenBrace,
        '}' => MathTokenType.CloseBrace,
        '^' => MathTokenType.Superscript,
        '_' => MathTokenType.Subscript,
        '~' => MathTokenType.Whitespace,
        _ => MathTokenType.Letter,
    };
}
