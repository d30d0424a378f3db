using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Paints one quad: colours, coverage in the third channel and the paint in the fourth.</summary>
static class CoverageQuadOps
{
    /// <summary>Paints a quad of the text's own mesh, as opaque as a face is. Makes only the channels that are needed.</summary>
    public static void Write(GlyphoraMeshGenerator generator, int baseIdx, int faceBaseIdx, in PlacedPaint paint, in LayerCoverage coverage)
    {
        WriteColors(generator.Colors.AsSpan(baseIdx, 4), paint.paint.color, generator, faceBaseIdx);
        if (coverage.IsPlain && paint.IsSolid) return;

        generator.EnsureUvBuffer(2);
        generator.Uvs2.AsSpan(baseIdx, 4).Fill(coverage.Channel);
        if (!paint.IsSolid) generator.EnsureUvBuffer(3);
        if (generator.Uvs3 is { } uvs3) WritePaint(uvs3.AsSpan(baseIdx, 4), generator.Vertices.AsSpan(baseIdx, 4), paint);
    }

    /// <summary>Fades a colour as a face was faded before it was painted.</summary>
    public static void WriteColors(Span<Color32> quad, Color32 color, GlyphoraMeshGenerator generator, int faceBaseIdx)
    {
        for (var i = 0; i < 4; i++) quad[i] = color with { A = (byte)((generator.FaceAlpha(faceBaseIdx + i) * color.A + 127) / 255) };
    }

    public static void WritePaint(Span<Vector4> quad, ReadOnlySpan<Vector3> vertices, in PlacedPaint paint)
    {
        for (var i = 0; i < 4; i++) quad[i] = paint.ChannelAt(vertices[i].X, vertices[i].Y);
    }
}
