/*
 * Wraps the raw HarfBuzz calls for managed callers: arrays and spans are pinned during a call, and
 * many methods answer 0 or false for a handle of 0. CreateFont yields a font with its face and
 * blob, from which sub-fonts for variation instances can be made; ShapeRun then shapes text with a
 * font and a reusable buffer. Handles are plain pointers without finalizers, so callers release
 * them through the matching destroy method. The math queries that take a font pass it on
 * unchecked.
 */
using System.Text;

namespace Halvane;

/// <summary>Shaping fonts, buffers and languages, and the questions about glyphs, axes and math that only the shaping engine answers.</summary>
static unsafe partial class HB
{
    /// <summary>
    /// The four directions have HarfBuzz's own numbers, which go to the buffer unchanged.
    /// </summary>
    public const int DIRECTION_LTR = 4;
    public const int DIRECTION_RTL = 5;
    public const int DIRECTION_TTB = 6;
    public const int DIRECTION_BTT = 7;
    /// <summary>
    /// Has characters such as joiners taken out of the result, instead of leaving invisible glyphs
    /// of no width.
    /// </summary>
    public const uint BUFFER_FLAG_REMOVE_DEFAULT_IGNORABLES = 8;
    /// <summary>
    /// Marks a glyph where a line can't be broken before its cluster without shaping both sides
    /// again.
    /// </summary>
    public const uint GLYPH_FLAG_UNSAFE_TO_BREAK = 1;
    /// <summary>
    /// A mask of the three lowest bits, 1 | 2 | 4, and not a flag of its own.
    /// </summary>
    public const uint GLYPH_FLAG_DEFINED = 7;
    public const int HB_MEMORY_MODE_READONLY = 1;
    public const uint HB_OT_MATH_GLYPH_PART_FLAG_EXTENDER = 1;

    /// <summary>An OpenType tag: the first character in the high byte.</summary>
    public static uint MakeTag(char a, char b, char c, char d) => (uint)a << 24 | (uint)b << 16 | (uint)c << 8 | d;

    /// <summary>
    /// A shaping font over the caller's bytes, which must stay where they are until <see cref="DestroyFont"/>. 0 when they are no font.
    /// </summary>
    public static nint CreateFont(nint data, int length, out nint blob, out nint face, out int unitsPerEm, int faceIndex)
    {
        (blob, face, unitsPerEm) = (0, 0, 1000);
        // Leaving here gives handles of 0 and 1000 units per em, so a caller that scales by the
        // units doesn't divide by zero.
        if (data == 0 || length <= 0) return 0;

        // Nothing is copied and no callback is given, hence the rule that the bytes stay put while
        // the font lives.
        blob = GlyphoraNative.gy_hb_blob_create(data, (uint)length, HB_MEMORY_MODE_READONLY, 0, 0);
        if (blob == 0) return 0;
        // A negative index counts as 0, the first face.
        face = GlyphoraNative.gy_hb_face_create(blob, (uint)Math.Max(faceIndex, 0));
        if (face == 0)
        {
            GlyphoraNative.gy_hb_blob_destroy(blob);
            blob = 0;
            return 0;
        }
        unitsPerEm = (int)GlyphoraNative.gy_hb_face_get_upem(face);
        var font = GlyphoraNative.gy_hb_font_create(face);
        // Undoes the earlier steps and zeroes the handles, so a caller can't release them a second
        // time.
        if (font == 0)
        {
            GlyphoraNative.gy_hb_face_destroy(face);
            GlyphoraNative.gy_hb_blob_destroy(blob);
            (face, blob) = (0, 0);
            return 0;
        }
        // Has metrics and character mapping read from the font's own OpenType tables.
        GlyphoraNative.gy_hb_ot_font_set_funcs(font);
        return font;
    }

    public static void DestroyFont(nint font, nint blob, nint face)
    {
        // A font of 0 ends it all, even with a face or blob given; CreateFont has already released
        // both when it returns 0.
        if (font == 0) return;
        GlyphoraNative.gy_hb_font_destroy(font);
        if (face != 0) GlyphoraNative.gy_hb_face_destroy(face);
        if (blob != 0) GlyphoraNative.gy_hb_blob_destroy(blob);
    }

