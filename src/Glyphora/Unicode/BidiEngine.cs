/*
 * Finds the embedding levels of a text and turns them into visual order. Both Process overloads
 * settle the direction and go on to ProcessInternal, where GlyphoraBidiBurst fills arrays kept for
 * each thread. GetVisualOrder passes the levels on to ReorderLine, which can also be called alone
 * for a single line; DetectDirection needs no levels, just the class of each character.
 */
namespace Halvane;

/// <summary>Orders text of mixed direction.</summary>
public sealed class BidiEngine(UnicodeDataProvider unicodeData)
{
    /// <summary>
    /// Being static, these are shared by all engines of a thread: a call on one overwrites the
    /// result of another.
    /// </summary>
    [ThreadStatic] static byte[]? levelsBuffer;
    [ThreadStatic] static BidiParagraph[]? paragraphsResultBuffer;

    readonly UnicodeTables tables = (unicodeData ?? throw new ArgumentNullException(nameof(unicodeData))).Tables;

    public BidiEngine() : this(UnicodeData.Provider) { }

    /// <summary>
    /// An undefined enum value counts as Auto here, while the overload with a number throws.
    /// </summary>
    public BidiResult Process(ReadOnlySpan<int> codePoints, BidiParagraphDirection direction) =>
        ProcessInternal(codePoints, direction is BidiParagraphDirection.LeftToRight or BidiParagraphDirection.RightToLeft
            ? direction : BidiParagraphDirection.Auto);

    /// <param name="codePoints">The text.</param>
    /// <param name="paragraphDirection">A level for all paragraphs, 0 or 1, or 2 to find each paragraph's own.</param>
    public BidiResult Process(ReadOnlySpan<int> codePoints, int paragraphDirection) =>
        paragraphDirection is >= 0 and <= 2
            ? ProcessInternal(codePoints, (BidiParagraphDirection)paragraphDirection)
            : throw new ArgumentOutOfRangeException(nameof(paragraphDirection));

    /// <summary>The direction of the first strong character.</summary>
    public BidiDirection DetectDirection(ReadOnlySpan<int> codePoints)
    {
        // Digits, spaces and punctuation are passed over, so "12" before a Hebrew letter gives
        // RightToLeft. Without a strong character it is LeftToRight.
        foreach (var codePoint in codePoints)
            switch (tables.GetBidiClass(codePoint))
            {
                case BidiClass.LeftToRight: return BidiDirection.LeftToRight;
                case BidiClass.RightToLeft or BidiClass.ArabicLetter: return BidiDirection.RightToLeft;
            }
        return BidiDirection.LeftToRight;
    }

    /// <summary>For each place from left to right, the index of the character that stands there.</summary>
    public int[] GetVisualOrder(ReadOnlySpan<int> codePoints, BidiParagraphDirection direction)
    {
        if (codePoints.IsEmpty) return [];
        var order = new int[codePoints.Length];
        ReorderLine(Process(codePoints, direction).levels, 0, order.Length - 1, order);
        return order;
    }

    /// <summary>Rule L2 of UAX #9 over the characters from start to end, both included.</summary>
    public static void ReorderLine(ReadOnlySpan<byte> levels, int start, int end, Span<int> indexMap)
    {
        if (end < start) return;
        var order = indexMap[..(end - start + 1)];
        // Without an odd level, lowestOdd stays at 255 and the order remains as it was.
        byte highest = 0, lowestOdd = byte.MaxValue;
        for (var i = 0; i < order.Length; i++)
        {
            order[i] = start + i;
            var level = levels[start + i];
            highest = Math.Max(highest, level);
            if ((level & 1) != 0) lowestOdd = Math.Min(lowestOdd, level);
        }

        // Reverses from the highest level down, each time the runs at that level or above. Levels
        // 0 1 2 2 1 give 0 1 3 2 4 after level 2 and 0 4 2 3 1 after level 1: the inner pair is
        // turned twice and reads forward again.
        for (int level = highest; level >= lowestOdd; level--)
            for (var i = 0; i < order.Length; i++)
            {
                // Levels are looked up through order, since earlier rounds have moved the
                // characters.
                var first = i;
                while (i < order.Length && levels[order[i]] >= level) i++;
                order[first..i].Reverse();
            }
    }

    BidiResult ProcessInternal(ReadOnlySpan<int> codePoints, BidiParagraphDirection direction)
    {
        if (codePoints.IsEmpty) return new([], 0, [], 0);
        var levels = Grow(ref levelsBuffer, codePoints.Length, 256);
        // There is at most one paragraph for each character, so the text's length is enough.
        var paragraphs = Grow(ref paragraphsResultBuffer, codePoints.Length, 8);
        var count = GlyphoraBidiBurst.Resolve(codePoints, direction, tables, BidiScratch.Get(codePoints.Length), levels, paragraphs);
        return new(levels, codePoints.Length, paragraphs, count);
    }

    /// <summary>
    /// Contents are not carried over when an array grows. With a least size of 256, a length of 300
    /// makes 300 places, and a later 100 uses them again.
    /// </summary>
    static T[] Grow<T>(ref T[]? buffer, int length, int least) =>
        buffer?.Length >= length ? buffer : buffer = new T[Math.Max(length, least)];
}
