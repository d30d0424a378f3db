using System.Numerics;

namespace Halvane;

/// <summary>
/// Draws lines into the mesh of a text. Each is made of the font's underscore: its ends as they are, and its middle drawn out between them.
/// So lines have the edges of letters, and modifiers treat them like letters. All places lie in the mesh, y pointing up.
/// </summary>
static class LineRenderHelper
{
    public const uint UnderscoreCodepoint = '_', BulletCodepoint = '•';

    /// <summary>The least thickness, in font sizes.</summary>
    const float LeastThickness = 0.005f;

    /// <summary>A glyph drawn at a thickness, with its middle at a height.</summary>
    /// <param name="Glyph">What it is made of.</param>
    /// <param name="Thickness">What the glyph's height becomes.</param>
    /// <param name="Y">The middle.</param>
    /// <param name="Margin">Room above and below in the quads, in thicknesses: the shader needs it for the edges.</param>
    public readonly record struct ResolvedLine(DecorationGlyph Glyph, float Thickness, float Y, float Margin)
    {
        /// <summary>
        /// The wave field is no glyph of its font: it lies in the single-channel atlas, with all the room that it can have.
        /// </summary>
        public bool IsShape { get; init; }

        public float HalfHeight => (1 + 2 * Margin) * Thickness / 2;
    }

    /// <summary>A point of a line, and the direction across it there.</summary>
    public readonly record struct LineNode(Vector2 Position, Vector2 Normal)
    {
        public static LineNode Flat(float x, float y) => new(new(x, y), Vector2.UnitY);
    }

    /// <summary>The code point that a line belongs to, and where modifiers see it stand.</summary>
    public readonly record struct LineOwner(int Cluster, float BaselineY, bool IsSemantic = false);

    /// <summary>Draws a rule that is part of the content, as in a table or a fraction. Ranges count it as one of their glyphs.</summary>
    /// <param name="generator">The text's mesh.</param>
    /// <param name="fonts">The text's fonts.</param>
    /// <param name="startX">The left end.</param>
    /// <param name="endX">The right end.</param>
    /// <param name="y">The middle of the line.</param>
    /// <param name="cluster">The code point that the line belongs to.</param>
    /// <param name="varHash">The instance of the font.</param>
    /// <param name="thickness">How thick it is.</param>
    public static void DrawSemanticLine(
        GlyphoraMeshGenerator generator, GlyphoraFontProvider fonts, float startX, float endX, float y, int cluster, long varHash, float thickness)
    {
        if (!(startX < endX) || DecorationGlyph.Find(generator, fonts, UnderscoreCodepoint, varHash) is not { } glyph) return;
        if (glyph.SnapStep is > 0 and var step) (startX, endX) = (generator.SnapX(startX, step), generator.SnapX(endX, step));
        if (startX < endX && TryResolveLine(generator, glyph, y, thickness, 0, out var line))
            DrawRule(generator, line, new(startX, line.Y), new(endX, line.Y), Vector2.UnitY, new(cluster, line.Y, IsSemantic: true));
    }

    /// <summary>As <see cref="DrawSemanticLine"/>, from the top down.</summary>
    public static void DrawVerticalSemanticLine(
        GlyphoraMeshGenerator generator, GlyphoraFontProvider fonts, float x, float topY, float bottomY, int cluster, long varHash, float thickness)
    {
        if (DecorationGlyph.Find(generator, fonts, UnderscoreCodepoint, varHash) is not { } glyph) return;
        var (line, step) = (Resolve(generator, glyph, topY, thickness), glyph.SnapStep);
        if (step > 0)
        {
            x = generator.SnapX(x - line.Thickness / 2, step) + line.Thickness / 2;
            (topY, bottomY) = (generator.SnapY(topY, step), generator.SnapY(bottomY, step));
        }
        if (bottomY < topY && generator.IsLocalBandVisible(bottomY, topY))
            DrawRule(generator, line, new(x, topY), new(x, bottomY), Vector2.UnitX, new(cluster, topY, IsSemantic: true));
    }

