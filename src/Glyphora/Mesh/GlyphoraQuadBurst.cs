using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Makes the quads of plain glyphs, nothing else: most of a text's mesh comes from this one loop.</summary>
static class GlyphoraQuadBurst
{
    /// <summary>Room around what a glyph draws, in its heights.</summary>
    public const float SdfPadding = 0.02f;

    /// <summary>Writes four vertices for each glyph: bottom left, top left, top right, bottom right. The quads are square, as tiles are.</summary>
    public static void Build(
        ReadOnlySpan<GlyphQuadInput> inputs, Span<Vector3> vertices, Span<Vector4> uvs0, Span<Vector4> uvs1, Span<Color32> colors, float offX, float offY)
    {
        for (var i = 0; i < inputs.Length; i++)
        {
            ref readonly var glyph = ref inputs[i];
            var side = Math.Max(glyph.aspect, 1);
            var padX = (side - glyph.aspect) * 0.5f + SdfPadding;
            var padY = (side - 1) * 0.5f + SdfPadding;
            var size = glyph.metricsFactor * glyph.glyphH * (side + 2 * SdfPadding);
            var left = GlyphoraMeshGenerator.SnapToStep(glyph.x, glyph.snapStep) + offX + glyph.metricsFactor * (glyph.bearingXNorm - glyph.glyphH * padX);
            var top = offY - GlyphoraMeshGenerator.SnapToStep(glyph.y, glyph.snapStep) + glyph.metricsFactor * (glyph.bearingYNorm + glyph.glyphH * padY);

            var b = 4 * i;
            var quad = vertices.Slice(b, 4);
            quad[0] = new(left, top - size, 0);
            quad[1] = new(left, top, 0);
            quad[2] = new(left + size, top, 0);
            quad[3] = new(left + size, top - size, 0);

            var uv0 = uvs0.Slice(b, 4);
            uv0[0] = new(-padX, -padY, glyph.tileIdx, glyph.glyphH);
            uv0[1] = uv0[0] with { Y = 1 + padY };
            uv0[2] = uv0[1] with { X = glyph.aspect + padX };
            uv0[3] = uv0[2] with { Y = -padY };

            var uv1 = uvs1.Slice(b, 4);
            uv1[0] = uv1[1] = new(glyph.aspect, 0, glyph.cluster, glyph.uv1wBias);
            uv1[2] = uv1[3] = uv1[0] with { W = glyph.uv1wBias + 1 };
            colors.Slice(b, 4).Fill(glyph.color);
        }
    }
}