    /// <summary>A font of the same face for one variation instance; released with <see cref="DestroyFontOnly"/>, before its parent.</summary>
    public static nint CreateSubFont(nint parent)
    {
        if (parent == 0) return 0;
        var font = GlyphoraNative.gy_hb_font_create_sub_font(parent);
        // Without functions of its own a sub-font would ask its parent, and its advances and
        // extents would ignore its variations.
        if (font != 0) GlyphoraNative.gy_hb_ot_font_set_funcs(font);
        return font;
    }

    /// <summary>
    /// For sub-fonts: the face and blob belong to the parent and go with DestroyFont.
    /// </summary>
    public static void DestroyFontOnly(nint font)
    {
        if (font != 0) GlyphoraNative.gy_hb_font_destroy(font);
    }

    /// <summary>The first character of each range that a face has, and the one after its last.</summary>
    public static int[] CollectCharacterRanges(nint data, int length, int faceIndex)
    {
        var blob = GlyphoraNative.gy_hb_blob_create(data, (uint)length, HB_MEMORY_MODE_READONLY, 0, 0);
        var face = GlyphoraNative.gy_hb_face_create(blob, (uint)faceIndex);
        var set = GlyphoraNative.hb_set_create();
        GlyphoraNative.hb_face_collect_unicodes(face, set);
        var edges = new List<int>();
        // Starts and excluded ends alternate in rising order: the ranges 32 to 126 and 160 to 255
        // give 32, 127, 160, 256. The walk begins at -1, HarfBuzz's mark for no position yet.
        for (int first = -1, last = -1; GlyphoraNative.hb_set_next_range(set, ref first, ref last) != 0;) edges.AddRange([first, last + 1]);
        GlyphoraNative.hb_set_destroy(set);
        GlyphoraNative.gy_hb_face_destroy(face);
        GlyphoraNative.gy_hb_blob_destroy(blob);
        return [.. edges];
    }

    public static void MakeFaceImmutable(nint face)
    {
        if (face != 0) GlyphoraNative.gy_hb_face_make_immutable(face);
    }

    /// <summary>
    /// HarfBuzz ignores later changes, so SetVariations has to be called before this.
    /// </summary>
    public static void MakeFontImmutable(nint font)
    {
        if (font != 0) GlyphoraNative.gy_hb_font_make_immutable(font);
    }

    /// <summary>
    /// In the font's scale, which HarfBuzz sets to the units per em and nothing here changes.
    /// </summary>
    public static int GetGlyphAdvance(nint font, uint glyph) => font == 0 ? 0 : GlyphoraNative.gy_hb_font_get_glyph_h_advance(font, glyph);

    public static bool TryGetGlyphExtents(nint font, uint glyph, out hb_glyph_extents_t extents)
    {
        // Stays all zeros when the font is 0, so extents is defined even when the result is false.
        hb_glyph_extents_t read = default;
        var found = font != 0 && GlyphoraNative.gy_hb_font_get_glyph_extents(font, glyph, &read) != 0;
        extents = read;
        return found;
    }

    public static bool TryGetGlyph(nint font, uint codePoint, out uint glyph)
    {
        uint read = 0;
        var found = font != 0 && GlyphoraNative.gy_hb_font_get_glyph(font, codePoint, 0, &read) != 0;
        glyph = read;
        return found;
    }

    public static nint CreateBuffer() => GlyphoraNative.gy_hb_buffer_create();

    public static void DestroyBuffer(nint buffer)
    {
        if (buffer != 0) GlyphoraNative.gy_hb_buffer_destroy(buffer);
    }

    /// <summary>The handle of a BCP 47 tag: equal tags, equal handles, valid for the whole process.</summary>
    public static nint LanguageFromString(string? tag)
    {
        // 0 is HarfBuzz's value for no language.
        if (string.IsNullOrEmpty(tag)) return 0;
        // The length is passed along, as the array has no terminating zero. A character outside
        // ASCII becomes a question mark.
        var bytes = Encoding.ASCII.GetBytes(tag);
        fixed (byte* text = bytes) return GlyphoraNative.gy_hb_language_from_string(text, bytes.Length);
    }

