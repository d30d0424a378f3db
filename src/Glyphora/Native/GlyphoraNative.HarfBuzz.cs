/*
 * Declares the HarfBuzz functions the program calls, with native objects passed as raw nint
 * pointers and HarfBuzz booleans as int, nonzero for true. Most callers reach the library directly
 * through these declarations; a few ordinary methods join several calls or adapt arguments.
 * Shaping goes through gy_hb_shape_run_lang, which refills a reusable buffer, shapes it and
 * returns pointers into that buffer. Ownership isn't tracked: whoever creates a blob, face, font,
 * buffer or set must pass it to the matching destroy.
 */
using System.Runtime.InteropServices;

namespace Halvane;

// Shaping. Raw handles, not the package's wrapper objects: these calls run for every run of text.
static unsafe partial class GlyphoraNative
{
    /// <summary>
    /// No prefix is added and no file extension is given, since the runtime's library probing tries
    /// the platform's own, such as .dll or .so.
    /// </summary>
    const string HarfBuzz = "libHarfBuzzSharp";

    /// <summary>
    /// HarfBuzz uses the caller's bytes in place. With a destroy callback of 0 it gives no sign
    /// when it is done with them, so the bytes must outlast the last reference to the blob.
    /// </summary>
    [LibraryImport(HarfBuzz, EntryPoint = "hb_blob_create")]
    internal static partial nint gy_hb_blob_create(nint data, uint length, int mode, nint userData, nint destroy);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_blob_destroy")] internal static partial void gy_hb_blob_destroy(nint blob);
    /// <summary>
    /// The face takes a reference of its own to the blob, and index picks one font of a collection,
    /// 0 being the first.
    /// </summary>
    [LibraryImport(HarfBuzz, EntryPoint = "hb_face_create")] internal static partial nint gy_hb_face_create(nint blob, uint index);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_face_destroy")] internal static partial void gy_hb_face_destroy(nint face);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_face_get_upem")] internal static partial uint gy_hb_face_get_upem(nint face);
    /// <summary>
    /// After this HarfBuzz ignores attempts to change the face, which is what lets several threads
    /// read it.
    /// </summary>
    [LibraryImport(HarfBuzz, EntryPoint = "hb_face_make_immutable")] internal static partial void gy_hb_face_make_immutable(nint face);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_font_create")] internal static partial nint gy_hb_font_create(nint face);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_font_destroy")] internal static partial void gy_hb_font_destroy(nint font);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_font_make_immutable")] internal static partial void gy_hb_font_make_immutable(nint font);
    /// <summary>
    /// The new font holds a reference to its parent and asks the parent for metrics until functions
    /// of its own are set.
    /// </summary>
    [LibraryImport(HarfBuzz, EntryPoint = "hb_font_create_sub_font")] internal static partial nint gy_hb_font_create_sub_font(nint parent);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_ot_font_set_funcs")] internal static partial void gy_hb_ot_font_set_funcs(nint font);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_font_get_glyph_h_advance")]
    internal static partial int gy_hb_font_get_glyph_h_advance(nint font, uint glyph);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_font_get_glyph_extents")]
    internal static partial int gy_hb_font_get_glyph_extents(nint font, uint glyph, HB.hb_glyph_extents_t* extents);
    /// <summary>
    /// A variation selector of 0 asks for the plain mapping. The result is 0 when the font has no
    /// glyph for the code point.
    /// </summary>
    [LibraryImport(HarfBuzz, EntryPoint = "hb_font_get_glyph")]
    internal static partial int gy_hb_font_get_glyph(nint font, uint codePoint, uint variationSelector, uint* glyph);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_font_set_variations")]
    internal static partial void gy_hb_font_set_variations(nint font, HB.hb_variation_t* variations, uint count);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_ot_var_get_axis_count")] internal static partial uint gy_hb_ot_var_get_axis_count(nint face);
    /// <summary>
    /// count goes both ways: the room in axes on entry, the number written on return. The return
    /// value is the total number of axes from the table, whatever the room.
    /// </summary>
    [LibraryImport(HarfBuzz, EntryPoint = "hb_ot_var_get_axis_infos")]
    internal static partial uint gy_hb_ot_var_get_axis_infos(nint face, uint offset, uint* count, HB.hb_ot_var_axis_info_t* axes);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_buffer_create")] internal static partial nint gy_hb_buffer_create();
    [LibraryImport(HarfBuzz, EntryPoint = "hb_buffer_destroy")] internal static partial void gy_hb_buffer_destroy(nint buffer);
    /// <summary>
    /// HarfBuzz interns languages, so the result is never released.
    /// </summary>
    [LibraryImport(HarfBuzz, EntryPoint = "hb_language_from_string")]
    internal static partial nint gy_hb_language_from_string(byte* text, int length);

    [LibraryImport(HarfBuzz)] internal static partial nint hb_set_create();
    [LibraryImport(HarfBuzz)] internal static partial void hb_set_destroy(nint set);
    /// <summary>
    /// Goes on after last, so a walk starts with last at -1, which has the bits of HarfBuzz's
    /// invalid value. It returns 0 when no range is left.
    /// </summary>
    [LibraryImport(HarfBuzz)] internal static partial int hb_set_next_range(nint set, ref int first, ref int last);
    [LibraryImport(HarfBuzz)] internal static partial void hb_face_collect_unicodes(nint face, nint set);

    [LibraryImport(HarfBuzz)] private static partial void hb_buffer_clear_contents(nint buffer);
    /// <summary>
    /// Code points outside the item serve only as context for joining and the like. Clusters count
    /// from the start of text: with itemOffset 3 the first cluster is 3, not 0.
    /// </summary>
    [LibraryImport(HarfBuzz)]
    private static partial void hb_buffer_add_codepoints(nint buffer, uint* text, int textLength, uint itemOffset, int itemLength);
    [LibraryImport(HarfBuzz)] private static partial void hb_buffer_set_direction(nint buffer, int direction);
    [LibraryImport(HarfBuzz)] private static partial void hb_buffer_set_script(nint buffer, uint script);
    [LibraryImport(HarfBuzz)] private static partial void hb_buffer_set_language(nint buffer, nint language);
    [LibraryImport(HarfBuzz)] private static partial void hb_buffer_set_flags(nint buffer, uint flags);
    /// <summary>
    /// The array belongs to the buffer, and changing or destroying the buffer makes the pointer
    /// invalid.
    /// </summary>
    [LibraryImport(HarfBuzz)] private static partial HB.hb_glyph_info_t* hb_buffer_get_glyph_infos(nint buffer, uint* length);
    [LibraryImport(HarfBuzz)] private static partial HB.hb_glyph_position_t* hb_buffer_get_glyph_positions(nint buffer, uint* length);
    [LibraryImport(HarfBuzz)] private static partial void hb_shape(nint font, nint buffer, HB.hb_feature_t* features, uint featureCount);

    /// <summary>
    /// Returns the number of glyphs, which can differ from itemLength because ligatures merge and
    /// decompositions split characters. infos and positions run in parallel and stay valid until
    /// the buffer is next changed.
    /// </summary>
    internal static int gy_hb_shape_run_lang(
        nint font, nint buffer, uint* text, int textLength, uint itemOffset, int itemLength, int direction, uint script, nint language, uint flags,
        HB.hb_feature_t* features, uint featureCount, out HB.hb_glyph_info_t* infos, out HB.hb_glyph_position_t* positions)
    {
        // Must come first: a buffer that was shaped holds glyphs, and text can't be added to
        // those. It also resets direction, script and language, which is why they are set again
        // below.
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_codepoints(buffer, text, textLength, itemOffset, itemLength);
        hb_buffer_set_direction(buffer, direction);
        hb_buffer_set_script(buffer, script);
        hb_buffer_set_language(buffer, language);
        hb_buffer_set_flags(buffer, flags);
        hb_shape(font, buffer, features, featureCount);
        uint count = 0;
        infos = hb_buffer_get_glyph_infos(buffer, &count);
        // The length is skipped, as there is exactly one position for each glyph info.
        positions = hb_buffer_get_glyph_positions(buffer, null);
        return (int)count;
    }

    [LibraryImport(HarfBuzz)] private static partial nint hb_unicode_funcs_get_default();
    [LibraryImport(HarfBuzz)] private static partial int hb_unicode_compose(nint functions, int first, int second, int* whole);

    /// <summary>The character that is the same as two, as an é is an e and its accent; 0 for none. .NET knows them only with a system's language data.</summary>
    internal static int ComposeCharacter(int first, int second)
    {
        var whole = 0;
        // The order counts: U+0065 then U+0301 gives U+00E9, while the accent first gives 0. The
        // default functions belong to HarfBuzz and aren't released.
        return hb_unicode_compose(hb_unicode_funcs_get_default(), first, second, &whole) != 0 ? whole : 0;
    }

    [LibraryImport(HarfBuzz, EntryPoint = "hb_ot_math_has_data")] internal static partial int gy_hb_ot_math_has_data(nint face);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_ot_math_get_constant")] internal static partial int gy_hb_ot_math_get_constant(nint font, int constant);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_ot_math_get_glyph_italics_correction")]
    internal static partial int gy_hb_ot_math_get_glyph_italics_correction(nint font, uint glyph);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_ot_math_get_glyph_top_accent_attachment")]
    internal static partial int gy_hb_ot_math_get_glyph_top_accent_attachment(nint font, uint glyph);
    [LibraryImport(HarfBuzz)] private static partial int hb_ot_math_is_glyph_extended_shape(nint face, uint glyph);
    [LibraryImport(HarfBuzz)] private static partial nint hb_font_get_face(nint font);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_ot_math_get_glyph_kerning")]
    internal static partial int gy_hb_ot_math_get_glyph_kerning(nint font, uint glyph, int corner, int correctionHeight);
    /// <summary>
    /// count holds the room in variants on entry and the number written on return, while the return
    /// value is the total.
    /// </summary>
    [LibraryImport(HarfBuzz)]
    private static partial uint hb_ot_math_get_glyph_variants(
        nint font, uint glyph, int direction, uint offset, uint* count, HB.hb_ot_math_glyph_variant_t* variants);
    [LibraryImport(HarfBuzz, EntryPoint = "hb_ot_math_get_min_connector_overlap")]
    internal static partial int gy_hb_ot_math_get_min_connector_overlap(nint font, int direction);
    [LibraryImport(HarfBuzz)]
    private static partial uint hb_ot_math_get_glyph_assembly(
        nint font, uint glyph, int direction, uint offset, uint* count, HB.hb_ot_math_glyph_part_t* parts, int* italicsCorrection);

    /// <summary>
    /// HarfBuzz asks this of a face, unlike the neighbouring queries. The face is borrowed from the
    /// font, so it mustn't be destroyed here.
    /// </summary>
    internal static int gy_hb_ot_math_is_glyph_extended_shape(nint font, uint glyph) =>
        hb_ot_math_is_glyph_extended_shape(hb_font_get_face(font), glyph);

    /// <summary>
    /// The written count lands in the local capacity and is dropped. With room for 3 and 5 variants
    /// in the font, 3 are filled and 5 is returned, so a caller must not read past its own array.
    /// </summary>
    internal static uint gy_hb_ot_math_get_glyph_variants(
        nint font, uint glyph, int direction, uint capacity, HB.hb_ot_math_glyph_variant_t* variants) =>
        hb_ot_math_get_glyph_variants(font, glyph, direction, 0, &capacity, variants);

    internal static uint gy_hb_ot_math_get_glyph_assembly(
        nint font, uint glyph, int direction, uint capacity, HB.hb_ot_math_glyph_part_t* parts, out int italicsCorrection)
    {
        // A local has a fixed address to hand to native code, which an out parameter lacks without
        // pinning.
        int correction = 0;
        var total = hb_ot_math_get_glyph_assembly(font, glyph, direction, 0, &capacity, parts, &correction);
        italicsCorrection = correction;
        return total;
    }
}
