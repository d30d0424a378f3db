/*
 * Checks which font draws an emoji, and how colour glyphs become pictures with the right pixels
 * and measures. The constructor builds a small computer of its own: three fonts derived from the
 * regular test font and a fonts.xml that lists them, to which the Android resolver is pointed.
 * SystemFont and EmojiFont keep static state, so they are reset after the paths change and again
 * in Dispose. The later tests leave those fonts mostly aside and make font data with a strike,
 * with picture files or without outlines.
 */
using Zarnock.Engine.Drawing;
using static Halvane.Tests.PaintedFont;

namespace Halvane.Tests;

public sealed class EmojiFontTests : IDisposable
{
    const int Grin = 0x1F600, Cat = 0x1F408, Dog = 0x1F415, Thumb = 0x1F44D, Light = 0x1F3FB;
    /// <summary>
    /// The one glyph that gets a colour picture. Characters mapped to it are in colour where the
    /// font was painted, and plain in black.ttf.
    /// </summary>
    const ushort SomeGlyph = 50;

    readonly string folder = Directory.CreateTempSubdirectory("fonts").FullName;
    readonly AtlasHost host = new();

    public EmojiFontTests()
    {
        var plain = File.ReadAllBytes(TestFonts.Regular);
        var painted = Create(plain, new() { [SomeGlyph] = Glyph(SomeGlyph, Solid(0)) });
        // The thumb and the skin tone get the glyphs of "f" and "i", so that the font's ligature
        // for "fi" joins them as a real emoji font would. The full stop is mapped too, so that
        // this font could draw it if asked.
        Write("faces.ttf", WithCharacters(painted, ('.', SomeGlyph), (Light, GlyphOf('i')), (Thumb, GlyphOf('f')), (Grin, SomeGlyph)));
        Write("animals.ttf", WithCharacters(painted, (Cat, SomeGlyph)));
        Write("black.ttf", WithCharacters(plain, (Dog, SomeGlyph), (Grin, SomeGlyph)));
        // The language und-Zsye marks the family for emoji, so faces.ttf becomes the primary font.
        // The others are found by the characters they have.
        Write("fonts.xml", """
            <familyset>
              <family lang="und-Zsye"><font>faces.ttf</font></family>
              <family><font>animals.ttf</font></family>
              <family name="sans-serif"><font>black.ttf</font></family>
            </familyset>
            """u8.ToArray());
        (AndroidFontsXmlResolver.FontsXmlPath, AndroidFontsXmlResolver.FontsDir) = (Path.Combine(folder, "fonts.xml"), folder);
        // What was found under the former paths must be forgotten, or the fonts above would not be
        // seen.
        SystemFont.Reset();
        // A test before this one may have shown the computer's own.
        EmojiFont.DisposeAll();
    }

    /// <summary>
    /// The cast is needed because glyph indices are looked up as uint, while font tables hold 16
    /// bits.
    /// </summary>
    static ushort GlyphOf(char letter) => (ushort)LaidText.Font.Runtime!.GetGlyphIndexForUnicode(letter);
    void Write(string name, byte[] content) => File.WriteAllBytes(Path.Combine(folder, name), content);

