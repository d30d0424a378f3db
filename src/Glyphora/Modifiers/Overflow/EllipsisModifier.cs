namespace Halvane;

/// <summary>
/// Cuts its ranges where the text doesn't fit its box, and puts three dots at each cut. The text stays whole: what is cut is
/// hidden, and has no width until the mesh has been made.
/// </summary>
[GenerateParameters]
public partial class EllipsisModifier : RangeListModifier<EllipsisModifier.Range>
{
    const string EllipsisText = "...";
    const float OverflowEpsilon = 0.5f;
    const int NoMarker = -1;

    /// <summary>Where a line that is too long is cut: 0 at its start, 1 at its end. A text that is too high always loses its end.</summary>
    [StateProperty(nameof(MarkTextDirty)), Parameter, Essential] float position = 1;

    PooledBuffer<Truncation> truncations;
    PooledBuffer<Cut> cuts;

    /// <summary>The layout that is running is this modifier's own.</summary>
    bool isProcessingRelayout;

    /// <summary>The last layout that the modifier has seen to. Others may cut in answer to one, and then it hears of that one late.</summary>
    int settledLayout;

    public readonly record struct Range(TextRange Text, float Position);

    /// <param name="Hidden">What is cut out.</param>
    /// <param name="Within">The range that it is cut out of.</param>
    /// <param name="EllipsisCluster">Whose glyph the dots stand at.</param>
    /// <param name="MarkerOffset">How far behind its pen.</param>
    record struct Truncation(TextRange Hidden, TextRange Within, int EllipsisCluster, float MarkerOffset = 0);

    /// <summary>Where dots begin in the text's box, and what their range has of that line.</summary>
    protected readonly record struct Cut(int Cluster, float X, float Y, TextRange Line);

    protected virtual bool ShowEllipsis => true;
    protected ReadOnlySpan<Cut> Cuts => cuts.Span;

