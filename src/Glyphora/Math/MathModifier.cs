/*
 * Typesets formulas in the place of their placeholder characters. Applying the ranges collects
 * entries; once the text is shaped, OnShaped parses and lays out each entry and gives its
 * placeholder the width of the formula. The line stages then read these layouts to reserve height
 * and to align displayed formulas. Before the mesh is generated the layouts become virtual glyphs
 * and rules, and the rules are drawn after the main pass. Layouts are measured at layoutFontSize,
 * from which the later stages scale, and their pooled buffers are held until DropLayouts returns
 * them.
 */
using Zarnock.Engine;

namespace Halvane;

public enum MathMode : byte { Inline, Display }

/// <summary>
/// Sets the formulas that a <see cref="MathParseRule"/> finds. Each is set once, when its text is shaped, and scaled from then on. One with a command that isn't
/// known, as "\mathbb", or an argument without braces shows its source in a frame.
/// </summary>
[TypeGroup("Inline"), TypeDescription("Typesets formulas from MathParseRule with an OpenType MATH font.")]
public partial class MathModifier : StageModifier
{
    const int MaxReportedFormulas = 64;

    /// <summary>Others are to find the placeholders as wide, and their lines as aligned, as the formulas want.</summary>
    const int EarlyOrder = -1000;

    [StateProperty(nameof(MarkTextDirty))] GlyphoraFont? mathFont;

    /// <summary>The style of the formulas that stand within a line.</summary>
    [StateProperty(nameof(MarkTextDirty))] MathMode mode;

    PooledBuffer<FormulaEntry> entries;
    PooledBuffer<FormulaLayout> layouts;
    PooledBuffer<MathRulePlacement> rules;
    /// <summary>
    /// One list serves all formulas in turn, so its content is good only from Parse to the layout
    /// that follows.
    /// </summary>
    MathNodeList nodes;
    HashSet<string>? reportedFormulas;
    /// <summary>
    /// The size at which the present layouts were measured. Laid out at 32 and shown at 16, a
    /// formula gets half its measures.
    /// </summary>
    float layoutFontSize;

    GlyphoraMathGlyphProvider? glyphProvider;
    GlyphoraFontProvider? providerOwner;
    GlyphoraFont.Core? providerFont;
    /// <summary>
    /// Belongs to the present glyph provider and is loaded again whenever that is replaced.
    /// </summary>
    MathFontMetrics cachedMetrics;

    /// <summary>Shaping may happen on another thread, which must not touch the asset.</summary>
    (string? Name, GlyphoraFont.Core? Core)? preparedMathFont;

    readonly record struct FormulaEntry(string Formula, int Cluster, bool Display);

    readonly record struct FormulaLayout(int Cluster, bool Display, MathLayoutResult Layout);