    public void Dispose()
    {
        // A test that fails while emoji are disabled would otherwise leave them so for the next
        // one.
        EmojiFont.Disabled = false;
        EmojiFont.DisposeAll();
        (AndroidFontsXmlResolver.FontsXmlPath, AndroidFontsXmlResolver.FontsDir) = (null, SystemFontConfiguration.FontFolders[0]);
        SystemFont.Reset();
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Emoji_come_from_the_computers_fonts_each_from_the_one_that_has_it()
    {
        var primary = EmojiFont.Instance!;
        Assert.Equal("EmojiFont (faces)", primary.Name);
        Assert.Same(primary, EmojiFont.ResolveCluster([Grin]));
        var animals = EmojiFont.ResolveCluster([Cat])!;
        // A font found for a single character has another name than the primary one, but counts as
        // a system emoji font as well.
        Assert.Equal(("ColorFont (animals)", true), (animals.Name, EmojiFont.IsSystemEmojiFont(animals)));
        Assert.Same(animals, EmojiFont.ResolveCluster([Cat]));
        // Neither a font without colours nor one without the character draws emoji.
        Assert.Same(primary, EmojiFont.ResolveCluster([Dog]));
        // No font here has this character, and the answer is the primary font, not null.
        Assert.Same(primary, EmojiFont.ResolveCluster([0x4E00]));
        Assert.Equal(Path.Combine(folder, "faces.ttf"), SystemEmojiFont.GetDefaultEmojiFont());

        // Disabling hides the fonts without disposing them: the same instance is back afterwards.
        // It also survives a reset of SystemFont when the fonts are the same.
        EmojiFont.Disabled = true;
        Assert.Null(EmojiFont.ResolveCluster([Grin]));
        EmojiFont.Disabled = false;
        Assert.Same(primary, EmojiFont.Instance);
        SystemFont.Reset();
        Assert.Same(primary, EmojiFont.ResolveCluster([Grin]));
    }

    [Fact]
    public void What_is_drawn_beside_an_emoji_comes_from_the_text_s_font()
    {
        using var text = new LaidText().Lay(char.ConvertFromUtf32(Grin));
        Assert.Equal(EmojiFont.FontId, text.buffers.FontIdForCluster(0));
        // The emoji font has a full stop of its own, so the text's font is chosen below although
        // the other could serve.
        Assert.NotEqual(0u, EmojiFont.Instance!.GetGlyphIndexForUnicode('.'));
        Assert.True(text.buffers.TryResolveInjectedGlyph(text.provider, '.', 0, LaidText.Size, out var dot));
        Assert.Equal(text.provider.PrimaryFontId, dot.FontId);
    }

    [Fact]
    public void The_parts_of_an_emoji_stay_together_where_letters_are_set_apart()
    {
        using var text = new LaidText();
        // Runs after each parse and asks for separate letters over the whole text. "fi" then gives
        // two glyphs, but thumb and skin tone, joined by the same ligature, stay one.
        text.processor.Parsed.Subscribe(() => text.buffers.SeparateLetters(new(0, text.buffers.codepoints.count)));
        Assert.Equal(2, text.Lay("fi").GlyphsOf(0).Length);
        Assert.Single(text.Lay(char.ConvertFromUtf32(Thumb) + char.ConvertFromUtf32(Light)).GlyphsOf(0));
    }

    [Fact]
    public void A_computer_without_colours_has_no_emoji_until_its_fonts_change()
    {
        var colored = File.ReadAllText(Path.Combine(folder, "fonts.xml"));
        File.WriteAllText(Path.Combine(folder, "fonts.xml"), "<familyset><family><font>black.ttf</font></family></familyset>");
        SystemFont.Reset();
        Assert.Null(EmojiFont.Instance);
        // That there is no emoji font is remembered: asking again must not send another request to
        // SystemFont. A reset clears that, as the end of the test shows.
        var requests = SystemFont.MemoryStats.RequestCount;
        Assert.False(EmojiFont.IsAvailable);
        Assert.Equal(requests, SystemFont.MemoryStats.RequestCount);
        File.WriteAllText(Path.Combine(folder, "fonts.xml"), colored);
        SystemFont.Reset();
        Assert.True(EmojiFont.IsAvailable);
    }

    [Fact]
    public void A_text_draws_its_emoji_with_the_emoji_font()
    {
        using var provider = new GlyphoraFontProvider(GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Bold)), null);
        Assert.Equal(EmojiFont.FontId, provider.FindFontForCodepoint(Grin));
        Assert.Same(EmojiFont.Instance, provider.GetFont(EmojiFont.FontId));
        var animals = provider.GetFont(provider.FindFontForCodepoint(Cat))!;
        Assert.Equal(SomeGlyph, animals.GetGlyphIndexForUnicode(Cat));
        // The provider still uses the font of the cat, so trimming has to leave it working.
        EmojiFont.TrimUnused();
        Assert.True(animals.IsColor);
    }

    [Fact]
    public void A_picture_of_a_strike_is_as_large_as_the_font_says_though_its_lines_are_higher_than_an_em()
    {
        // The picture is 38 pixels high in a strike of 32 pixels per em, so fitting it into one em
        // would shrink it.
        var data = WithStrike(File.ReadAllBytes(TestFonts.Regular), SomeGlyph, pixelsPerEm: 32, width: 40, height: 38, aboveBaseline: 30);
        using var font = ColorFontCore.CreateFromData(data, 0, ColorFontCore.DefaultSize, null)!;
        var batch = font.PrepareGlyphBatch([SomeGlyph], GlyphoraRenderMode.SDF, 0, null, null)!.Value;
        font.PackRenderedBatch(font.RenderPreparedBatch(batch), batch, GlyphoraRenderMode.SDF);
        // The batch goes back when rendering and packing no longer need it.
        batch.Return();

        Assert.True(GlyphAtlas.Color!.TryGetEntry(font.GlyphKey(SomeGlyph), out var entry));
        // With 2048 units per em a pixel is 64 units: the picture is 2560 wide and 2432 high, and
        // its top lies 1920 above the baseline.
        var texel = font.UnitsPerEm / 32f;
        Assert.Equal(new(40 * texel, 38 * texel, 0, 30 * texel, 40 * texel), entry.metrics);
    }

    [Fact]
    public void Glyphs_that_are_picture_files_are_drawn_upright_and_those_in_a_mirror_too()
    {
        // Two pixels in opposite corners, one of them half transparent, show by their places
        // whether a picture is upside down or mirrored.
        var image = new Picture(2, 3);
        (image[0, 2], image[1, 0]) = (new(255, 0, 0, 255), new(0, 0, 255, 128));
        var (h, i, l, o) = (GlyphOf('H'), GlyphOf('I'), GlyphOf('L'), GlyphOf('O'));
        var data = WithImages(File.ReadAllBytes(TestFonts.Regular), 32, (h, "png ", image.Write()), (i, "flip", [0, (byte)h]), (l, "dupe", [0, (byte)l]));
        using var pool = new ColorGlyphRendererPool(new ArrayFontSource(data), 0, 32, canRenderCOLRv1: false);
        var pictures = pool.RenderGlyphsBatch([h, i, l, o], 32, allowParallel: false);
        Assert.Equal([true, true, false, false], pictures.Select(picture => picture.HasPixels));
        Assert.Equal((2, 3, 1f), (pictures[0].width, pictures[0].height, pictures[0].bearingY));
        // Six pixels of four bytes. Row y = 2 comes first, so red leads and blue is last. Colours
        // are multiplied by alpha: blue 255 at alpha 128 becomes 128.
        Assert.Equal([255, 0, 0, 255, .. new byte[16], 0, 0, 128, 128], pictures[0].rgbaPixels![..24]);
        // The same rows with left and right exchanged: red moves from pixel 0 to 1, blue from 5 to
        // 4.
        Assert.Equal([.. new byte[4], 255, 0, 0, 255, .. new byte[8], 0, 0, 128, 128, .. new byte[4]], pictures[1].rgbaPixels![..24]);
        // Comes after the last look at the pixels, which are given back here.
        ColorFontCore.RenderedGlyphData.Release(pictures);
    }

    [Fact]
    public void A_colour_font_without_a_file_is_called_by_its_family()
    {
        using var font = ColorFontCore.CreateFromData(File.ReadAllBytes(TestFonts.Regular), 0, ColorFontCore.DefaultSize, null)!;
        Assert.Equal("ColorFont (Open Sans)", font.Name);
    }

    [Fact]
    public void A_font_that_has_only_pictures_has_lines_of_some_height()
    {
        var data = WithoutOutlines(WithStrike(File.ReadAllBytes(TestFonts.Regular), SomeGlyph, pixelsPerEm: 16, width: 9, height: 14, aboveBaseline: 12));
        var info = GlyphoraFont.CreateFontAsset(data)!.FaceInfo;
        // These are not the strike's measures: 12 of 16 pixels above the baseline would be 1536
        // units.
        Assert.Equal((2189, -600), (info.ascentLine, info.descentLine));
        Assert.True(info.lineHeight >= 2048);
    }

    [Fact]
    public void A_colour_font_asset_keeps_its_size_within_what_the_atlas_can_hold()
    {
        var font = GlyphoraFont.CreateFontAsset<GlyphoraColorFont>(File.ReadAllBytes(Path.Combine(folder, "faces.ttf")))!;
        font.ColorPixelSize = 5000;
        // A size beyond the limit is lowered to it, not refused.
        Assert.Equal(2040, font.ColorPixelSize);
        font.ColorPixelSize = 64;
        font.FontScale = 2;
        var runtime = Assert.IsType<ColorFontCore>(font.Runtime);
        Assert.Equal((64, true, 2), (runtime.ColorPixelSize, font.IsColor, font.FontScale));
        // Setting the size it already has must not build the runtime font anew.
        font.ColorPixelSize = 64;
        Assert.Same(runtime, font.Runtime);
        font.DestroyNow();
    }
}
