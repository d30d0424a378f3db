namespace Halvane;

/// <summary>A shaped text to be broken into lines. All but the code points, widths and break types may be left empty.</summary>
public readonly ref struct LineBreakInput
{
    public required ReadOnlySpan<int> CodePoints { get; init; }

    /// <summary>The advance of each code point.</summary>
    public required ReadOnlySpan<float> Widths { get; init; }

    /// <summary>Entry k stands before code point k, one more after the last.</summary>
    public required ReadOnlySpan<LineBreakType> BreakTypes { get; init; }

    /// <summary>Entry k tells whether a new character, as readers see it, begins at code point k.</summary>
    public ReadOnlySpan<bool> GraphemeBreaks { get; init; }

    public ReadOnlySpan<ShapedRun> Runs { get; init; }
    public ReadOnlySpan<ShapedGlyph> Glyphs { get; init; }

    /// <summary>Those to be wrapped: all, or some that follow each other.</summary>
    public ReadOnlySpan<Paragraph> Paragraphs { get; init; }

    /// <summary>Gets for each paragraph the widest stretch that can't be broken.</summary>
    public Span<float> ParagraphDemands { get; init; }

    /// <summary>The box of each paragraph; those beyond the last have the root box.</summary>
    public ReadOnlySpan<ParagraphBox> ParagraphBoxes { get; init; }

    /// <summary>The indent of a line that starts with each code point.</summary>
    public ReadOnlySpan<float> StartMargins { get; init; }

    /// <summary>Flags of each code point; one that has a flag of <see cref="HiddenMask"/> takes no room.</summary>
    public ReadOnlySpan<byte> HiddenClusters { get; init; }
    public byte HiddenMask { get; init; }

    /// <summary>Delimiters in order, each a place where a line may end instead of showing it.</summary>
    public ReadOnlySpan<TextRange> SegmentBreaks { get; init; }

    /// <summary>The room for the hyphen that is seen where a line ends at a soft one.</summary>
    public float HyphenWidth { get; init; }

    /// <summary>Whether a line that ends with a code point, and is not the last, shows a hyphen there.</summary>
    internal bool EndsInHyphen(int codePoint) =>
        CodePoints[codePoint] == UnicodeData.SoftHyphen && codePoint + 1 < CodePoints.Length && GetBreakTypeAfter(codePoint) != LineBreakType.Mandatory && !IsHidden(codePoint);

    internal bool IsHidden(int codePoint) => HiddenMask != 0 && (HiddenClusters[codePoint] & HiddenMask) != 0;

    internal float MarginAt(int codePoint) => (uint)codePoint < (uint)StartMargins.Length ? StartMargins[codePoint] : 0;

    internal int CharacterStart(int codePoint)
    {
        while ((uint)codePoint < (uint)GraphemeBreaks.Length && !GraphemeBreaks[codePoint]) codePoint--;
        return codePoint;
    }

    internal LineBreakType GetBreakTypeAfter(int codePoint) =>
        codePoint + 1 < BreakTypes.Length ? BreakTypes[codePoint + 1] : LineBreakType.None;

    /// <summary>The width of the spaces and tabs that end a stretch, both ends included. They hang over the line's end.</summary>
    internal float TrailingHangingWidth(int start, int end)
    {
        var width = 0f;
        for (var i = end; i >= start; i--)
        {
            if (IsHidden(i)) continue;
            if (!IsHangingWhitespace(CodePoints[i])) break;
            width += Widths[i];
        }
        return width;
    }

    /// <summary>Line feeds and what is invisible take no room: behind a space, they mustn't send the line's last word to the next one.</summary>
    internal static bool IsHangingWhitespace(int codePoint) =>
        codePoint is UnicodeData.Space or UnicodeData.Tab || UnicodeData.IsMandatoryBreakChar(codePoint)
        || codePoint >= UnicodeData.SoftHyphen && UnicodeData.IsDefaultIgnorable(codePoint);
}