    protected internal override void PrepareForParallel()
    {
        base.PrepareForParallel();
        // Null means that no font is set, while a null Core means a font without runtime data.
        // CreateContext reports the two differently, and only if there is a formula to set.
        preparedMathFont = mathFont is null ? null : (mathFont.Name, mathFont.Runtime);
    }

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        Listen(processor.Shaped, OnShaped, ModifierTurn.Media);
        Listen(processor.OnCalculateLineHeight, OnCalculateLineHeight);
        Listen(processor.OnResolveLineStyle, OnResolveLineStyle, EarlyOrder);
        Listen(Owner!.BeforeGenerateMesh, OnBeforeGenerateMesh);
        Listen(generator.onMainPassComplete, OnMainPassComplete);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        DropLayouts();
        entries.Clear();
        rules.FakeClear();
        DisposeGlyphProvider();
    }

    protected override void OnDestroy()
    {
        // The layouts' own buffers go first, since they can be reached only through the list that
        // is returned next.
        DropLayouts();
        entries.Return();
        layouts.Return();
        nodes.Return();
        rules.Return();
        DisposeGlyphProvider();
    }

    protected override void BeforeApply() => entries.Clear();

    protected override void OnApply(in RangeApplyContext context)
    {
        var hasRole = context.Payload.TryGet<MathRangeRole>(out var role);
        // The delimiters around a displayed formula carry this role and hold nothing to set. Past
        // this line a role can only mean a displayed formula.
        if (hasRole && role == MathRangeRole.Break) return;
        // A missing value passes if the parameters mark it as opaque, and then counts as an empty
        // formula.
        if (context.PrimaryValue is null && !context.Parameters.HasOpaquePrimary)
            throw new InvalidOperationException("MathModifier requires formula data from MathParseRule.");
        // In an editor the style may be put on a text. Once that is written as markup it's a formula.
        var start = context.Segment.Range.start;
        if (Buffers!.codepoints[start] == UnicodeData.ObjectReplacementCharacter) entries.Add(new(context.PrimaryValue ?? "", start, Display: hasRole));
    }

    void OnShaped()
    {
        DropLayouts();
        // Without formulas no context is created, so a text that has none needs no math font.
        if (entries.count == 0)
        {
            DisposeGlyphProvider();
            return;
        }
        try
        {
            var ctx = CreateContext();
            foreach (var (formula, cluster, display) in entries.Span)
            {
                Parse(formula);
                // A displayed formula has the display style whatever the mode; the mode decides
                // only for those within a line.
                ctx.style = display || mode == MathMode.Display ? MathStyle.Display : MathStyle.Text;
                var layout = new MathLayoutEngine().Layout(nodes, ctx, glyphProvider!, formula);
                // Stored before the steps below, which may throw: the catch can return only
                // buffers that are in the list.
                layouts.Add(new(cluster, display, layout));
                RequestLayoutGlyphs(layout.buffer);
                ReplacePlaceholder(cluster, layout.width);
            }
        }
        catch
        {
            // After a failure the later stages find no layouts at all, rather than those of the
            // first few formulas.
            DropLayouts();
            throw;
        }
    }

    MathLayoutContext CreateContext()
    {
        var (name, font) = preparedMathFont ?? throw new InvalidOperationException("MathModifier requires a math font.");
        if (font is null) throw new InvalidOperationException($"Math font '{name}' has no runtime font data.");
        if (font.IsColor) throw new InvalidOperationException($"Math font '{font.Name}' must be an outline font, not a color font.");
        if (font.UnitsPerEm < 1) throw new InvalidOperationException($"Math font '{font.Name}' has an invalid units-per-em value.");

        var (fonts, fontId) = (Owner!.FontProvider!, GlyphoraFontProvider.GetFontId(font));
        // This registers the font with the provider, so it comes before the metric scale is asked
        // for by font id.
        EnsureGlyphProvider(fonts, font, fontId);
        layoutFontSize = Buffers!.shapingFontSize;
        // The pattern also turns away NaN, for which both comparisons are false. The size is a
        // divisor later on.
        if (layoutFontSize is not (> 0 and < float.PositiveInfinity)) throw new InvalidOperationException("Math layout requires a finite positive font size.");
        var unitScale = fonts.MetricScale(fontId, 1);
        if (unitScale is not (> 0 and < float.PositiveInfinity)) throw new InvalidOperationException($"Math font '{font.Name}' has an invalid metric scale.");
        return new()
        {
            fontSize = layoutFontSize, fontId = fontId, unitsPerEm = font.UnitsPerEm, unitScale = unitScale, pixelScale = unitScale * layoutFontSize,
            metrics = cachedMetrics,
        };
    }

    /// <summary>What is no formula shows its source, in a frame.</summary>
    void Parse(string formula)
    {
        try
        {
            MathParser.Parse(formula, ref nodes);
        }
        catch (FormatException error)
        {
            ReportUnparsedFormula(formula, error);
            // The failed parse may have left nodes behind. The frame is the whole source as text,
            // with a bar below, a bar above and a vertical stroke at either side.
            nodes.Clear();
            var lined = nodes.AddBar(nodes.AddBar(nodes.AddText(0, formula.Length), underbar: true), underbar: false);
            nodes.root = nodes.AddDelimiter(lined, '|', '|');
        }
    }

    void ReportUnparsedFormula(string formula, FormatException error)
    {
        reportedFormulas ??= [];
        if (reportedFormulas.Contains(formula)) return;
        // Emptying the full set bounds its memory; the price is that a formula warned of earlier
        // may be warned of again.
        if (reportedFormulas.Count >= MaxReportedFormulas) reportedFormulas.Clear();
        if (reportedFormulas.Add(formula)) Log.Warning($"[MathModifier] {error.Message} The formula shows its source text.");
    }

    void RequestLayoutGlyphs(in MathBoxBuffer buffer)
    {
        var text = Buffers!;
        // Must cover the same kinds of boxes that MathLayoutResult emits, or a glyph would be
        // placed without having been requested. Rules ask for the underscore, since that is what
        // their lines are drawn with.
        foreach (ref readonly var box in buffer.boxes.Span)
        {
            if (box.type == MathBoxType.Glyph) text.RequestVirtualGlyph(box.fontId, (uint)box.glyphId, 0);
            else if (box.type == MathBoxType.Rule) text.RequestVirtualCodepoint(LineRenderHelper.UnderscoreCodepoint);
            else if (box.IsDelimiterGlyph) text.RequestVirtualGlyph(box.delimiterFontId, (uint)box.delimiterGlyphId, 0);
            else if (box.type == MathBoxType.Delimiter)
                foreach (var part in buffer.PartsOf(box)) text.RequestVirtualGlyph(box.delimiterFontId, (uint)part.glyphId, 0);
        }
    }

    /// <summary>Makes it an empty glyph as wide as its formula.</summary>
    void ReplacePlaceholder(int cluster, float width)
    {
        var isShaped = false;
        // The first glyph of the cluster takes the whole width and any other gets none: for a
        // width of 30, two glyphs advance by 30 and 0. Otherwise the formula's room would be
        // counted twice.
        foreach (ref var glyph in Buffers!.shapedGlyphs.Span)
        {
            if (glyph.cluster != cluster) continue;
            (glyph.glyphId, glyph.advanceX, glyph.offsetX, glyph.offsetY) = (ShapedGlyph.NoGlyph, isShaped ? 0 : width, 0, 0);
            isShaped = true;
        }
        var hidden = Buffers.PrepareHiddenClusters();
        // What is folded away is not shaped at all.
        if (isShaped || HiddenClusterBits.IsHidden(hidden, cluster, HiddenClusterBits.Collapse)) hidden[cluster] |= HiddenClusterBits.Replacement;
        else throw new InvalidOperationException($"Math placeholder at cluster {cluster} was not shaped.");
    }

    void OnCalculateLineHeight(ref LineHeightContext line)
    {
        if (layouts.count == 0) return;
        Owner!.FontProvider!.GetLineMetrics(line.fontSize, out var ascender, out var descender, out _);
        // Starting from zero, a formula can only add room to its line. Several in one line share
        // the largest excess rather than adding theirs up.
        var (over, under) = (0f, 0f);
        foreach (var (cluster, _, layout) in layouts.Span)
        {
            if (cluster < line.startCluster || cluster >= line.endCluster || Processor.IsLeftOut(cluster)) continue;
            var form = FormAt(cluster, line.fontSize);
            var scale = line.fontSize / layoutFontSize * form.Scale;
            // A height of 20 laid out at 32 becomes 40 in a line of size 64 with a letter scale of
            // 1. Over an ascender of 30 and without a rise, that asks for 10 more. A rise adds
            // above and takes away below.
            over = Math.Max(over, layout.height * scale + form.Rise - ascender);
            under = Math.Max(under, layout.depth * scale - form.Rise - Math.Abs(descender));
        }
        if (over > 0 || under > 0) Processor.ReserveLineSpace(line.lineIndex, over, under);
    }

    void OnResolveLineStyle(ref LineStyleContext line)
    {
        // One that is too wide is cut at its end: nobody can read on from the middle.
        var alignment = line.free < 0 ? HorizontalAlignment.Left : HorizontalAlignment.Center;
        // One displayed formula sets the alignment of its whole line; inline formulas leave it as
        // it was. The end cluster is exclusive.
        foreach (var (cluster, display, _) in layouts.Span)
            if (display && cluster >= line.startCluster && cluster < line.endCluster) line.alignment = alignment;
    }

    void OnBeforeGenerateMesh()
    {
        // Done even when there are no layouts, or the rules of the last mesh would be drawn again.
        rules.FakeClear();
        var text = Buffers!;
        foreach (var (cluster, _, layout) in layouts.Span)
        {
            if (text.IsHidden(cluster)) continue;
            foreach (ref readonly var glyph in text.positionedGlyphs.Span)
            {
                if (glyph.cluster != cluster) continue;
                var form = FormAt(cluster, Owner!.CurrentFontSize);
                // The text's y points down, so subtracting the rise lifts the formula. The letter
                // scale goes into both sizes: with a layout size of 32 and a scale of 0.5 the base
                // is 64, so a box of size 32 gets glyph scale 0.5, in step with the halved
                // positions.
                layout.CollectRenderData(
                    ref text.virtualPositionedGlyphs, ref rules, glyph.left, glyph.y - form.Rise, cluster, layoutFontSize / form.Scale,
                    text.GetGlyphScale(Owner.CurrentFontSize) * form.Scale, Generator.XScaleAt(cluster));
                // The first glyph of the cluster marks the place. Going on would draw the formula
                // once more for each further glyph.
                break;
            }
        }
    }

    void OnMainPassComplete()
    {
        if (rules.count == 0) return;
        var (generator, fonts) = (Generator, Owner!.FontProvider!);
        var fontId = fonts.FindFontForCodepoint((int)LineRenderHelper.UnderscoreCodepoint);
        // Glyph index 0 stands for a missing glyph, so a font that was found may still be unable
        // to draw the line.
        if (fonts.GetFont(fontId) is not { } font || font.GetGlyphIndexForUnicode(LineRenderHelper.UnderscoreCodepoint) == 0)
            throw new InvalidOperationException("No font can render mathematical rule lines.");
        var varHash = Buffers!.variationMap?.TryGetValue(fontId, out var variation) == true ? variation.varHash48 : font.DefaultVarHash48;
        // Rules are in text coordinates with y pointing down, hence the offset is added to x but y
        // is subtracted from it.
        foreach (var rule in rules.Span)
            LineRenderHelper.DrawSemanticLine(
                generator, fonts, generator.offsetX + rule.startX, generator.offsetX + rule.endX, generator.offsetY - rule.centerY,
                rule.cluster, varHash, rule.thickness);
    }

    /// <summary>How large and how high the letters around a formula are.</summary>
    LetterForm FormAt(int cluster, float fontSize) => LetterForm.At(cluster, Buffers!, Owner!.FontProvider!, Buffers!.FontIdForCluster(cluster), fontSize);

    void DropLayouts()
    {
        foreach (var (_, _, layout) in layouts.Span) layout.buffer.Return();
        // Emptying the list keeps a second call, as when OnDestroy follows OnDisable, from
        // returning a buffer twice.
        layouts.Clear();
    }

    void EnsureGlyphProvider(GlyphoraFontProvider fonts, GlyphoraFont.Core font, int fontId)
    {
        // The provider is kept only while it is current and both its owner and its font are the
        // same; then the cached metrics hold as well.
        if (glyphProvider is { IsCurrent: true } && providerOwner == fonts && providerFont == font) return;
        DisposeGlyphProvider();
        fonts.RegisterFont(fontId, font);
        glyphProvider = new(fonts, Processor, fontId);
        try
        {
            // Owner and font are recorded only once the metrics are loaded. If loading throws, the
            // provider is disposed, so the next attempt starts afresh instead of reusing one
            // without metrics.
            cachedMetrics = glyphProvider.LoadMetrics();
            (providerOwner, providerFont) = (fonts, font);
        }
        catch
        {
            DisposeGlyphProvider();
            throw;
        }
    }

    void DisposeGlyphProvider()
    {
        glyphProvider?.Dispose();
        (glyphProvider, providerOwner, providerFont) = (null, null, null);
    }
}
