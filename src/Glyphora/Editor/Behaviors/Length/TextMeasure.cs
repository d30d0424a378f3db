using System.Text;

namespace Halvane;

public enum TextLengthUnit
{
    /// <summary>Characters as a reader counts them.</summary>
    Graphemes,
    Utf16Units,
    Utf8Bytes,
    Codepoints,
}

/// <summary>Below 1 there is no limit.</summary>
public readonly record struct LengthLimit(int Max, TextLengthUnit Unit);

/// <summary>How long a text is: the same for whoever limits it and whoever shows it. Half a surrogate pair counts as the replacement character.</summary>
public static class TextMeasure
{
    internal const int StackCodepointLimit = 128;

    public static int Count(ReadOnlySpan<char> text, TextLengthUnit unit) => unit switch
    {
        TextLengthUnit.Utf16Units => text.Length,
        TextLengthUnit.Utf8Bytes => Encoding.UTF8.GetByteCount(text),
        TextLengthUnit.Codepoints => Utf16.CountCodepoints(text),
        _ => CountGraphemes(text),
    };

    public static int Count(ITextDocument document, TextLengthUnit unit) =>
        unit is TextLengthUnit.Utf16Units ? document.CharCount : CountRange(document, 0, document.CodepointCount, unit);

    /// <summary>The length of so many code points, taken by themselves.</summary>
    public static int CountRange(ITextDocument document, int start, int count, TextLengthUnit unit)
    {
        if (count < 1 || unit is TextLengthUnit.Codepoints) return Math.Max(0, count);
        using var chars = new Scratch<char>(stackalloc char[StackCodepointLimit * 2], count * 2);
        return Count(chars.Span[..document.CopyCodepointRange(start, count, chars.Span)], unit);
    }

    /// <summary>How many UTF-16 units of a text fit a budget. No unit of the measure is cut, and no surrogate pair.</summary>
    public static int TruncatedCharLength(ReadOnlySpan<char> text, int budget, TextLengthUnit unit)
    {
        if (budget <= 0 || text.IsEmpty) return 0;
        if (unit is TextLengthUnit.Graphemes) (budget, unit) = (CodepointsOfGraphemes(text, budget), TextLengthUnit.Codepoints);
        var length = 0;
        foreach (var rune in text.EnumerateRunes())
        {
            budget -= unit switch { TextLengthUnit.Utf16Units => rune.Utf16SequenceLength, TextLengthUnit.Utf8Bytes => rune.Utf8SequenceLength, _ => 1 };
            if (budget < 0) break;
            length += rune.Utf16SequenceLength;
        }
        return length;
    }

    /// <returns>How many there are.</returns>
    internal static int DecodeToCodepoints(ReadOnlySpan<char> text, Span<int> destination)
    {
        var count = 0;
        foreach (var rune in text.EnumerateRunes()) destination[count++] = rune.Value;
        return count;
    }

    static int CountGraphemes(ReadOnlySpan<char> text)
    {
        if (text.IsEmpty) return 0;
        using var codepoints = new Scratch<int>(stackalloc int[StackCodepointLimit], text.Length);
        return SharedPipelineComponents.GraphemeBreaker.CountGraphemeClusters(codepoints.Span[..DecodeToCodepoints(text, codepoints.Span)]);
    }

    static int CodepointsOfGraphemes(ReadOnlySpan<char> text, int graphemes)
    {
        using var codepoints = new Scratch<int>(stackalloc int[StackCodepointLimit], text.Length);
        var count = DecodeToCodepoints(text, codepoints.Span);
        using var breaks = new Scratch<bool>(stackalloc bool[StackCodepointLimit + 1], count + 1);
        SharedPipelineComponents.GraphemeBreaker.GetBreakOpportunities(codepoints.Span[..count], breaks.Span);
        var end = 0;
        for (; graphemes > 0 && end < count; graphemes--) end = GraphemeNavigator.NextGraphemeCluster(breaks.Span, end);
        return end;
    }

    /// <summary>Room on the stack, or from the pool when that is too small.</summary>
    internal readonly ref struct Scratch<T>
    {
        readonly T[]? rented;

        public Scratch(Span<T> stack, int length) => Span = (length <= stack.Length ? stack : rented = ArrayPool<T>.Rent(length))[..length];

        public Span<T> Span { get; }

        public void Dispose()
        {
            if (rented is not null) ArrayPool<T>.Return(rented);
        }
    }
}
