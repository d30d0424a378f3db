using System.Text;

namespace Halvane;

/// <summary>Reads, measures and cuts texts of UTF-16 units without ever splitting a surrogate pair.</summary>
public static class Utf16
{
    const int ReplacementCharacter = 0xFFFD;

    public static bool IsUnicodeScalar(int value) => Rune.IsValid(value);

    /// <summary>The code point at an index and how many units it takes. A lone surrogate stands for itself.</summary>
    public static int DecodeAt(ReadOnlySpan<char> text, int index, out int size)
    {
        size = SizeAt(text, index);
        return size == 2 ? char.ConvertToUtf32(text[index], text[index + 1]) : text[index];
    }

    /// <summary>As <see cref="DecodeAt"/>, but a lone surrogate reads as the replacement character.</summary>
    public static int DecodeScalarAt(ReadOnlySpan<char> text, int index, out int size)
    {
        var codepoint = DecodeAt(text, index, out size);
        return IsUnicodeScalar(codepoint) ? codepoint : ReplacementCharacter;
    }

    public static int SizeAt(ReadOnlySpan<char> text, int index) => IsPairAt(text, index) ? 2 : 1;

    /// <summary>A lone surrogate counts as one.</summary>
    public static int CountCodepoints(ReadOnlySpan<char> text)
    {
        var count = 0;
        for (var i = 0; i < text.Length; i += SizeAt(text, i)) count++;
        return count;
    }

    /// <summary>Where so many code points end.</summary>
    public static int IndexOfCodepoint(ReadOnlySpan<char> text, int codepoint)
    {
        var index = 0;
        for (; codepoint > 0; codepoint--) index += SizeAt(text, index);
        return index;
    }

    /// <summary>The smallest range in which two texts differ.</summary>
    public static void GetChangedRange(ReadOnlySpan<char> before, ReadOnlySpan<char> after, out int start, out int removedLength, out int addedLength)
    {
        start = before.CommonPrefixLength(after);
        if (IsPairAt(before, start - 1) || IsPairAt(after, start - 1)) start--;

        var suffix = 0;
        var longest = Math.Min(before.Length, after.Length) - start;
        while (suffix < longest && before[^(suffix + 1)] == after[^(suffix + 1)]) suffix++;
        if (suffix > 0 && (IsPairAt(before, before.Length - suffix - 1) || IsPairAt(after, after.Length - suffix - 1))) suffix--;

        removedLength = before.Length - suffix - start;
        addedLength = after.Length - suffix - start;
    }

    /// <summary>What an edit typed: undo joins edits of one class into one step.</summary>
    public static Utf16TokenClass ClassifyToken(ReadOnlySpan<char> text)
    {
        var result = Utf16TokenClass.Mixed;
        for (var i = 0; i < text.Length;)
        {
            var isSeparator = Rune.TryCreate(DecodeAt(text, i, out var size), out var rune) && (Rune.IsWhiteSpace(rune) || Rune.IsPunctuation(rune));
            var found = isSeparator ? Utf16TokenClass.Separator : Utf16TokenClass.Word;
            if (i > 0 && found != result) return Utf16TokenClass.Mixed;
            result = found;
            i += size;
        }
        return result;
    }

    /// <summary>The longest prefix up to a length that doesn't end inside a pair.</summary>
    public static int SafePrefixLength(ReadOnlySpan<char> text, int maximumLength)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(maximumLength);
        if (maximumLength >= text.Length) return text.Length;
        return maximumLength > 0 && char.IsHighSurrogate(text[maximumLength - 1]) ? maximumLength - 1 : maximumLength;
    }

    /// <summary>False for an index outside the text.</summary>
    static bool IsPairAt(ReadOnlySpan<char> text, int index) =>
        index >= 0 && index + 1 < text.Length && char.IsSurrogatePair(text[index], text[index + 1]);
}
