namespace Halvane;

/// <summary>Text of one direction, language, script and font: what is shaped at once.</summary>
struct TextRun
{
    public TextRange range;
    public byte bidiLevel;
    public byte language;
    public UnicodeScript script;
    public int fontId;

    public readonly TextDirection Direction => (bidiLevel & 1) != 0 ? TextDirection.RightToLeft : TextDirection.LeftToRight;
}
