namespace Halvane;

/// <summary>
/// The embedding levels of a text and its paragraphs. The arrays belong to the thread that asked and hold until its next question;
/// only their first <see cref="levelsLength"/> and <see cref="paragraphCount"/> entries count.
/// </summary>
public readonly struct BidiResult(byte[] levels, int levelsLength, BidiParagraph[] paragraphs, int paragraphCount)
{
    public readonly byte[] levels = levels;
    public readonly int levelsLength = levelsLength;
    public readonly BidiParagraph[] paragraphs = paragraphs;
    public readonly int paragraphCount = paragraphCount;

    public ReadOnlySpan<BidiParagraph> ParagraphsSpan => paragraphs is null ? default : paragraphs.AsSpan(0, paragraphCount);

    public BidiDirection Direction => ParagraphsSpan is [var first, ..] ? first.Direction : BidiDirection.LeftToRight;

    public bool HasRtlContent
    {
        get
        {
            foreach (var level in levels.AsSpan(0, levelsLength))
                if ((level & 1) != 0) return true;
            return false;
        }
    }
}