    /// <summary>
    /// Shapes one item of a text, which sees its neighbours. The glyphs stay in the buffer until its next use.
    /// A feature count above what the array holds is the caller's fault.
    /// </summary>
    public static int ShapeRun(
        nint font, nint buffer, ReadOnlySpan<int> context, int itemOffset, int itemLength, int direction, uint script, nint language, uint flags,
        hb_feature_t[]? features, int featureCount, out hb_glyph_info_t* infos, out hb_glyph_position_t* positions)
    {
        // Set before the early return, so that a count of 0 comes with null pointers.
        infos = null;
        positions = null;
        if (font == 0 || buffer == 0) return 0;
        // A null array or a count below 1 shapes with the font's default features.
        var count = featureCount > 0 && features is not null ? (uint)featureCount : 0;
        // Pinning is needed only during the call. infos and positions point into HarfBuzz's
        // buffer, not the pinned arrays, so they remain usable afterwards.
        fixed (int* text = context)
        fixed (hb_feature_t* first = features)
            return GlyphoraNative.gy_hb_shape_run_lang(
                font, buffer, (uint*)text, context.Length, (uint)itemOffset, itemLength, direction, script, language, flags,
                first, count, out infos, out positions);
    }

    public static int GetAxisCount(nint face) => face == 0 ? 0 : (int)GlyphoraNative.gy_hb_ot_var_get_axis_count(face);

    public static int GetAxisInfos(nint face, hb_ot_var_axis_info_t[]? axes)
    {
        if (face == 0 || axes is null) return 0;
        // Holds the array's room on the way in and the number filled on the way out. The latter is
        // returned, so a short array gives its own length and not the total; GetAxisCount tells
        // that.
        var written = (uint)axes.Length;
        fixed (hb_ot_var_axis_info_t* first = axes) GlyphoraNative.gy_hb_ot_var_get_axis_infos(face, 0, &written, first);
        return (int)written;
    }

    public static void SetVariations(nint font, hb_variation_t* variations, int count)
    {
        // A count of 0 does nothing, so it doesn't reset variations set earlier.
        if (font != 0 && count > 0) GlyphoraNative.gy_hb_font_set_variations(font, variations, (uint)count);
    }

    /// <summary>
    /// Takes the face, whereas the math queries below take the font.
    /// </summary>
    public static bool MathHasData(nint face) => face != 0 && GlyphoraNative.gy_hb_ot_math_has_data(face) != 0;

    public static int MathGetConstant(nint font, MathConstant constant) => GlyphoraNative.gy_hb_ot_math_get_constant(font, (int)constant);

    public static int MathGetGlyphItalicsCorrection(nint font, uint glyph) =>
        GlyphoraNative.gy_hb_ot_math_get_glyph_italics_correction(font, glyph);

    public static int MathGetGlyphTopAccentAttachment(nint font, uint glyph) =>
        GlyphoraNative.gy_hb_ot_math_get_glyph_top_accent_attachment(font, glyph);

    public static bool MathIsGlyphExtendedShape(nint font, uint glyph) => GlyphoraNative.gy_hb_ot_math_is_glyph_extended_shape(font, glyph) != 0;

    /// <summary>
    /// The height selects a step of the corner's kerning, so one corner can give different values
    /// at different heights.
    /// </summary>
    public static int MathGetGlyphKerning(nint font, uint glyph, MathKern corner, int correctionHeight) =>
        GlyphoraNative.gy_hb_ot_math_get_glyph_kerning(font, glyph, (int)corner, correctionHeight);

    public static int MathGetMinConnectorOverlap(nint font, int direction) =>
        GlyphoraNative.gy_hb_ot_math_get_min_connector_overlap(font, direction);

    /// <summary>Fills the array and returns how many variants there are in all.</summary>
    public static int MathGetGlyphVariants(nint font, uint glyph, int direction, hb_ot_math_glyph_variant_t[] variants)
    {
        // An empty array pins as null with a room of 0, which asks just for the total. With 4
        // places and 7 variants, 4 are filled and 7 is returned, so reading must stop at the
        // smaller number.
        fixed (hb_ot_math_glyph_variant_t* first = variants)
            return (int)GlyphoraNative.gy_hb_ot_math_get_glyph_variants(font, glyph, direction, (uint)variants.Length, first);
    }

    /// <summary>Fills the array and returns how many parts there are in all.</summary>
    public static int MathGetGlyphAssembly(nint font, uint glyph, int direction, hb_ot_math_glyph_part_t[] parts, out int italicsCorrection)
    {
        // The total may exceed the array here too. The italics correction is for the assembled
        // glyph as a whole, not for a single part.
        fixed (hb_ot_math_glyph_part_t* first = parts)
            return (int)GlyphoraNative.gy_hb_ot_math_get_glyph_assembly(font, glyph, direction, (uint)parts.Length, first, out italicsCorrection);
    }
}
