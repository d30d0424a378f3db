namespace Halvane;

// What modifiers may do to the layout, besides changing advances: hide text from it, move lines apart and put boxes into it.
partial class TextProcessor
{
    /// <summary>True while listeners of <see cref="LinesBroken"/> may hide text from the layout.</summary>
    public bool IsCollectingHiddenLayout => hidden.IsCollecting;

    /// <summary>Has the lines broken again without the text that carries these bits.</summary>
    public void RebreakHidden(byte mask) => hidden.Request(mask);

    public bool IsClusterHiddenFromLayout(int cluster) => hidden.Hides(cluster);

    /// <summary>Ends no line inside text that carries these bits, until the next text.</summary>
    public void SuppressHiddenBreaks(byte mask)
    {
        ForgetPlainPass();
        hidden.SuppressBreaks(mask, record: false);
    }

    /// <summary>The width that each code point has in the lines at hand.</summary>
    public ReadOnlySpan<float> CurrentLayoutWidths => hasValidFirstPassData ? hidden.Widths : default;

    /// <summary>Whether a line needs no room for a character. Only within <see cref="OnCalculateLineHeight"/>.</summary>
    internal bool IsLeftOut(int cluster) => heights.LeavesOut(cluster);

    /// <summary>Keeps room above and below a line. Only within <see cref="OnCalculateLineHeight"/>.</summary>
    public void ReserveLineSpace(int lineIndex, float over, float under)
    {
        if ((uint)lineIndex >= (uint)buffers.lines.count) return;
        ref var line = ref buffers.lines[lineIndex];
        line.overReserve = Math.Max(line.overReserve, over);
        line.underReserve = Math.Max(line.underReserve, under);
    }

    /// <summary>Moves the lines after a line further down, or up. Only within <see cref="OnCalculateLineHeight"/>.</summary>
    public void AddLineGap(int lineIndex, float amount)
    {
        if ((uint)lineIndex < (uint)buffers.lines.count) buffers.lines[lineIndex].gap += amount;
    }

    /// <summary>Declares a box, in answer to <see cref="Shaped"/>. Its frames follow before the next one.</summary>
    public int AddBlock(ILayoutBlockOwner owner, int cpStart, int cpEnd, HorizontalAlignment? alignment, bool rtl) =>
        blocks.Add(owner, cpStart, cpEnd, alignment, rtl);

    /// <summary>Declares whole paragraphs of the latest box that are broken at a width of their own.</summary>
    public int AddFrame(int block, int cpStart, int cpEnd) => blocks.AddFrame(block, cpStart, cpEnd);

    /// <summary>The paragraph that holds a character; -1 outside the text.</summary>
    public int ParagraphAt(int cp) => buffers.ParagraphAt(cp);
    public bool IsParagraphStart(int cp) => buffers.IsParagraphStart(cp);
}