    /// <summary>False when nothing of the line is seen, even so many thicknesses further up and down.</summary>
    public static bool TryResolveLine(GlyphoraMeshGenerator generator, in DecorationGlyph glyph, float y, float thickness, float bandExpand, out ResolvedLine line)
    {
        line = Resolve(generator, glyph, y, thickness);
        var reach = (bandExpand + 1) * line.Thickness;
        return generator.IsLocalBandVisible(line.Y - reach, line.Y + reach);
    }

    /// <summary>The wave that swings about a line. False until its field is in the atlas.</summary>
    public static bool TryResolveWave(GlyphoraMeshGenerator generator, in ResolvedLine bar, out ResolvedLine wave)
    {
        wave = default;
        var key = WaveField.Key(bar.Glyph.Font.FontDataHash);
        if (!GlyphAtlas.TryGetExistingInstance(GlyphoraRenderMode.SDF, out var atlas) || !atlas.TryGetEntry(key, out var entry) || !entry.HasTile)
            return false;
        generator.TrackFieldKey(key);
        wave = new(bar.Glyph with { Entry = entry, Aspect = WaveField.Aspect }, WaveField.BandHeight * bar.Thickness, bar.Y, DecorationGlyph.Pad) { IsShape = true };
        return true;
    }

    /// <summary>On the main thread, once the text's glyphs are in the atlas.</summary>
    public static void FileWave(GlyphoraFontProvider fonts)
    {
        if (DecorationGlyph.FontFor(fonts, UnderscoreCodepoint) is { } font
            && font.GlyphLookupTable.TryGetValue(GlyphAtlas.MakeKey(font.DefaultVarHash48, font.GetGlyphIndexForUnicode(UnderscoreCodepoint)), out var underscore))
            WaveField.Ensure(font.FontDataHash, underscore.metrics.height, font.UnitsPerEm);
    }

    // What follows leaves its quad as the generator's face: the caller paints it and gives it a layer.

    /// <summary>Shows a stretch of the glyph's width between two places of a line.</summary>
    public static void DrawSpan(
        GlyphoraMeshGenerator generator, in ResolvedLine line, float startX, float endX, (float From, float To) u, in LineOwner owner, in QuadClip clip = default) =>
        DrawRibbon(generator, line, LineNode.Flat(startX, line.Y), LineNode.Flat(endX, line.Y), u, owner, clip);

    /// <summary>The same between any two points.</summary>
    public static void DrawRibbon(
        GlyphoraMeshGenerator generator, in ResolvedLine line, LineNode a, LineNode b, (float From, float To) u, in LineOwner owner, in QuadClip clip = default)
    {
        var (step, y) = (line.Glyph.SnapStep, line.Y);
        WriteQuad(generator, line, step > 0 ? Snapped(a) : a, step > 0 ? Snapped(b) : b, u, owner, clip);

        LineNode Snapped(LineNode node) =>
            node with { Position = new(generator.SnapX(node.Position.X, step), y + GlyphoraMeshGenerator.SnapToStep(node.Position.Y - y, step)) };
    }

    /// <summary>Draws a whole glyph, so high. False when it isn't seen.</summary>
    public static bool DrawDot(GlyphoraMeshGenerator generator, in DecorationGlyph bullet, Vector2 center, float size, in LineOwner owner)
    {
        var half = new Vector2(size * bullet.Aspect, size) / 2;
        if (bullet.SnapStep is > 0 and var step)
            center = new Vector2(generator.SnapX(center.X - half.X, step), generator.SnapY(center.Y - half.Y, step)) + half;
        if (!generator.IsLocalBandVisible(center.Y - half.Y, center.Y + half.Y)) return false;
        var reach = half.X + size * DecorationGlyph.Pad;
        WriteQuad(
            generator, new(bullet, size, center.Y, DecorationGlyph.Pad), LineNode.Flat(center.X - reach, center.Y), LineNode.Flat(center.X + reach, center.Y),
            bullet.Whole, owner, default);
        return true;
    }

