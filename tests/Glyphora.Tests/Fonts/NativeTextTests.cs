/*
 * Tests the native text libraries through their thin wrappers: FT for faces, outlines and bitmaps,
 * HB for shaping and variations, BL for painting. The constructor opens one face of the regular
 * test font and Dispose closes it, so tests that use it share its loaded glyph and pixel size only
 * within themselves. HB fonts, buffers and BL objects are made and destroyed by the test that
 * needs them. Expected numbers are in the units of the test fonts, 2048 to the em for the regular
 * one.
 */
namespace Halvane.Tests;

public sealed unsafe class NativeTextTests : IDisposable
{
    readonly nint face;

    public NativeTextTests()
    {
        Assert.True(FT.Initialize());
        face = FT.LoadFace(File.ReadAllBytes(TestFonts.Regular), 0);
        Assert.NotEqual(0, face);
    }

    public void Dispose() => FT.UnloadFace(face);

    [Fact]
    public void A_face_tells_its_names_and_measures()
    {
        var info = FT.GetFaceInfo(face);
        Assert.Equal((1, 0, 2048, 0), (info.numFaces, info.faceIndex, info.unitsPerEm, info.numFixedSizes));
        Assert.Equal((2189, -600), (info.ascender, info.descender));
        Assert.True(info.IsScalable);
        Assert.False(info.HasColor || info.HasSVG || info.HasSbix || FT.HasCOLRTable(face));
        Assert.Empty(FT.GetAllFixedSizes(face));

        var more = FT.GetExtendedFaceInfo(face);
        Assert.Equal(("Open Sans", "Regular", true), (more.familyName, more.styleName, more.hasOS2));
        Assert.Equal((400, 1462, 1096), (more.weightClass, more.capHeight, more.xHeight));
        Assert.Equal((2302, 651), (more.winAscent, more.winDescent));
        // H has a flat top, so its highest point must equal the capital height that the font
        // declares, 1462.
        Assert.Equal(more.capHeight, FT.GetGlyphBearingYUnscaled(face, 'H'));
        Assert.Equal(532, FT.GetGlyphAdvanceUnscaled(face, ' '));
    }

    [Fact]
    public void Nothing_that_is_no_font_opens()
    {
        // Bad input is answered by a value and not by an exception: a face handle of 0 for data
        // that is no font, and -1 from calls given no face.
        Assert.Equal(0, FT.LoadFace([], 0));
        Assert.Equal(0, FT.LoadFace(new byte[1000], 0));
        Assert.Equal(-1, FT.GetPaintFormat(0, default));
        Assert.Equal(-1, FT.OutlineDecompose(0, 1, null, null, out _, 0, null, out _, 0, out _, out _, out _, out _, out _));
    }

    [Fact]
    public void An_outline_comes_as_closed_chains_of_quadratic_curves()
    {
        // Each curve takes 8 floats and one type, and each contour one entry in ends, so the
        // buffers hold 2048 curves and 256 contours.
        var curves = stackalloc float[2048 * 8];
        var types = stackalloc int[2048];
        var ends = stackalloc int[256];
        var glyph = FT.GetCharIndex(face, 'o');
        Assert.Equal(0, FT.OutlineDecompose(face, glyph, curves, types, out var count, 2048, ends, out var contours, 256,
            out var bearingX, out var bearingY, out var advance, out var width, out var height));
        Assert.Equal(2, contours);
        // An entry in ends is the index of a contour's last curve, inclusive, so the second of two
        // must be count - 1.
        Assert.Equal(count - 1, ends[1]);
        for (int contour = 0, start = 0; contour < contours; start = ends[contour++] + 1)
            for (var i = start; i <= ends[contour]; i++)
            {
                // The last curve of a contour is followed by its first. Floats 0 and 1 are where a
                // curve starts and 4 and 5 where it ends, so equal pairs all the way round mean a
                // closed chain.
                var next = i == ends[contour] ? start : i + 1;
                Assert.Equal((curves[i * 8 + 4], curves[i * 8 + 5]), (curves[next * 8], curves[next * 8 + 1]));
            }
        // The height exceeds the top by 20, because the round letter dips 20 units below the
        // baseline.
        Assert.Equal((1232, 1116, 1136), (advance, bearingY, height));
        Assert.InRange(bearingX, 100, 130);
        Assert.InRange(width, 1000, 1030);

        // Room for 3 curves is too little for this letter, and a separate code tells that apart
        // from other failures.
        Assert.Equal(GlyphoraNative.OutlineTooLarge,
            FT.OutlineDecompose(face, glyph, curves, types, out _, 3, ends, out _, 256, out _, out _, out _, out _, out _));
    }

