/*
 * Draws a tatweel glyph from the atlas across a gap between joined letters. Draw checks that there
 * is a gap, a glyph and a filed tile, then works out the padded box of the stroke from the glyph's
 * metrics. A short gap gets one quad with the whole glyph; a longer one gets two ends in their own
 * proportions and a stretched middle. The local Emit writes each quad and takes it through the
 * generator's per-glyph steps, so that modifiers act on it as on a letter.
 */
namespace Halvane;

/// <summary>The stroke between two joined letters that stand apart: the font's tatweel, its ends as they are and its middle drawn out.</summary>
static class Kashida
{
    public const uint Tatweel = 0x640;

    const float Pad = GlyphoraMeshGenerator.DefaultSdfPadding;
    const float LeastGap = 0.01f;

    /// <summary>Fills the gap beside a letter, between two places in the mesh. It stays empty where the letter's font has no tatweel.</summary>
    public static void Draw(
        GlyphoraMeshGenerator generator, GlyphoraBuffers buffers, GlyphoraFontProvider fonts, in PositionedGlyph letter, float startX, float endX)
    {
        // Glyph index 0 means that the font lacks the character.
        if (endX <= startX + LeastGap || fonts.GetFont(letter.fontId) is not { } font || font.GetGlyphIndexForUnicode(Tatweel) is not (> 0 and var glyph)) return;
        var varHash = buffers.ResolveVarHash48(letter.fontId, font);
        var key = GlyphAtlas.MakeKey(varHash, glyph);
        ref var filed = ref GlyphAtlas.GetInstance(generator.RenderMode).TryGetEntryRef(key, out var isFiled);
        if (!isFiled || !filed.HasTile || filed.metrics.height <= 0) return;
        // Emit needs these copies, since a local function can't capture a ref local or an in
        // parameter.
        var (entry, ink, cluster) = (filed, filed.metrics, letter.cluster);
        generator.TrackGlyphKey(key);

        var form = LetterForm.At(cluster, buffers, fonts, letter.fontId, generator.FontSize);
        var unit = form.Scale * fonts.MetricScale(font, generator.FontSize);
        var (height, aspect, baseline) = (unit * ink.height, ink.width / ink.height, generator.offsetY - letter.y + form.Rise);
        var left = startX + unit * ink.horizontalBearingX - Pad * height;
        // The glyph is placed so that its advance ends at endX; the ink's overhang past the
        // advance, often negative for bearings, and the padding are then added.
        var right = endX + unit * (ink.horizontalBearingX + ink.width - ink.horizontalAdvance) + Pad * height;
        var top = baseline + unit * ink.horizontalBearingY + Pad * height;
        var bottom = top - (1 + 2 * Pad) * height;
        // Half of the glyph's padded width. Two caps make exactly its natural size, so anything
        // narrower is squeezed into a single quad.
        var cap = (aspect / 2 + Pad) * height;
        if (right - left < 2 * cap)
        {
            Emit(left, right, -Pad, aspect + Pad, QuadClip.None);
            return;
        }
        var (first, last) = (ClipLine.Upright(left + cap), ClipLine.Upright(right - cap));
        Emit(left, first.at, -Pad, aspect / 2, QuadClip.Until(first));
        // Both u values are the same, so the middle repeats the glyph's central column over its
        // whole length and the ends keep their shape.
        Emit(first.at, last.at, aspect / 2, aspect / 2, new(first, last));
        Emit(last.at, right, aspect / 2, aspect + Pad, QuadClip.From(last));

        void Emit(float from, float to, float uFrom, float uTo, in QuadClip clip)
        {
            generator.EnsureCapacity(4, 6);
            var (index, glyphH) = (generator.vertexCount, ink.height / font.UnitsPerEm);
            generator.vertexCount += 4;
            for (var i = 0; i < 4; i++)
            {
                // The corners run bottom left, top left, top right, bottom right.
                var (isRight, isTop) = (i >= 2, i is 1 or 2);
                generator.Vertices[index + i] = new(isRight ? to : from, isTop ? top : bottom, 0);
                generator.Uvs0[index + i] = new(isRight ? uTo : uFrom, isTop ? 1 + Pad : -Pad, entry.handle, glyphH);
                generator.Uvs1[index + i] = new(aspect, 0, cluster, generator.Uv1wBias(font) + (isRight ? 1 : 0));
                generator.Colors[index + i] = generator.defaultColor;
            }
            (generator.font, generator.fontMetricFactor) = (font, unit * font.UnitsPerEm);
            (generator.cursorX, generator.baselineY, generator.height) = (from, baseline, top - bottom);
            (generator.currentCluster, generator.faceBaseIdx, generator.isVirtualGlyph) = (cluster, index, true);
            // The state of the current glyph is set and reset before the modifiers run, and
            // FaceTakenOver is read only after them, because they may draw the face themselves.
            generator.ResetPerGlyphState();
            generator.StashSnapStep(index, GlyphoraMeshGenerator.PixelSnapStep(font, generator.fontMetricFactor));
            generator.ClipQuad(index, clip);
            generator.InvokeGlyphModifiersAndComplete(-1);
            if (!generator.FaceTakenOver) generator.AddSdfQuad(generator.claimedFillSequence, index, generator.claimedFillBlend);
            generator.RequestTierUpgradeIfNeeded(key, glyph, entry, font, varHash, null, glyphH);
        }
    }
}
