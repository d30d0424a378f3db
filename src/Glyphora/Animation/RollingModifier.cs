using System.Numerics;

namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 11)]
[TypeDescription("Characters roll on a glyph wheel — odometer digits, split-flap letters; drive Roll toward 0.")]
public sealed partial class RollingModifier : SubstitutingModifier<RollingModifier.Range>
{
    // In font sizes: the room around the window that the wheel is seen through, and its height where no font tells.
    const float BandPad = 0.05f, DefaultBand = 0.72f;

    /// <summary>Steps of the wheel that are still to go; negative ones the other way.</summary>
    [StateProperty(nameof(MarkMeshDirty)), SlotlessParameter] float roll;

    /// <summary>Each character has so many steps less to go than the one before it.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter] float spread = 0.3f;

    /// <summary>Only these characters roll, in this order.</summary>
    [StateProperty(nameof(MarkTextDirty))] string? wheel = "0123456789";

    /// <summary>Of each rolling code point: its steps, and its baseline.</summary>
    PooledBuffer<(float Roll, float Baseline)> cells;

    /// <summary>The added glyphs of the text that are this modifier's.</summary>
    (int First, int End) drawn;
    float bandTop;

    public readonly record struct Range(TextRange Text, float Spread, float Roll);

    private protected override byte HiddenBit => HiddenClusterBits.Rolling;
    private protected override string? Substitutes => wheel;
    private protected override TextRange TextOf(in Range range) => range.Text;

    private protected override Range Resolve(TextRange text, in RangeApplyContext context) =>
        new(text, Param.Spread.Resolve(this, context), Param.Roll.Resolve(this, context));

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        Listen(Owner!.BeforeGenerateMesh, BeginMesh, -1);
        base.ListenToStages(processor, generator);
        // The wheel is cut where it stands, before others move it.
        Listen(generator.onGlyph, OnGlyph, GlyphoraMeshGenerator.GlyphIntrinsicOrder);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        cells.Return();
    }

    void BeginMesh()
    {
        drawn = default;
        cells.SetCount(Buffers!.codepoints.count);
    }

    int WheelIndex(int codepoint) => codepoint <= char.MaxValue ? wheel!.IndexOf((char)codepoint) : -1;

    private protected override void HideCharacters(in Range range)
    {
        if (range.Roll == 0) return;
        for (int i = range.Text.start, rolling = 0; i < range.Text.End; i++)
        {
            if (WheelIndex(Buffers!.codepoints[i]) < 0 || Math.Abs(range.Roll) - range.Spread * rolling++ is not (> 0 and var steps)) continue;
            cells[i].Roll = MathF.CopySign(steps, range.Roll);
            Hide(i);
        }
    }

    private protected override void Substitute(in PositionedGlyph glyph, Vector2 pen)
    {
        var (size, added) = (Owner!.CurrentFontSize, Buffers!.positionedGlyphs.count);
        if (drawn == default) (drawn.First, bandTop) = (added + Buffers.virtualPositionedGlyphs.count, MeasureWheelBand(size));
        cells[glyph.cluster].Baseline = pen.Y;
        var position = WheelIndex(Buffers.codepoints[glyph.cluster]) - cells[glyph.cluster].Roll;
        var passed = (int)MathF.Floor(position);
        for (var step = passed; step <= passed + 1; step++)
            if (size * (position - step) is var drop && Math.Abs(drop) < bandTop + BandPad * size)
                Draw(wheel![(step % wheel.Length + wheel.Length) % wheel.Length], glyph, pen + new Vector2(0, drop));
        drawn.End = added + Buffers.virtualPositionedGlyphs.count;
    }

    /// <summary>How high the highest character of the wheel reaches.</summary>
    float MeasureWheelBand(float size)
    {
        var (fonts, top) = (Owner!.FontProvider!, 0f);
        foreach (var character in wheel!)
            if (fonts.GetFont(fonts.FindFontForCodepoint(character)) is { } font && Shaper.GetGlyphIndex(font, character) is > 0 and var glyph
                && Shaper.TryGetGlyphInk(font, glyph, out var ink)) top = Math.Max(top, ink.yBearing * fonts.MetricScale(font, size));
        return top > 0 ? top : DefaultBand * size;
    }

    void OnGlyph()
    {
        var generator = Generator;
        if (generator.currentPositionedIndex < drawn.First || generator.currentPositionedIndex >= drawn.End) return;
        var (baseline, pad, face) = (generator.offsetY - cells[generator.currentCluster].Baseline, BandPad * generator.FontSize, generator.faceBaseIdx);
        CropColumnY(generator, face, face + 1, baseline - pad, baseline + bandTop + pad);
        CropColumnY(generator, face + 3, face + 2, baseline - pad, baseline + bandTop + pad);
    }

    /// <summary>Cuts one side of a quad, and what it shows with it.</summary>
    static void CropColumnY(GlyphoraMeshGenerator generator, int bottom, int top, float minY, float maxY)
    {
        var (vertices, uvs) = (generator.Vertices, generator.Uvs0);
        var (low, high, lowUv, highUv) = (vertices[bottom].Y, vertices[top].Y, uvs[bottom].Y, uvs[top].Y);
        if (high <= low) return;
        foreach (var corner in (ReadOnlySpan<int>)[bottom, top])
        {
            vertices[corner].Y = Math.Clamp(vertices[corner].Y, minY, maxY);
            uvs[corner].Y = float.Lerp(lowUv, highUv, (vertices[corner].Y - low) / (high - low));
        }
    }
}