    static ResolvedLine Resolve(GlyphoraMeshGenerator generator, in DecorationGlyph glyph, float y, float thickness)
    {
        thickness = Math.Max(thickness, generator.FontSize * LeastThickness);
        if (glyph.SnapStep is > 0 and var step)
        {
            thickness = Math.Max(step, GlyphoraMeshGenerator.SnapToStep(thickness, step));
            y = generator.SnapY(y - thickness / 2, step) + thickness / 2;
        }
        return new(glyph, thickness, y, (Math.Max(glyph.Aspect, 1) - 1) / 2 + DecorationGlyph.Pad);
    }

    static void DrawRule(GlyphoraMeshGenerator generator, in ResolvedLine line, Vector2 start, Vector2 end, Vector2 normal, in LineOwner owner)
    {
        var (glyph, length) = (line.Glyph, Vector2.Distance(start, end));
        var capLength = Math.Min(glyph.CapWidthPerThickness * line.Thickness, length / 2);
        var cap = (end - start) / length * capLength;
        var (first, last) = (new LineNode(start + cap, normal), new LineNode(end - cap, normal));
        WriteQuad(generator, line, new(start, normal), first, glyph.LeftCap, owner, default);
        if (capLength < length / 2) WriteQuad(generator, line, first, last, glyph.Middle, owner, default);
        WriteQuad(generator, line, last, new(end, normal), glyph.RightCap, owner, default);
    }

    static void WriteQuad(
        GlyphoraMeshGenerator generator, in ResolvedLine line, LineNode a, LineNode b, (float From, float To) u, in LineOwner owner, in QuadClip clip)
    {
        generator.EnsureCapacity(4, 6);
        var (face, glyph) = (generator.vertexCount, line.Glyph);
        generator.vertexCount += 4;
        for (var i = 0; i < 4; i++)
        {
            var (node, isTop) = (i < 2 ? a : b, i is 1 or 2);
            generator.Vertices[face + i] = new(node.Position + node.Normal * (isTop ? line.HalfHeight : -line.HalfHeight), 0);
            generator.Uvs0[face + i] = new(i < 2 ? u.From : u.To, isTop ? 1 + line.Margin : -line.Margin, glyph.Entry.handle, glyph.Height);
            generator.Uvs1[face + i] = new(glyph.Aspect, 0, owner.Cluster, line.IsShape ? 0 : generator.Uv1wBias(glyph.Font));
            generator.Colors[face + i] = generator.defaultColor;
        }

        (generator.font, generator.fontMetricFactor) = (glyph.Font, glyph.MetricsFactor);
        (generator.cursorX, generator.baselineY, generator.height) = (a.Position.X, owner.BaselineY, 2 * line.HalfHeight);
        (generator.currentCluster, generator.faceBaseIdx, generator.isVirtualGlyph) = (owner.Cluster, face, true);
        generator.ResetPerGlyphState();
        generator.StashSnapStep(face, glyph.SnapStep);
        // Effects widen the ends of a line outward only: its middle has effects of its own.
        if (u == glyph.LeftCap) generator.StashFieldClip(face, new(ClipLine.OpenLeft, ClipLine.Upright(u.To)));
        else if (u == glyph.RightCap) generator.StashFieldClip(face, new(ClipLine.Upright(u.From), ClipLine.OpenRight));
        else generator.ClipQuad(face, clip);
        if (owner.IsSemantic)
        {
            generator.InvokeGlyphModifiersAndComplete(-1);
            if (!generator.FaceTakenOver) generator.AddSdfQuad(generator.claimedFillSequence, face, generator.claimedFillBlend);
        }
        else generator.InvokeGlyphModifiers();

        if (line.IsShape) return;
        generator.RequestTierUpgradeIfNeeded(
            GlyphAtlas.MakeKey(glyph.VarHash, glyph.Index), glyph.Index, glyph.Entry, glyph.Font, glyph.VarHash, null, glyph.Height);
    }
}
