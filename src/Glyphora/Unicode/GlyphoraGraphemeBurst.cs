using static Halvane.GraphemeClusterBreak;

namespace Halvane;

/// <summary>Finds the boundaries of what a reader takes for one character, by the rules of UAX #29.</summary>
public static class GlyphoraGraphemeBurst
{
    /// <summary>The values that take part in rules: all but <see cref="Other"/> and <see cref="Control"/>.</summary>
    const uint GraphemeComplexityMask = 0x3FF6;

    /// <summary>Fills one flag for each boundary: flag k stands before code point k. The scratch takes one entry a code point.</summary>
    public static void Resolve(ReadOnlySpan<int> codePoints, UnicodeTables tables, Span<GraphemeClusterBreak> scratch, Span<bool> breaks)
    {
        breaks[..(codePoints.Length + 1)].Fill(true);
        var types = scratch[..codePoints.Length];
        var seen = 0u;
        for (var i = 0; i < types.Length; i++)
        {
            types[i] = tables.GetGraphemeClusterBreak(codePoints[i]);
            seen |= 1u << (int)types[i];
        }
        if ((seen & GraphemeComplexityMask) == 0) return;

        var context = new ContextScan();
        var flagLetters = 0;
        for (var k = 1; k < types.Length; k++)
        {
            var (left, right) = (types[k - 1], types[k]);
            flagLetters = left is Regional_Indicator ? flagLetters + 1 : 0;
            context.AdvanceConjunct(tables.GetIndicConjunctBreak(codePoints[k - 1]));
            breaks[k] = ShouldBreak(left, right, flagLetters,
                tables.GetIndicConjunctBreak(codePoints[k]) is IndicConjunctBreak.Consonant, tables.IsExtendedPictographic(codePoints[k]),
                context.ConjunctActive, context.EmojiPrefix);
            context.AdvanceEmoji(left, tables.IsExtendedPictographic(codePoints[k - 1]));
        }
    }

    /// <param name="flagLetters">Regional indicators in a row that end with the left character.</param>
    internal static bool ShouldBreak(GraphemeClusterBreak left, GraphemeClusterBreak right, int flagLetters,
        bool rightIsConsonant, bool rightIsPictographic, bool conjunctActive, bool emojiPrefix)
    {
        if (left is CR && right is LF) return false; // GB3
        if (IsControl(left) || IsControl(right)) return true; // GB4, GB5
        return !(JoinsAlways(left, right)
            || conjunctActive && rightIsConsonant // GB9c
            || left is ZWJ && rightIsPictographic && emojiPrefix // GB11
            || left is Regional_Indicator && right is Regional_Indicator && flagLetters % 2 == 1); // GB12, GB13
    }

    internal static bool IsControl(GraphemeClusterBreak type) => type is CR or LF or Control;

    /// <summary>GB6 to GB9b: Korean syllables, marks and prefixes, whatever stands around them.</summary>
    internal static bool JoinsAlways(GraphemeClusterBreak left, GraphemeClusterBreak right) =>
        right is Extend or ZWJ or SpacingMark || left switch
        {
            Prepend => true,
            L => right is L or V or LV or LVT,
            LV or V => right is V or T,
            LVT or T => right is T,
            _ => false,
        };

    /// <summary>What the characters up to the boundary have begun.</summary>
    internal struct ContextScan
    {
        bool conjunctConsonant, conjunctLinker;

        public bool EmojiPrefix { get; private set; }
        public readonly bool ConjunctActive => conjunctConsonant && conjunctLinker;

        public void AdvanceConjunct(IndicConjunctBreak type) => (conjunctConsonant, conjunctLinker) = type switch
        {
            IndicConjunctBreak.Consonant => (true, false),
            IndicConjunctBreak.Linker => (conjunctConsonant, conjunctConsonant),
            IndicConjunctBreak.Extend => (conjunctConsonant, conjunctLinker),
            _ => (false, false),
        };

        /// <summary>Joiners may repeat between the pictures of one emoji.</summary>
        public void AdvanceEmoji(GraphemeClusterBreak type, bool isPictographic) =>
            EmojiPrefix = isPictographic || EmojiPrefix && type is Extend or ZWJ;
    }
}
