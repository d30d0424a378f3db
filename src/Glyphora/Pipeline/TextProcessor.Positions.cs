using Zarnock.Engine;

namespace Halvane;

// Where each glyph stands, and how high that makes the text.
partial class TextProcessor
{
    TextProcessSettings lastSettings;
    bool positionsValid;

    /// <summary>What the glyphs were placed by.</summary>
    public TextProcessSettings LastSettings => lastSettings;
    public bool HasValidPositionedGlyphs => positionsValid;
    public ReadOnlySpan<PositionedGlyph> PositionedGlyphs => buffers.positionedGlyphs.Span;

    /// <summary>The size of what was laid out last: its widest line, and the height of all.</summary>
    public float ResultWidth { get; private set; }
    public float ResultHeight { get; private set; }

    public Rect LayoutBounds { get; set; }

    /// <summary>Counts the layouts, for who changes one and then hears of it.</summary>
    public int LayoutCount { get; private set; }

    /// <summary>The top of the first line's glyphs and the bottom of the last line's.</summary>
    public float FirstLineTop { get; private set; }
    public float LastLineBottom { get; private set; }

    /// <summary>Places the glyphs on the lines at hand, unless they stand there already. Width and font size are those of the lines.</summary>
    public void EnsurePositions(TextProcessSettings settings)
    {
        if (!linesCache.valid) return;
        settings = PrepareSettings(settings);
        if (CanReusePositions(settings.layout)) return;
        if (settings.fontSize != lastSettings.fontSize) areGlyphsPlaced = false;
        lastSettings = settings;
        Position();
    }

    /// <summary>The height of the lines at hand, at a font size.</summary>
    public float GetPreferredHeight(float fontSize)
    {
        if (!linesCache.valid) return 0;
        var settings = PrepareSettings(new() { layout = LayoutSettings.Default, fontSize = fontSize });
        return heights.TextHeight(fontSize, settings.layout, AppliedFit.lineHeightScale);
    }

    /// <summary>Lets listeners have their say about settings.</summary>
    public TextProcessSettings PrepareSettings(TextProcessSettings settings)
    {
        configureSettings?.Invoke(ref settings);
        return settings;
    }

    void ComputeLineHeights(float fontSize, in LayoutSettings layout) => heights.Compute(fontSize, layout, AppliedFit.lineHeightScale);

    bool CanReusePositions(in LayoutSettings layout)
    {
        ref readonly var last = ref lastSettings.layout;
        return positionsValid
            && (layout.maxHeight == last.maxHeight || Math.Abs(layout.maxHeight - last.maxHeight) < CacheEpsilon)
            && layout.horizontalAlignment == last.horizontalAlignment && layout.verticalAlignment == last.verticalAlignment
            && layout.textJustify == last.textJustify && layout.lastLineAlignment == last.lastLineAlignment
            && layout.measureTrailingWhitespace == last.measureTrailingWhitespace;
    }

    /// <summary>Places the glyphs anew on the lines at hand, for modifiers that changed advances and are content with the line ends.</summary>
    public void ForceReposition()
    {
        if (!hasValidFirstPassData || !linesCache.valid) return;
        buffers.RecomputeRunWidths();
        UpdateLineWidths();
        PlaceGlyphs();
    }

    void Position()
    {
        // The lines at hand are those of what the last layout has left.
        if (buffers.RestoreCuts()) BreakForLayout(lastSettings.layout.maxWidth, lastSettings.fontSize, lastSettings.enableWordWrap, buffers.cpWidths.Span);
        PlaceGlyphs();
    }

    void PlaceGlyphs()
    {
        LayoutCount++;
        positionsValid = false;
        if (!IsPlain) ForgetPlainPass();
        LayoutText();
        areGlyphsPlaced = plainLinesWidth is not null && buffers.positionedGlyphs.count == buffers.shapedGlyphs.count;
        positionsValid = true;
        layoutComplete?.Invoke();
    }

    void LayoutText()
    {
        var fontSize = lastSettings.fontSize;
        ComputeLineHeights(fontSize, lastSettings.layout);
        var layout = new TextLayout(buffers, lastSettings.layout, FontLineMetrics.Of(fonts.Provider, fontSize), buffers.GetGlyphScale(fontSize))
        {
            FontSize = fontSize,
            TotalHeight = heights.Total,
            EffectiveFirstLineHeight = heights.FirstLine,
            EffectiveLastLineHeight = heights.LastLine,
            BlockOver = heights.ReserveOver,
            BlockUnder = heights.ReserveUnder,
            StartsWithBlock = heights.Stack.StartsText,
            EndsWithBlock = heights.Stack.EndsText,
            HiddenMask = hidden.Mask,
            LineStyle = resolveLineStyle is { HasSubscribers: true } ? resolveLineStyle : null,
            GlyphScaleOfFit = AppliedFit.glyphScale,
            KeepsGlyphs = areGlyphsPlaced,
        };
        areGlyphsPlaced = false; // should a listener throw
        layout.Run();

        LayoutBounds = layout.Bounds;
        ResultWidth = layout.Width;
        ResultHeight = layout.Height;
        // All glyphs of a line have the same top and bottom.
        FirstLineTop = buffers.lines.Span is [{ glyphCount: > 0 } first, ..] ? first.top : 0;
        LastLineBottom = buffers.lines.Span is [.., { glyphCount: > 0 } last] ? buffers.positionedGlyphs[last.glyphStart].bottom : 0;
    }
}
