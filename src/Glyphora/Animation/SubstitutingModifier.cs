using System.Numerics;

namespace Halvane;

/// <summary>Hides characters for a while and draws others in their places. The layout stays that of the real text.</summary>
public abstract class SubstitutingModifier<TRange> : RangeListModifier<TRange>
{
    /// <summary>Which of <see cref="HiddenClusterBits"/> is this kind's.</summary>
    private protected abstract byte HiddenBit { get; }

    /// <summary>The characters that may be drawn.</summary>
    private protected abstract string? Substitutes { get; }

    private protected abstract TextRange TextOf(in TRange range);
    private protected abstract TRange Resolve(TextRange text, in RangeApplyContext context);

    /// <summary>Calls <see cref="Hide"/> for what isn't shown as it is, before each mesh.</summary>
    private protected abstract void HideCharacters(in TRange range);

    /// <summary>Calls <see cref="Draw"/> for the first glyph of a hidden character, whose pen is given.</summary>
    private protected abstract void Substitute(in PositionedGlyph glyph, Vector2 pen);

    /// <summary>What this modifier has hidden, apart from others of its kind; one for each code point.</summary>
    PooledBuffer<bool> hidden;

    private protected bool Hides(int cluster) => (uint)cluster < (uint)hidden.count && hidden[cluster];

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        hidden.FakeClear();
        Listen(Owner!.BeforeGenerateMesh, ShowAll, ModifierTurn.ShowText);
        Listen(Owner.BeforeGenerateMesh, OnBeforeGenerateMesh, ModifierTurn.Substitute);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        hidden.Return();
    }

    protected sealed override void OnApply(in RangeApplyContext context)
    {
        if (Buffers!.Clip(context.Segment.Range) is not { length: > 0 } text || string.IsNullOrEmpty(Substitutes)) return;
        ranges.Add(Resolve(text, context));
        Buffers.SeparateLetters(text);
        foreach (var character in Substitutes) Buffers.RequestVirtualCodepoint(character);
    }

    private protected void Hide(int codepoint)
    {
        hidden[codepoint] = true;
        Buffers!.PrepareHiddenClusters()[codepoint] |= HiddenBit;
    }

    /// <summary>Draws a character as the hidden one would be: as large, and as high.</summary>
    private protected void Draw(char character, in PositionedGlyph instead, Vector2 pen)
    {
        var (size, fonts) = (Owner!.CurrentFontSize, Owner.FontProvider);
        if (!Buffers!.TryResolveInjectedGlyph(fonts, character, instead.cluster, size, out var glyph)) return;
        var form = LetterForm.At(instead.cluster, Buffers, fonts!, instead.fontId, size);
        Buffers.AddVirtualGlyph(glyph, instead, pen.X, pen.Y - form.Rise, form.Scale);
    }

    void ShowAll()
    {
        foreach (ref readonly var range in ranges.Span) Buffers!.ClearHiddenBits(TextOf(range).start, TextOf(range).End, HiddenBit);
    }

    void OnBeforeGenerateMesh()
    {
        var (buffers, last) = (Buffers!, -1);
        hidden.SetCount(buffers.codepoints.count);
        hidden.Span.Clear();
        foreach (ref readonly var range in ranges.Span) HideCharacters(range);
        foreach (ref readonly var glyph in buffers.positionedGlyphs.Span)
        {
            // What is cut off or not yet revealed has no substitute either.
            if (glyph.cluster == last || glyph.shapedGlyphIndex < 0 || !Hides(glyph.cluster) || !buffers.graphemeBreaks[glyph.cluster]
                || buffers.hiddenClusters[glyph.cluster] != HiddenBit) continue;
            last = glyph.cluster;
            SubstituteEach(glyph, buffers.PenOf(glyph, Owner!.CurrentFontSize));
        }
    }

    /// <summary>The characters of a ligature share its width.</summary>
    void SubstituteEach(in PositionedGlyph glyph, Vector2 pen)
    {
        var (buffers, end) = (Buffers!, glyph.cluster + 1);
        while (end < buffers.codepoints.count && Hides(end) && buffers.cpWidths[end] == 0 && buffers.graphemeBreaks[end]
            && !UnicodeData.IsDefaultIgnorable(buffers.codepoints[end])) end++;
        var (count, isRtl) = (end - glyph.cluster, buffers.IsRtlLevelAt(glyph.cluster));
        for (var i = 0; i < count; i++)
        {
            var place = isRtl ? count - 1 - i : i;
            Substitute(glyph with { cluster = glyph.cluster + i }, pen + new Vector2((glyph.right - glyph.left) / count * place, 0));
        }
    }
}
