namespace Halvane;

/// <summary>What the characters of one paragraph are, counted from its start. It owns its arrays.</summary>
struct AnalysisPayload : IParagraphPayload
{
    public byte baseLevel;
    public byte[]? levels;
    public UnicodeScript[]? scripts;

    // One entry more than there are characters. The first speaks of the paragraph's start, where the one before has its say.
    public LineBreakType[]? breaks;
    public bool[]? graphemes;
    public bool[]? words;

    public void Return()
    {
        ArrayPool<byte>.Return(levels);
        ArrayPool<UnicodeScript>.Return(scripts);
        ArrayPool<LineBreakType>.Return(breaks);
        ArrayPool<bool>.Return(graphemes);
        ArrayPool<bool>.Return(words);
        this = default;
    }
}