    [Fact]
    public void A_rendered_glyph_converts_to_black_with_its_coverage()
    {
        Assert.True(FT.SetPixelSize(face, 40));
        Assert.True(FT.LoadGlyph(face, FT.GetCharIndex(face, 'H'), FT.LOAD_RENDER));
        var bitmap = FT.GetBitmapData(face);
        // At 40 pixels to the em the letter is 1462 * 40 / 2048 = 28.6 pixels high, so its bitmap
        // starts 29 rows above the baseline.
        Assert.Equal((FT.PIXEL_MODE_GRAY, 29), (bitmap.pixelMode, FT.GetBitmapTop(face)));
        var rgba = FT.GetBitmapRGBA(face);
        Assert.NotNull(rgba);
        // The centre of H lies on its crossbar, which is fully covered: black with alpha 255. Four
        // bytes make a pixel, hence the factor.
        var middle = (bitmap.height / 2 * bitmap.width + bitmap.width / 2) * 4;
        Assert.Equal([0, 0, 0, 255], rgba[middle..(middle + 4)]);
        // A buffer one byte too small is refused instead of being filled in part.
        Assert.False(FT.CopyBitmapAsRGBA(face, new byte[bitmap.width * bitmap.height * 4 - 1]));

        // A space renders to no pixels, so there is nothing to convert and the result is null.
        Assert.True(FT.LoadGlyph(face, FT.GetCharIndex(face, ' '), FT.LOAD_RENDER));
        Assert.Null(FT.GetBitmapRGBA(face));
    }

    [Fact]
    public void Shaping_sees_the_text_around_its_item()
    {
        var bytes = File.ReadAllBytes(TestFonts.Regular);
        // The HB font is made from a bare pointer, so the array stays pinned until the font and
        // its blob are destroyed at the end of the block.
        fixed (byte* data = bytes)
        {
            var font = HB.CreateFont((nint)data, bytes.Length, out var blob, out var hbFace, out var upem, -1);
            var buffer = HB.CreateBuffer();
            Assert.Equal(2048, upem);

            int[] text = [.. "The office".Select(c => (int)c)];
            // The item is "office", 6 characters from index 4. Clusters count from the start of
            // the whole text and not of the item: o is 4, the ligature is 5 and stands for 5 to 7,
            // c is 8 and e is 9.
            var count = HB.ShapeRun(font, buffer, text, 4, 6, HB.DIRECTION_LTR, HB.Script.Latin, HB.LanguageFromString("en"),
                HB.BUFFER_FLAG_REMOVE_DEFAULT_IGNORABLES, null, 3, out var infos, out var positions);
            Assert.Equal(4, count); // "ffi" is one glyph
            Assert.Equal((4u, 5u, 8u, 9u), (infos[0].cluster, infos[1].cluster, infos[2].cluster, infos[3].cluster));
            Assert.Equal(HB.GetGlyphAdvance(font, infos[0].codepoint), positions[0].x_advance);

            HB.hb_feature_t[] noLigatures = [new(HB.MakeTag('l', 'i', 'g', 'a'), 0)];
            // With the liga feature set to 0 the ligature falls apart and each of the six letters
            // has its own glyph.
            Assert.Equal(6, HB.ShapeRun(font, buffer, text, 4, 6, HB.DIRECTION_LTR, HB.Script.Latin, 0, 0, noLigatures, 1, out _, out _));

            Assert.True(HB.TryGetGlyph(font, 'o', out var o));
            // Both libraries must number glyphs alike, since an index found by one is used with
            // the other.
            Assert.Equal(FT.GetCharIndex(face, 'o'), o);
            Assert.True(HB.TryGetGlyphExtents(font, o, out var extents));
            Assert.Equal(1116, extents.yBearing);
            Assert.False(HB.MathHasData(hbFace));

            HB.DestroyBuffer(buffer);
            HB.DestroyFont(font, blob, hbFace);
        }
        Assert.Equal(0, HB.LanguageFromString(""));
        // The same language tag gives the same handle each time, so handles can be compared
        // directly.
        Assert.Equal(HB.LanguageFromString("ar"), HB.LanguageFromString("ar"));
        Assert.Equal(HB.Script.Latin, HB.Script.Of(UnicodeScript.Latin));
        Assert.Equal(HB.MakeTag('T', 'o', 'l', 's'), HB.Script.Of(UnicodeScript.TolongSiki));
    }

