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

    /// <summary>The steps of each rolling code point.</summary>
    PooledBuffer<float> steps;

    /// <summary>The glyphs of all wheels, as they follow each other in the mesh from the first one on: how far each hangs below the window.</summary>
    PooledBuffer<float> drops;
    int firstDrawn;
    float bandTop;

    public readonly record struct Range(TextRange Text, float Spread, float Roll);

    private protected override byte HiddenBit => HiddenClusterBits.Rolling;
    private protected override string? Substitutes => wheel;
    private protected override TextRange TextOf(in Range range) => range.Text;

    private protected override Range Resolve(TextRange text, in RangeApplyContext context) =>
        new(text, Param.Spread.Resolve(this, context), Param.Roll.Resolve(this, context));

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
    {
        Listen(Owner!.BeforeGenerateMesh, BeginMesh, ModifierTurn.HideText);
        base.ListenToStages(processor, generator);
        // The wheel is cut where it stands, before others move it.
        Listen(generator.onGlyph, OnGlyph, GlyphoraMeshGenerator.GlyphIntrinsicOrder);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        steps.Return();
        drops.Return();
    }

    void BeginMesh()
    {
        drops.FakeClear();
        steps.SetCount(Buffers!.codepoints.count);
    }

    int WheelIndex(int codepoint) => codepoint <= char.MaxValue ? wheel!.IndexOf((char)codepoint) : -1;

    private protected override void HideCharacters(in Range range)
    {
        if (range.Roll == 0) return;
        for (int i = range.Text.start, rolling = 0; i < range.Text.End; i++)
        {
            if (WheelIndex(Buffers!.codepoints[i]) < 0 || Math.Abs(range.Roll) - range.Spread * rolling++ is not (> 0 and var left)) continue;
            steps[i] = MathF.CopySign(left, range.Roll);
            Hide(i);
        }
    }

    private protected override void Substitute(in PositionedGlyph glyph, Vector2 pen)
    {
        var (size, buffers) = (Owner!.CurrentFontSize, Buffers!);
        if (drops.count == 0) (firstDrawn, bandTop) = (buffers.positionedGlyphs.count + buffers.virtualPositionedGlyphs.count, MeasureWheelBand(size));
        var position = WheelIndex(buffers.codepoints[glyph.cluster]) - steps[glyph.cluster];
        var passed = (int)MathF.Floor(position);
        for (var step = passed; step <= passed + 1; step++)
        {
            if (size * (position - step) is var drop && Math.Abs(drop) >= bandTop + BandPad * size) continue;
            Draw(wheel![(step % wheel.Length + wheel.Length) % wheel.Length], glyph, pen);
            if (buffers.positionedGlyphs.count + buffers.virtualPositionedGlyphs.count > firstDrawn + drops.count) drops.Add(drop);
        }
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
        var index = generator.currentPositionedIndex - firstDrawn;
        if ((uint)index >= (uint)drops.count) return;
        // The whole wheel stands at the pen of its letter, so that what is done to the letter is done to all of it.
        var (baseline, scale, face) = (generator.baselineY, generator.currentGlyphScale, generator.faceBaseIdx);
        foreach (ref var corner in generator.Vertices.AsSpan(face, 4)) corner.Y -= scale * drops[index];
        var (bottom, top) = (baseline - scale * BandPad * generator.FontSize, baseline + scale * (bandTop + BandPad * generator.FontSize));
        CropColumnY(generator, face, face + 1, bottom, top);
        CropColumnY(generator, face + 3, face + 2, bottom, top);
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
