using System.Numerics;

namespace Halvane;

/// <summary>Cuts text like its base, but without dots: it may fade into the cut instead.</summary>
public partial class TruncateModifier : EllipsisModifier
{
    /// <summary>0 cuts without fading.</summary>
    [StateProperty(nameof(MarkFadeDirty)), Unit("px|em")] UnitValue fadeLength = UnitValue.Em(0);

    /// <summary>How far before the cut the text has gone; with a negative one something of it is left there.</summary>
    [StateProperty(nameof(MarkFadeDirty)), Unit("px|em")] UnitValue fadeOffset = UnitValue.Em(0);

    /// <summary>For each code point the cut that it fades into, counted from 1; negative to the right of it. Empty while nothing fades.</summary>
    PooledBuffer<int> clusterCuts;

    // The glyph at hand, as it was before others moved it.
    int fadeCut, fadeQuad;
    float fadeScale;
    Vector4 fadeX;

    protected override bool ShowEllipsis => false;

    float FadeLengthPx => fadeLength.ResolvePx(Owner!.CurrentFontSize);

    void MarkFadeDirty(StateMember member) => MarkRenderDirty(!Cuts.IsEmpty, member);

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        base.ListenToStages(processor, generator);
        Listen(generator.onGlyph, MeasureFade, GlyphoraMeshGenerator.GlyphIntrinsicOrder + 1);
        Listen(generator.onGlyph, ApplyFade, GlyphoraMeshGenerator.GlyphOpacityOrder);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        clusterCuts.Return();
    }

    protected override void MarkCuts()
    {
        CheckUnit(nameof(fadeLength), "px|em", fadeLength.unit);
        CheckUnit(nameof(fadeOffset), "px|em", fadeOffset.unit);
        clusterCuts.SetCount(Cuts.IsEmpty || FadeLengthPx <= 0 ? 0 : Buffers!.codepoints.count);
        if (clusterCuts.count == 0) return;
        clusterCuts.Span.Clear();
        var beside = 0;
        foreach (ref readonly var glyph in Buffers!.positionedGlyphs.Span)
        {
            for (var i = 0; i < Cuts.Length; i++)
            {
                if (!Cuts[i].Line.Contains(glyph.cluster)) continue;
                // A letter that was cut off has no width, but lines below the text may still end at it: it fades like its neighbour.
                var isSeen = glyph.right > glyph.left;
                if (isSeen || Math.Abs(beside) != i + 1) beside = isSeen && (glyph.left + glyph.right) / 2 < Cuts[i].X ? i + 1 : -(i + 1);
                clusterCuts[glyph.cluster] = beside;
                break;
            }
        }
    }

    void MeasureFade()
    {
        var generator = Generator;
        fadeCut = (uint)generator.currentCluster < (uint)clusterCuts.count ? clusterCuts[generator.currentCluster] : 0;
        if (fadeCut == 0) return;
        (fadeQuad, fadeScale) = (generator.faceBaseIdx, generator.currentGlyphScale);
        var quad = generator.Vertices.AsSpan(fadeQuad, 4);
        fadeX = new Vector4(quad[0].X, quad[1].X, quad[2].X, quad[3].X) - new Vector4(generator.cursorX);
    }

    void ApplyFade()
    {
        var generator = Generator;
        if (fadeCut == 0 || generator.faceBaseIdx != fadeQuad) return;
        var toCut = new Vector4(Cuts[Math.Abs(fadeCut) - 1].X - (generator.cursorX - generator.offsetX)) - generator.currentGlyphScale / fadeScale * fadeX;
        var opacity = (Math.Sign(fadeCut) * toCut - new Vector4(fadeOffset.ResolvePx(Owner!.CurrentFontSize))) / FadeLengthPx;
        if (Vector4.LessThanAny(opacity, Vector4.One)) generator.SetOpacityRamp(fadeQuad, opacity);
    }
}
