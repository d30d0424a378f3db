using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Draws lines into the mesh of a text. Each is made of the font's underscore: its ends as they are, and its middle drawn out between them. So lines
/// have the edges of letters, and modifiers treat them like letters.
/// </summary>
[Unfinished("draws rules; no waves, dots and bent lines yet")]
static class LineRenderHelper
{
    public const uint UnderscoreCodepoint = '_';

    /// <summary>What a quad shows beyond the glyph's box, in glyph heights.</summary>
    const float Pad = 0.02f;

    /// <summary>The ends take so much of the glyph's width each.</summary>
    const float CapShare = 0.2f;

    /// <summary>The least thickness, in font sizes.</summary>
    const float LeastThickness = 0.005f;

    /// <summary>The underscore of the font that the text has it from.</summary>
    readonly record struct Line(
        GlyphoraFont.Core Font, long VarHash, uint Glyph, GlyphAtlas.GlyphEntry Entry, float MetricsFactor, float GlyphHeight, float Aspect,
        float Thickness, float SnapStep)
    {
        /// <summary>The quad reaches so far beyond the line that the shader has room for its edges.</summary>
        public float Margin => (Math.Max(Aspect, 1) - 1) / 2 + Pad;
        public float HalfHeight => (1 + 2 * Margin) * Thickness / 2;
    }

    /// <param name="generator">The text's mesh.</param>
    /// <param name="fonts">The text's fonts.</param>
    /// <param name="startX">The left end; all places lie in the mesh, y pointing up.</param>
    /// <param name="endX">The right end.</param>
    /// <param name="y">The middle of the line.</param>
    /// <param name="cluster">The code point that the line belongs to.</param>
    /// <param name="varHash">The instance of the font.</param>
    /// <param name="thickness">How thick it is.</param>
    public static void DrawSemanticLine(
        GlyphoraMeshGenerator generator, GlyphoraFontProvider fonts, float startX, float endX, float y, int cluster, long varHash, float thickness)
    {
        if (!(startX < endX) || !TryResolve(generator, fonts, varHash, thickness, out var line)) return;
        if (line.SnapStep > 0) y = generator.SnapY(y - line.Thickness / 2, line.SnapStep) + line.Thickness / 2;
        if (!generator.IsLocalBandVisible(y - line.Thickness, y + line.Thickness)) return;
        var half = new Vector3(0, line.HalfHeight, 0);
        Draw(generator, line, new(startX, y, 0), new(endX, y, 0), half, y, cluster);
    }

    /// <summary>As <see cref="DrawSemanticLine"/>, from the top down.</summary>
    public static void DrawVerticalSemanticLine(
        GlyphoraMeshGenerator generator, GlyphoraFontProvider fonts, float x, float topY, float bottomY, int cluster, long varHash, float thickness)
    {
        if (!(bottomY < topY) || !TryResolve(generator, fonts, varHash, thickness, out var line)) return;
        if (line.SnapStep > 0)
        {
            x = generator.SnapX(x - line.Thickness / 2, line.SnapStep) + line.Thickness / 2;
            (topY, bottomY) = (generator.SnapY(topY, line.SnapStep), generator.SnapY(bottomY, line.SnapStep));
        }
        if (!(bottomY < topY) || !generator.IsLocalBandVisible(bottomY, topY)) return;
        Draw(generator, line, new(x, topY, 0), new(x, bottomY, 0), new(line.HalfHeight, 0, 0), topY, cluster);
    }