    float GlyphScale => Buffers!.GetGlyphScale(Owner!.CurrentFontSize) is > 0 and var scale ? scale : 1;

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        Owner!.RectHeightChanged += RequestLayout;
        Owner.DirtyFlagsChanged += OnDirtyFlagsChanged;
        settledLayout = 0;
        Listen(processor.LayoutComplete, OnLayoutComplete);
        Listen(Owner.BeforeGenerateMesh, PlaceCuts);
        Listen(generator.onRebuildEnd, RestoreCuts);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (Owner is null) return;
        Owner.RectHeightChanged -= RequestLayout;
        Owner.DirtyFlagsChanged -= OnDirtyFlagsChanged;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        truncations.Return();
        cuts.Return();
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        var range = Buffers!.Clip(context.Segment.Range);
        if (range.length > 0) ranges.Add(new(range, Math.Clamp(Param.Position.Resolve(this, context), 0, 1)));
        if (ShowEllipsis) Buffers.RequestVirtualCodepoint(EllipsisText[0]);
    }

    /// <summary>Placing the cut lines anew would give them their whole width back.</summary>
    void OnDirtyFlagsChanged(GlyphoraDirty flags)
    {
        if ((flags & GlyphoraDirty.Positions) != 0) RequestLayout();
    }

    /// <summary>Asks again also where a layout is due already: that may be one which the frame has served.</summary>
    void RequestLayout() => Owner?.SetDirty(GlyphoraDirty.Layout);

    void OnLayoutComplete()
    {
        if (isProcessingRelayout || settledLayout == Processor.LayoutCount) return;
        truncations.FakeClear();
        foreach (var (range, _) in ranges.Span) Buffers!.ClearHiddenBits(range.start, range.End, HiddenClusterBits.Ellipsis);

        var settings = Processor.LastSettings;
        var (width, height) = (settings.layout.maxWidth, settings.layout.maxHeight);
        var isTooHigh = Overflows(Processor.ResultHeight, height);
        isProcessingRelayout = true;
        try
        {
            if (!settings.enableWordWrap && !TextProcessSettings.IsUnbounded(width)) ShortenLines(width);
            if (isTooHigh) ClampToVisibleLines(width, height);
        }
        finally
        {
            isProcessingRelayout = false;
            settledLayout = Processor.LayoutCount;
        }
        HideCuts(); // once more, as others may have shown some of it in answer to the new layout
    }

    /// <summary>Before the text is laid out anew, which goes by what is seen of it.</summary>
    void HideCuts()
    {
        foreach (var truncation in truncations.Span)
            foreach (ref var flags in Buffers!.PrepareHiddenClusters().Slice(truncation.Hidden.start, truncation.Hidden.length))
                flags |= HiddenClusterBits.Ellipsis;
    }

    static bool Overflows(float extent, float room) => !TextProcessSettings.IsUnbounded(room) && extent > room + OverflowEpsilon;

    bool TryResolveDot(int cluster, out InjectedGlyph dot) =>
        Buffers!.TryResolveInjectedGlyph(Owner!.FontProvider, EllipsisText[0], cluster, Owner.CurrentFontSize, out dot) && ShowEllipsis;

    /// <summary>At the size that the text was shaped in.</summary>
    float EllipsisWidth(in Range range) =>
        TryResolveDot(ClusterAt(range.Text, range.Position), out var dot) ? EllipsisText.Length * dot.Advance / GlyphScale : 0;

    static int ClusterAt(TextRange range, float position) => range.start + (int)(position * (range.length - 1));

    /// <summary>Takes the width of some text away, and gives the glyph nearest to a place that of the dots. Returns the cluster of that glyph.</summary>
    int Squeeze(TextRange hidden, int wantedCluster, float markerWidth)
    {
        var glyphs = Buffers!.shapedGlyphs.Span;
        Buffers.KeepAdvances();
        var chosen = -1;
        for (var i = 0; i < glyphs.Length; i++)
        {
            if (!hidden.Contains(glyphs[i].cluster)) continue;
            glyphs[i].advanceX = 0;
            if (chosen < 0 || Math.Abs(glyphs[i].cluster - wantedCluster) <= Math.Abs(glyphs[chosen].cluster - wantedCluster)) chosen = i;
        }
        if (chosen < 0) return NoMarker;
        glyphs[chosen].advanceX = markerWidth;
        return glyphs[chosen].cluster;
    }

    /// <summary>Hidden text shows no dots of earlier cuts.</summary>
    void Add(in Truncation truncation)
    {
        foreach (ref var earlier in truncations.Span)
            if (truncation.Hidden.Contains(earlier.EllipsisCluster)) earlier.EllipsisCluster = NoMarker;
        truncations.Add(truncation);
    }

    void RestoreCuts() => Buffers!.RestoreCuts();

    void PlaceCuts()
    {
        cuts.FakeClear();
        foreach (var truncation in truncations.Span) TryPlaceCut(truncation);
        MarkCuts();
    }

    void TryPlaceCut(in Truncation truncation)
    {
        var buffers = Buffers!;
        foreach (ref readonly var glyph in buffers.positionedGlyphs.Span)
        {
            if (glyph.cluster != truncation.EllipsisCluster) continue;
            var pen = buffers.PenOf(glyph, Owner!.CurrentFontSize);
            var line = buffers.lines[SelectionHitTest.FindLineAtCodepoint(glyph.cluster, buffers.lines.Span)].range;
            cuts.Add(new(glyph.cluster, pen.X + truncation.MarkerOffset, pen.Y, line.Intersect(truncation.Within)));
            return;
        }
    }

    /// <summary>Shows where the text was cut, before each mesh. What isn't revealed yet has no cut either.</summary>
    protected virtual void MarkCuts()
    {
        foreach (var cut in Cuts)
            if (!HiddenClusterBits.IsHidden(Buffers!.hiddenClusters.Span, cut.Cluster, HiddenClusterBits.Reveal) && TryResolveDot(cut.Cluster, out var dot))
                for (var i = 0; i < EllipsisText.Length; i++) Buffers!.AddVirtualGlyph(dot, cut.Cluster, cut.X + i * dot.Advance, cut.Y);
    }
}
