namespace Halvane;

public enum PaintOrder : byte
{
    /// <summary>Each layer is drawn across all glyphs.</summary>
    Layer,

    /// <summary>Each glyph is finished before the next.</summary>
    Glyph,
}

/// <summary>Letters that are joined, as in Arabic, stay together in any order: a word is not cut by its own outlines.</summary>
[GenerateParameters]
[TypeDescription("Chooses per-layer or per-glyph painter order for a range.")]
public partial class PaintOrderModifier : BaseModifier
{
    const byte GlyphByGlyph = 1;

    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] PaintOrder order = PaintOrder.Glyph;

    /// <summary>Glyph order stacks the first glyph on top instead of the last. Ignored by Layer order.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] bool reverse;

    readonly InnermostRanges winners = new();

    protected override void OnDestroy() => winners.Return();
    protected override void BeforeApply() => winners.Reset(Buffers!.codepoints.count);

    protected override void OnApply(in RangeApplyContext context)
    {
        ReadOnlySpan<int> codepoints = Buffers!.codepoints.Span;
        var orders = Buffers.PreparePaintOrders();
        var range = context.Segment.Range;
        var index = winners.Add(range);
        var byGlyph = Param.Order.Resolve(this, context) == PaintOrder.Glyph;
        var direction = Param.Reverse.Resolve(this, context) ? GlyphoraBuffers.PaintOrderReversed : 0;

        // Marks go with the letter before them.
        int? mode = byGlyph ? null : 0;
        for (var i = range.start; i < Math.Min(range.End, codepoints.Length); i++)
        {
            if (byGlyph && TypeOf(codepoints[i]) != JoiningType.Transparent)
                mode = IsJoined(codepoints, i) ? direction : direction | GlyphByGlyph;
            if (mode is { } known && winners[i] == index) orders[i] = (byte)known;
        }
    }

    static bool IsJoined(ReadOnlySpan<int> codepoints, int at) =>
        TypeOf(codepoints[at]).JoinsPreceding() && Neighbour(codepoints, at, -1).JoinsFollowing()
        || TypeOf(codepoints[at]).JoinsFollowing() && Neighbour(codepoints, at, 1).JoinsPreceding();

    static JoiningType Neighbour(ReadOnlySpan<int> codepoints, int from, int step)
    {
        for (var i = from + step; (uint)i < (uint)codepoints.Length; i += step)
            if (TypeOf(codepoints[i]) is not JoiningType.Transparent and var type) return type;
        return JoiningType.NonJoining;
    }

    static JoiningType TypeOf(int codepoint) => UnicodeData.Provider.GetJoiningType(codepoint);
}