    static bool TryResolve(GlyphoraMeshGenerator generator, GlyphoraFontProvider fonts, long varHash, float thickness, out Line line)
    {
        line = default;
        if (fonts.GetFont(fonts.FindFontForCodepoint((int)UnderscoreCodepoint)) is not { } font) return false;
        var glyph = font.GetGlyphIndexForUnicode(UnderscoreCodepoint);
        if (glyph == 0) return false;
        var key = GlyphAtlas.MakeKey(varHash, glyph);
        ref var entry = ref GlyphAtlas.GetInstance(generator.RenderMode).TryGetEntryRef(key, out var isFiled);
        if (!isFiled || !entry.HasTile) return false;
        generator.TrackGlyphKey(key);

        var factor = fonts.MetricScale(font, generator.FontSize) * font.UnitsPerEm;
        var height = entry.metrics.height / font.UnitsPerEm;
        if (height < 1e-6f) return false;
        thickness = Math.Max(thickness, generator.FontSize * LeastThickness);
        var step = GlyphoraMeshGenerator.PixelSnapStep(font, factor);
        if (step > 0) thickness = Math.Max(step, GlyphoraMeshGenerator.SnapToStep(thickness, step));
        line = new(font, varHash, glyph, entry, factor, height, entry.metrics.width / entry.metrics.height, thickness, step);
        return true;
    }

    /// <param name="generator">The mesh.</param>
    /// <param name="line">The line.</param>
    /// <param name="start">Where it begins.</param>
    /// <param name="end">Where it ends.</param>
    /// <param name="half">From its middle to the edge of the quads.</param>
    /// <param name="baseline">Where modifiers see it stand.</param>
    /// <param name="cluster">The code point that it belongs to.</param>
    static void Draw(GlyphoraMeshGenerator generator, in Line line, Vector3 start, Vector3 end, Vector3 half, float baseline, int cluster)
    {
        var (length, cap) = (Vector3.Distance(start, end), CapShare * line.Aspect);
        var capLength = Math.Min((cap + Pad) * line.Thickness, length / 2);
        var direction = (end - start) / length;
        var (first, last) = (start + direction * capLength, end - direction * capLength);
        WriteQuad(generator, line, start, first, half, -Pad, cap, baseline, cluster);
        if (capLength < length / 2) WriteQuad(generator, line, first, last, half, line.Aspect / 2, line.Aspect / 2, baseline, cluster);
        WriteQuad(generator, line, last, end, half, line.Aspect - cap, line.Aspect + Pad, baseline, cluster);
    }

    static void WriteQuad(
        GlyphoraMeshGenerator generator, in Line line, Vector3 start, Vector3 end, Vector3 half, float uvStart, float uvEnd, float baseline, int cluster)
    {
        generator.EnsureCapacity(4, 6);
        var index = generator.vertexCount;
        generator.vertexCount += 4;
        var (vertices, uvs0, uvs1, colors) = (generator.Vertices, generator.Uvs0, generator.Uvs1, generator.Colors);
        (vertices[index], vertices[index + 1], vertices[index + 2], vertices[index + 3]) = (start - half, start + half, end + half, end - half);
        for (var i = 0; i < 4; i++)
        {
            uvs0[index + i] = new(i < 2 ? uvStart : uvEnd, i is 1 or 2 ? 1 + line.Margin : -line.Margin, line.Entry.handle, line.GlyphHeight);
            uvs1[index + i] = new(line.Aspect, 0, 0, generator.Uv1wBias(line.Font));
            colors[index + i] = generator.defaultColor;
        }

        generator.font = line.Font;
        generator.fontMetricFactor = line.MetricsFactor;
        (generator.cursorX, generator.baselineY, generator.height) = (start.X, baseline, 2 * line.HalfHeight);
        (generator.currentCluster, generator.faceBaseIdx, generator.isVirtualGlyph) = (cluster, index, true);
        generator.ResetPerGlyphState();
        generator.StashSnapStep(index, line.SnapStep);
        generator.InvokeGlyphModifiersAndComplete(-1);
        if (!generator.FaceTakenOver) generator.AddSdfQuad(generator.claimedFillSequence, index, generator.claimedFillBlend);
        generator.RequestTierUpgradeIfNeeded(
            GlyphAtlas.MakeKey(line.VarHash, line.Glyph), line.Glyph, line.Entry, line.Font, line.VarHash, null, line.GlyphHeight);
    }
}