    [Fact]
    public void Variations_reach_both_the_shaper_and_the_outlines()
    {
        var bytes = File.ReadAllBytes(TestFonts.Variable);
        fixed (byte* data = bytes)
        {
            var font = HB.CreateFont((nint)data, bytes.Length, out var blob, out var hbFace, out _, 0);
            var axes = new HB.hb_ot_var_axis_info_t[HB.GetAxisCount(hbFace)];
            Assert.Equal(2, HB.GetAxisInfos(hbFace, axes));
            // The axis is found by its tag because its position in the font is not assumed; the
            // index is used again for the coordinates below.
            var weight = Array.FindIndex(axes, a => a.tag == HB.MakeTag('w', 'g', 'h', 't'));
            Assert.Equal((300f, 400f, 800f), (axes[weight].minValue, axes[weight].defaultValue, axes[weight].maxValue));

            // The variation is set on a sub-font, so the parent stays at the default weight and
            // can be compared with it: a bolder m is wider.
            var bold = HB.CreateSubFont(font);
            var variation = new HB.hb_variation_t(axes[weight].tag, 800);
            HB.SetVariations(bold, &variation, 1);
            HB.TryGetGlyph(font, 'm', out var glyph);
            Assert.True(HB.GetGlyphAdvance(bold, glyph) > HB.GetGlyphAdvance(font, glyph));

            var variable = FT.LoadFace((nint)data, bytes.Length, 0);
            var plain = FT.GetGlyphAdvanceUnscaled(variable, 'm');
            var coordinates = stackalloc int[2];
            // FT takes coordinates as 16.16 fixed-point numbers, one for each axis in the font's
            // order, so 800 becomes 52428800. The other axis is given its default, which leaves it
            // unchanged.
            for (var i = 0; i < 2; i++) coordinates[i] = (int)((i == weight ? 800 : axes[i].defaultValue) * 65536);
            Assert.True(FT.SetVarDesignCoordinates(variable, coordinates, 2));
            Assert.True(FT.GetGlyphAdvanceUnscaled(variable, 'm') > plain);

            FT.UnloadFace(variable);
            // The sub-font goes before the parent it was made from, and both before the array is
            // unpinned.
            HB.DestroyFontOnly(bold);
            HB.DestroyFont(font, blob, hbFace);
        }
    }

    [Fact]
    public void The_painter_draws_through_transforms_that_come_back()
    {
        var image = BL.ImageCreate(16, 16, BL.FORMAT_PRGB32);
        var context = BL.ContextCreate(image);
        // Copying writes the transparent colour over whatever the image holds; drawing it over the
        // pixels would change nothing. Normal blending is set afterwards for the letter.
        BL.ContextSetCompOp(context, BL.COMP_OP_SRC_COPY);
        BL.ContextSetFillStyleRgba32(context, 0);
        BL.ContextFillAll(context);
        BL.ContextSetCompOp(context, BL.COMP_OP_SRC_OVER);

        // The letter H, 16 pixels high, standing on the image's lower edge.
        FT.LoadGlyph(face, FT.GetCharIndex(face, 'H'), FT.LOAD_NO_SCALE | FT.LOAD_NO_BITMAP);
        var path = BL.PathCreate();
        Assert.True(FT.OutlineToBlendPath(face, path));
        BL.ContextSave(context);
        // The transform added last acts on the points first. x = 201 moves to 0, then 1462 units
        // shrink to 16 pixels with y turned over, since fonts count upwards and images downwards,
        // and finally the baseline moves to the lower edge. So (201, 0) lands on (0, 16) and (201,
        // 1462) on (0, 0).
        BL.ContextTranslate(context, 0, 16);
        BL.ContextScale(context, 16 / 1462.0, -16 / 1462.0);
        BL.ContextTranslate(context, -201, 0);
        BL.ContextSetFillStyleRgba32(context, 0xFF102030);
        BL.ContextFillPath(context, path);
        BL.ContextRestore(context);
        // Ending the context finishes the drawing, so this has to come before the pixels are read.
        BL.ContextEnd(context);

        var pixels = (uint*)BL.ImageGetData(image, out var stride);
        // A row has at least 16 pixels of 4 bytes, and may be padded, so rows are found by the
        // stride. With 64, the last row starts at pixel 15 * 64 / 4 = 240.
        Assert.True(stride >= 64);
        Assert.Equal(0xFF102030, pixels[15 * stride / 4]); // the left stem's foot
        Assert.Equal(0u, pixels[15 * stride / 4 + 6]); // between the stems

        BL.PathDestroy(path);
        BL.ContextDestroy(context);
        BL.ImageDestroy(image);
        // An image without width is refused with a handle of 0.
        Assert.Equal(0, BL.ImageCreate(0, 8, BL.FORMAT_PRGB32));
    }
}
