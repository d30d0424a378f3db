using System.Buffers;

namespace Halvane;

/// <summary>
/// Parts the text of parameters: semicolons part groups, commas part the tokens of a group, parentheses hold groups within a group. What is
/// quoted, or stands after a backslash, parts nothing. No text is an error.
/// </summary>
public static class ParameterTokenizer
{
    public const char GroupSeparator = ';';

    const int StackChars = 256;

    static readonly SearchValues<char> escapable = SearchValues.Create("\"'(),;\\");

    /// <summary>Takes the next token and returns how many characters it used, the separator included.</summary>
    public static int Next(ReadOnlySpan<char> remaining, char separator, out ReadOnlySpan<char> token) =>
        Next(remaining, separator, out token, out _);

    public static int Next(ReadOnlySpan<char> remaining, char separator, out ReadOnlySpan<char> token, out bool hadSeparator)
    {
        var index = FindSeparator(remaining, separator);
        hadSeparator = index >= 0;
        token = hadSeparator ? remaining[..index] : remaining;
        return hadSeparator ? index + 1 : remaining.Length;
    }

    /// <summary>The first separator that is neither protected nor inside a group, or -1.</summary>
    public static int FindSeparator(ReadOnlySpan<char> text, char separator)
    {
        var index = text.IndexOf(separator);
        if (index < 0) return -1;
        var groups = separator == GroupSeparator;
        var before = text[..index];
        if (before.IndexOfAny('\\', '"', '\'') < 0 && !(groups && before.Contains('('))) return index;

        var found = Scan(text, separator, groups, out var unbalanced);
        // A parenthesis that is never closed holds nothing.
        return unbalanced ? Scan(text, separator, groups: false, out _) : found;
    }

    static int Scan(ReadOnlySpan<char> text, char separator, bool groups, out bool unbalanced)
    {
        var depth = 0;
        var quote = '\0';
        unbalanced = false;
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            if (c == '\\' && i + 1 < text.Length) i++;
            else if (quote != 0) quote = c == quote ? '\0' : quote;
            else if (c is '"' or '\'') quote = c;
            else if (c == separator && depth == 0) return i;
            else if (groups && c == '(') depth++;
            else if (groups && c == ')' && depth > 0) depth--;
        }
        unbalanced = depth > 0;
        return -1;
    }

    /// <summary>Whether the whole text is one quotation.</summary>
    public static bool HasOuterQuotes(ReadOnlySpan<char> text)
    {
        if (text.Length < 2 || text[0] is not ('"' or '\'')) return false;
        for (var i = 1; i < text.Length; i++)
        {
            if (text[i] == '\\' && i + 1 < text.Length) i++;
            else if (text[i] == text[0]) return i == text.Length - 1;
        }
        return false;
    }

    public static bool IsEscapable(char c) => escapable.Contains(c);

    /// <summary>The first backslash that protects something, or -1.</summary>
    public static int FirstRecognizedEscape(ReadOnlySpan<char> text)
    {
        for (var i = 0; i < text.Length - 1; i++)
            if (text[i] == '\\' && IsEscapable(text[i + 1])) return i;
        return -1;
    }

    /// <summary>
    /// The token without its spaces, quotes and escapes. Set is one that holds something or is quoted: that is how an empty value is written.
    /// </summary>
    public static ReadOnlySpan<char> Decode(ReadOnlySpan<char> raw, out string? decoded, out bool isSet)
    {
        var text = raw.Trim();
        isSet = !text.IsEmpty;
        decoded = null;
        if (HasOuterQuotes(text)) text = text[1..^1];
        if (FirstRecognizedEscape(text) < 0) return text;

        var buffer = text.Length <= StackChars ? stackalloc char[StackChars] : new char[text.Length];
        var length = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '\\' && i + 1 < text.Length && IsEscapable(text[i + 1])) i++;
            buffer[length++] = text[i];
        }
        return decoded = new(buffer[..length]);
    }

    /// <summary>Writes a value so that <see cref="Decode"/> gives it back.</summary>
    /// <param name="value">The value.</param>
    /// <param name="preserveEmpty">Writes an empty value as one that is set.</param>
    public static string Encode(string? value, bool preserveEmpty)
    {
        if (string.IsNullOrEmpty(value)) return preserveEmpty ? "\"\"" : "";
        if (!char.IsWhiteSpace(value[0]) && !char.IsWhiteSpace(value[^1]) && !value.AsSpan().ContainsAny(escapable)) return value;
        return $"\"{value.Replace("\\", "\\\\").Replace("\"", "\\\"")}\"";
    }

    /// <summary>Whether the whole text is one group in parentheses.</summary>
    public static bool HasOuterGroup(ReadOnlySpan<char> text)
    {
        if (text.Length < 2 || text[0] != '(') return false;
        var depth = 0;
        var quote = '\0';
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            if (c == '\\' && i + 1 < text.Length) i++;
            else if (quote != 0) quote = c == quote ? '\0' : quote;
            else if (c is '"' or '\'') quote = c;
            else if (c == '(') depth++;
            else if (c == ')' && --depth == 0) return i == text.Length - 1;
        }
        return false;
    }

    /// <summary>Finds what is inside the parentheses around the text; without them, all of it.</summary>
    public static bool TryUnwrapGroup(ReadOnlySpan<char> text, out int start, out int length)
    {
        (start, length) = (0, text.Length);
        var trimmed = text.Trim();
        if (!HasOuterGroup(trimmed)) return false;
        start = text.Length - text.TrimStart().Length + 1;
        length = trimmed.Length - 2;
        return true;
    }

    public static bool Group(ReadOnlySpan<char> text, int index, out int start, out int length)
    {
        (start, length) = (0, 0);
        if (index < 0) return false;
        for (var position = 0; position < text.Length; index--)
        {
            var used = Next(text[position..], GroupSeparator, out var group);
            if (index == 0)
            {
                (start, length) = (position, group.Length);
                return true;
            }
            position += used;
        }
        return false;
    }

    /// <summary>Where a token begins that is reached through nested groups, or -1.</summary>
    public static int SlotStart(ReadOnlySpan<char> text, IReadOnlyList<int> path, int slot)
    {
        if (slot < 0) return -1;
        var offset = 0;
        for (var i = 0; i < path.Count; i++)
        {
            if (!Group(text, path[i], out var start, out var length)) return -1;
            text = text.Slice(start, length);
            offset += start;
            if (i == path.Count - 1 || !TryUnwrapGroup(text, out start, out length)) continue;
            text = text.Slice(start, length);
            offset += start;
        }
        for (; slot > 0 && !text.IsEmpty; slot--)
        {
            var used = Next(text, ',', out _);
            text = text[used..];
            offset += used;
        }
        return text.IsEmpty ? -1 : offset;
    }
}
