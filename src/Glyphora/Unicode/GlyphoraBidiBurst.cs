using static Halvane.BidiClass;

namespace Halvane;

/// <summary>
/// Finds the embedding level of every character, by the rules of UAX #9. Overrides leave isolates and segment separators alone.
/// </summary>
public static partial class GlyphoraBidiBurst
{
    const int MaxExplicitLevel = 125;
    const int EmbeddingStackSize = MaxExplicitLevel + 2;
    const int MaxPairingDepth = 63;

    /// <summary>Without one of these classes a left-to-right text stays as it is.</summary>
    const uint BidiComplexityMask = 0x7FC046;

    /// <summary>Fills the levels and the paragraphs, for which there must be room for one a character; returns their number.</summary>
    public static int Resolve(ReadOnlySpan<int> codePoints, BidiParagraphDirection direction, UnicodeTables tables,
        BidiScratch scratch, Span<byte> levels, Span<BidiParagraph> paragraphs)
    {
        var classes = scratch.bidiClasses.AsSpan(0, codePoints.Length);
        var seen = 0u;
        for (var i = 0; i < codePoints.Length; i++)
        {
            var codePoint = codePoints[i];
            classes[i] = tables.GetBidiClass((uint)codePoint <= UnicodeData.MaxCodepoint ? codePoint : UnicodeData.ReplacementCharacter);
            seen |= 1u << (int)classes[i];
        }
        classes.CopyTo(scratch.originalClasses);
        levels[..codePoints.Length].Clear();

        var paragraphCount = BuildParagraphs(classes, direction, paragraphs);
        foreach (var paragraph in paragraphs[..paragraphCount])
            if ((seen & BidiComplexityMask) != 0 || paragraph.baseLevel != 0)
                new ParagraphResolver(codePoints, tables, scratch, levels, paragraph).Resolve();
        return paragraphCount;
    }

    /// <summary>Rules P1 to P3.</summary>
    static int BuildParagraphs(ReadOnlySpan<BidiClass> classes, BidiParagraphDirection direction, Span<BidiParagraph> paragraphs)
    {
        var count = 0;
        for (var start = 0; start < classes.Length;)
        {
            var separator = classes[start..].IndexOf(ParagraphSeparator);
            var end = separator < 0 ? classes.Length - 1 : start + separator;
            var level = direction is BidiParagraphDirection.Auto ? (byte)(FindFirstStrong(classes[start..(end + 1)]) ?? LeftToRight) : (byte)direction;
            paragraphs[count++] = new(start, end, level);
            start = end + 1;
        }
        return count;
    }

    /// <summary>The first strong direction outside isolates; the search ends where an isolate around it ends.</summary>
    static BidiClass? FindFirstStrong(ReadOnlySpan<BidiClass> classes, bool insideIsolate = false)
    {
        var depth = 0;
        foreach (var type in classes)
            switch (type)
            {
                case LeftToRight when depth == 0: return LeftToRight;
                case RightToLeft or ArabicLetter when depth == 0: return RightToLeft;
                case LeftToRightIsolate or RightToLeftIsolate or FirstStrongIsolate: depth++; break;
                case PopDirectionalIsolate when depth > 0: depth--; break;
                case PopDirectionalIsolate when insideIsolate: return null;
            }
        return null;
    }

    static bool IsIsolateInitiator(BidiClass type) => type is LeftToRightIsolate or RightToLeftIsolate or FirstStrongIsolate;
    static bool IsIsolateControl(BidiClass type) => IsIsolateInitiator(type) || type is PopDirectionalIsolate;

    static bool IsNeutralType(BidiClass type) => type is SegmentSeparator or WhiteSpace or OtherNeutral || IsIsolateControl(type);

    /// <summary>Numbers count as right-to-left for the neutral characters beside them.</summary>
    static BidiClass? MapToStrongTypeForNeutrals(BidiClass type) => type switch
    {
        LeftToRight => LeftToRight,
        RightToLeft or EuropeanNumber or ArabicNumber => RightToLeft,
        _ => null,
    };

    static BidiClass GetStrongTypeFromLevel(int level) => (BidiClass)(level & 1);
}
