/*
 * Checks the layers that modifiers add to glyphs: strokes, shadows, glows, fills, extrusions,
 * filters and materials. Most tests build a text from markup and modifiers, then compare the quads
 * from DrawnQuad in drawing order. Where quads can't tell enough, the tests draw a picture and
 * count its pixels or compare it with a stored one. Others change a paint, filter or material
 * after the first drawing and expect the text to follow.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Halvane.Tests.Paints;

public sealed class PaintLayerTests : IDisposable
{
    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The tags in the markup stand for the modifiers by position: &lt;a&gt; is the first one,
    /// &lt;b&gt; the second. Each call adds another text to the same host.
    /// </summary>
    List<DrawnQuad> Quads(string markup, params BaseModifier[] modifiers) => DrawnQuad.Of(host, host.Styled(markup, modifiers));

    [Fact]
    public void Layers_lie_behind_or_over_the_glyphs_until_a_fill_puts_them_in_the_order_of_their_styles()
    {
        const string Markup = "<a><b><c><d>H</d></c></b></a>";
        // No fill here: stroke and shadow go behind the face and the inner shadow over it, though
        // the inner shadow's style comes first.
        Assert.Equal(
            [CoverageMode.Stroke, CoverageMode.Shadow, CoverageMode.Fill, CoverageMode.InnerShadow],
            Quads(Markup, new InnerShadowModifier(), new StrokeModifier(), new ShadowModifier(), new EmptyModifier()).Select(quad => quad.Mode));
        // With a fill as third style, the quads come in exactly the order of the modifiers, so the
        // shadow ends up over the face.
        Assert.Equal(
            [CoverageMode.InnerShadow, CoverageMode.Stroke, CoverageMode.Fill, CoverageMode.Shadow],
            Quads(Markup, new InnerShadowModifier(), new StrokeModifier(), new FillModifier(), new ShadowModifier()).Select(quad => quad.Mode));
    }

    [Theory]
    [InlineData(typeof(StrokeModifier))]
    [InlineData(typeof(ShadowModifier))]
    [InlineData(typeof(GlowModifier))]
    [InlineData(typeof(ExtrudeModifier))]
    public void What_belongs_behind_glyphs_stays_there_beside_glyphs_with_a_fill(Type kind)
    {
        // Only the first letter gets the fill or the material. The quads of the second letter must
        // equal those it has beside an EmptyModifier, in place, colour and coverage; the filter on
        // it would change the colours if layers swapped sides.
        Assert.Equal(Second(new EmptyModifier()), Second(new FillModifier()));
        Assert.Equal(Second(new EmptyModifier()), Second(new MaterialModifier { Material = HalvaneMaterials.Ui(HalvaneSurfaceTier.Text) }));

        IEnumerable<(Rect, Color32, Vector4)> Second(BaseModifier beside) =>
            Quads("<a>H</a><b><c>H</c></b>", beside, (BaseModifier)Activator.CreateInstance(kind)!, new FilterModifier { Filter = new InvertFilter() })
                .Where(quad => quad.Glyph.Z == 1).Select(quad => (quad.Bounds, quad.Color, quad.Coverage)).ToArray();
    }

    // At 40 pixels for an em. Behind the fill a stroke says so by its sign.
    [Theory]
    [InlineData("", 5, -0.12f, 1, 0)]
    [InlineData("=4.8px", 5, -0.12f, 1, 0)]
    [InlineData("=red,0.2,INSIDE,1px", 5, -0.2f, -1, 0.05f)]
    [InlineData("=,,3", 5, -0.12f, 1, 0)]
    [InlineData("=,-3px", 5, 0, 1, 0)]
    [InlineData("=,,centre,,,,,,,,sharp,12", 129, -0.12f, 1, 0)]
    public void A_stroke_tells_the_shader_its_band(string parameters, float code, float halfWidth, float align, float softness)
    {
        // Lengths reach the shader as shares of an em: 4.8 pixels / 40 = 0.12, the same as the
        // default width. A softness of 1 pixel arrives as 0.05, twice its share of 0.025. A
        // negative width ends at 0, and a 3 where the alignment belongs changes nothing.
        var coverage = Quads($"<a{parameters}>H</a>", new StrokeModifier())[0].Coverage;
        Assert.True(Vector4.Distance(new(code, halfWidth, align, softness), coverage) < 1e-5f, $"{coverage}");
    }

    [Fact]
    public void A_shadow_is_moved_and_grown_and_fades_with_its_glyph()
    {
        var quads = Quads("<b=0.5><a=#000,6px -4px,0,4px>H</a></b><a=#00000000>H</a>", new ShadowModifier(), new AlphaModifier());
        // Two faces and one shadow: the shadow of the second letter is wholly transparent and gets
        // no quad.
        Assert.Equal(3, quads.Count);
        var (shadow, face) = (quads[0], quads[1]);
        // The alpha of 0.5 on the glyph carries over to its shadow: 255 * 0.5 = 127.5, rounded to
        // 128.
        Assert.Equal(new Color32(0, 0, 0, 128), shadow.Color);
        Assert.True(Vector2.Distance(new(6, -4), shadow.Bounds.Center - face.Bounds.Center) < 0.01f);
        // Growing by 4 pixels adds to the top and to the bottom, hence 8.
        Assert.Equal(face.Bounds.Height + 8, shadow.Bounds.Height, 0.01f);
    }

    /// <summary>What isn't known about a glyph would show as the edges of its quad.</summary>
    [Theory]
    [InlineData(typeof(GlowModifier), "=#FFF,30px")]
    [InlineData(typeof(ShadowModifier), "=#FFF,0,40px,40px")]
    [InlineData(typeof(StrokeModifier), "=#FFF,0.5em")]
    [InlineData(typeof(StrokeModifier), "=#FFF,0.5em", 0.2f)]
    [InlineData(typeof(DeformModifier), "=0.1")]
    public void Wide_effects_end_before_their_quads(Type kind, string parameters, float bend = 0)
    {
        // On a black ground the red channel of a pixel shows how much of the white text or its
        // effect reaches it.
        host.Canvas.Add(new Node("Ground", rect: UiRect.Fill()) { new Shape { Color = Color.Black } });
        var text = host.Styled($"<a{parameters}>o</a>", (BaseModifier)Activator.CreateInstance(kind)!);
        if (bend > 0) text.Styles.Add(Style.WholeText(new DeformModifier { Amplitude = bend }));
        (text.FontSize, text.Color) = (60, Color.White);
        host.Step(3);
        var picture = host.Draw();
        // Counts the lit pixels of each row and drops the empty rows. The letter is round, so its
        // outermost rows should be short; an effect cut off by its quad would end in a row nearly
        // as long as the longest, which the limit of 0.8 catches.
        int[] inked = [.. Enumerable.Range(0, picture.Height).Select(y => Enumerable.Range(0, picture.Width).Count(x => picture[x, y].R > 12)).Where(count => count > 0)];
        Assert.NotEmpty(inked);
        Assert.InRange(inked[0], 1, 0.8f * inked.Max());
        Assert.InRange(inked[^1], 1, 0.8f * inked.Max());
    }

    /// <summary>A larger quad would show the neighbours of its glyph in the atlas.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("=paint")]
    public void A_layer_is_as_large_around_a_wide_fill_as_around_a_narrow_one(string paint)
    {
        var provider = TestPaints.Provider(TestPaints.Textured("paint", Texture.White));
        var (narrow, wide) = (Around(""), Around("=,0.2,0.3"));
        // Quad 0 is the glow, 1 the fill and 2 the stroke, since a fill puts the layers in the
        // order of their styles. Only the fill may grow.
        Assert.Equal([narrow[0].Bounds, narrow[2].Bounds], [wide[0].Bounds, wide[2].Bounds]);
        // Shows that the fill did get wider, without which the comparison above would prove
        // nothing. 0.2 and 0.3 make half an em, 20 pixels at 40 for an em.
        Assert.Equal(narrow[1].Bounds.Height + 20, wide[1].Bounds.Height, 0.01f);

        List<DrawnQuad> Around(string fill) => Quads(
            $"<a{paint}><b{fill}><c{paint}>H</c></b></a>",
            new GlowModifier { Provider = provider }, new FillModifier(), new StrokeModifier { Provider = provider });
    }

    [Theory]
    [InlineData(typeof(FillModifier), "=#FFF,0,-2px", "=#FFF")]
    [InlineData(typeof(ShadowModifier), "=#FFF,80px 0px,0,-2px", "=#FFF,80px 0px,0,0")]
    public void A_layer_may_be_thinner_than_its_glyph(Type kind, string thin, string plain)
    {
        host.Canvas.Add(new Node("Ground", rect: UiRect.Fill()) { new Shape { Color = Color.Black } });
        Assert.InRange(Inked(thin), 1, 0.9f * Inked(plain));

        // Counts the bright pixels of one white layer. The glyph itself is black on black and
        // doesn't count, and the shadow is moved by 80 pixels so that the glyph doesn't cover it.
        int Inked(string parameters)
        {
            var text = host.Styled($"<a{parameters}>o</a>", (BaseModifier)Activator.CreateInstance(kind)!);
            (text.FontSize, text.Color) = (60, Color.Black);
            host.Step(3);
            var picture = host.Draw();
            // The next call draws the same canvas, so this text must be gone by then or its pixels
            // would be counted again.
            text.Node.DestroyNow();
            return picture.Pixels.Count(static pixel => pixel.R > 100);
        }
    }

    [Fact]
    public void The_innermost_range_paints_however_many_there_are()
    {
        // One modifier gets 302 ranges here, more than an index of one byte could tell apart.
        // After the red and the black letter come 301 red ones: the last of the nested three and
        // the 300 repeated.
        var quads = Quads("<a=red>H<a=black>H</a>H</a>" + string.Concat(Enumerable.Repeat("<a=red>i</a>", 300)), new FillModifier());
        Assert.Equal([TestPaints.Red, TestPaints.Black, .. Enumerable.Repeat(TestPaints.Red, 301)], quads.Select(quad => quad.Color));
    }

    [Theory]
    [InlineData("block", false, false)]
    [InlineData("line", true, false)]
    [InlineData("glyph", true, true)]
    public void A_gradient_starts_anew_as_its_mapping_says(string mapping, bool shortLineReachesEnd, bool firstGlyphReachesEnd)
    {
        var quads = Quads(
            $"<a=ramp,,,{mapping}>HH\nHHHHHHH<b>H</b></a>", new FillModifier { Provider = TestPaints.Provider(TestPaints.Ramp("ramp")) }, new DeformModifier());
        // Quad 0 starts the short line, quad 1 ends it, and the last one ends the long line. Over
        // the whole block only the last reaches the end of the ramp; line by line quad 1 does too;
        // glyph by glyph all three do.
        Assert.Equal((firstGlyphReachesEnd, shortLineReachesEnd, true), (ReachesEnd(quads[0]), ReachesEnd(quads[1]), ReachesEnd(quads[^1])));

        static bool ReachesEnd(DrawnQuad quad) => quad.Paint[2] is { X: > 0.9f, W: PaintKind.Linear };
    }

    [Fact]
    public void A_texture_replaces_the_face_and_a_text_follows_its_swatch()
    {
        var provider = TestPaints.Provider(TestPaints.Textured("paint", Texture.White));
        var text = host.Styled("<a=paint>H</a>H", new FillModifier { Provider = provider });
        // The painted letter comes first in the text but second among the quads, as its texture
        // needs a draw of its own after the plain letter.
        Assert.Equal([null, Texture.White], DrawnQuad.Of(host, text).Select(quad => quad.Texture));

        // Only the provider changes; the text isn't touched and has to take up the new swatch by
        // itself.
        provider.Entries.Replace(0, TestPaints.Solid("paint", new(1, 0, 0, 1)));
        var quads = DrawnQuad.Of(host, text);
        Assert.Equal([null, null], quads.Select(quad => quad.Texture));
        Assert.Equal(TestPaints.Red, quads[1].Color);
    }

    [Fact]
    public void A_provider_of_the_settings_follows_their_library()
    {
        // The settings are shared by the whole process, so the finally block takes the instance
        // away again, even when an assertion fails.
        GlyphoraSettings.SetInstance(new GlyphoraSettings());
        try
        {
            var text = host.Styled("<a=brand>H</a>", new FillModifier { Provider = new GlobalSettingsPaintProvider() });
            // No library holds "brand" yet, so the name stays unresolved and the letter is white.
            Assert.Equal(TestPaints.White, DrawnQuad.Of(host, text)[0].Color);
            var library = new GlyphoraPaints();
            library.Entries.Add(TestPaints.Solid("brand", new(1, 0, 0, 1)));
            GlyphoraSettings.Paints = library;
            Assert.Equal(TestPaints.Red, DrawnQuad.Of(host, text)[0].Color);
        }
        finally
        {
            GlyphoraSettings.SetInstance(null);
        }
    }

    [Fact]
    public void A_filter_recolours_what_lies_below_it_and_follows_its_own_changes()
    {
        var tint = new TintFilter { Color = Color.Black };
        var text = host.Styled(
            "<b><a=red><c=red>H</c></a></b><b=0>H</b>", new ShadowModifier(), new FilterModifier { Filter = tint }, new InnerShadowModifier());
        text.Color = Color.White;
        // In drawing order: the red shadow and the first face, both tinted black, the second face,
        // which a filter strength of 0 leaves white, and the inner shadow, which stays red because
        // its style comes after the filter.
        Assert.Equal([TestPaints.Black, TestPaints.Black, TestPaints.White, TestPaints.Red], DrawnQuad.Of(host, text).Select(quad => quad.Color));
        tint.Color = new(0, 0, 1, 1);
        Assert.Equal(new Color32(0, 0, 255), DrawnQuad.Of(host, text)[1].Color);
    }

    [Fact]
    public void A_picture_that_keeps_its_colours_lies_where_its_last_fill_does()
    {
        ushort glyph = 50;
        var font = PaintedFont.Create(File.ReadAllBytes(TestFonts.Regular), new() { [glyph] = PaintedFont.Glyph(glyph, PaintedFont.Solid(0)) });
        var text = host.Styled("<a><b><c>x</c></b></a>", new FillModifier { ColorGlyphs = ColorGlyphPolicy.Apply }, new ShadowModifier(), new FillModifier());
        text.Font = GlyphoraFont.CreateFontAsset<GlyphoraColorFont>(PaintedFont.WithCharacters(font, ('x', glyph)));
        // The first fill is told to apply to colour glyphs and paints a plain shape, and the
        // shadow is plain as well. The picture itself takes the place of the last fill, so only
        // the third quad carries the colour mark in Glyph.W.
        Assert.Equal([false, false, true], DrawnQuad.Of(host, text).Select(quad => quad.Glyph.W >= QuadMesh.ColorUv1wBias));
    }

    [Theory]
    [InlineData("<b>abc</b>", "111")]
    [InlineData("<b=glyph,true>a<b=layer>b</b>c</b>", "303")]
    [InlineData("<b>\u0301a\u0301</b>", "011")]
    [InlineData("<b>باب</b>", "001")]
    [InlineData("ب<b=g,true>ا</b>", "02")]
    public void Glyphs_are_painted_one_by_one_unless_they_are_joined(string markup, string orders)
    {
        var text = host.Styled(markup, new StrokeModifier(), new PaintOrderModifier());
        host.Step();
        // One digit for each glyph, made of two parts: 1 for painting one by one, 2 for a second
        // parameter of true. So "glyph,true" gives 3 and "layer" gives 0. A letter joined to its
        // neighbour loses the 1: the first two Arabic letters join and get 0, the third stands
        // alone and gets 1, and the joined one with "true" keeps 2.
        Assert.Equal(orders, string.Concat(text.Buffers!.paintOrders.Span.ToArray()));
    }

    [Theory]
    [InlineData(false, 12)]
    [InlineData(true, 0.3f)]
    public void An_extrusion_goes_from_its_deepest_slices_to_the_glyphs(bool fixedPixelSize, float depth)
    {
        var quads = Quads("<a>H.</a>", new ExtrudeModifier { Steps = 2, FixedPixelSize = fixedPixelSize });
        // Two letters with two steps: both deepest slices come first and are darkest, then both
        // middle slices, then the two faces as quads 4 and 5.
        Assert.Equal([0, 0, 128, 128], quads.Take(4).Select(quad => (int)quad.Color.R));
        // i % 2 finds the face of the same letter. The deepest slice lies the full depth away, the
        // next one half of it. A depth of 0.3 em is 12 pixels at 40 for an em, but only 0.3 pixels
        // when the size is fixed.
        for (var i = 0; i < 4; i++) Assert.Equal(i < 2 ? depth : depth / 2, quads[i].Bounds.X - quads[4 + i % 2].Bounds.X, 0.001f);
        // With a bevel each of the three steps gives two quads, and the face adds one.
        Assert.Equal(2 * 3 + 1, Quads("<a>H</a>", new ExtrudeModifier { Steps = 3, Bevel = true }).Count);
    }

    [Fact]
    public void An_extrusion_in_pixels_is_as_soft_and_thick_as_its_share_of_an_em()
    {
        var inEm = Quads("<a>H</a>", new ExtrudeModifier { Steps = 1, Softness = 0.1f, Dilate = 0.2f })[0];
        // At 40 pixels for an em, 4 pixels are 0.1 em. That is the softness above, while the same
        // 4 pixels of dilation match a value of 0.2.
        var inPixels = Quads("<a>H</a>", new ExtrudeModifier { Steps = 1, Softness = 4, Dilate = 4, FixedPixelSize = true })[0];
        Assert.True(Vector4.Distance(inEm.Coverage, inPixels.Coverage) < 1e-4f, $"{inEm.Coverage} {inPixels.Coverage}");
        Assert.Equal(inEm.Bounds.Height, inPixels.Bounds.Height, 0.01f);
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(1, 1)]
    public void A_very_soft_extrusion_fades_out_within_the_distance_field(float softness, float dilate)
    {
        var quad = Quads("<a>H</a>", new ExtrudeModifier { Steps = 1, Softness = softness, Dilate = dilate })[0];
        // Softness and dilation share the reach in proportion: 3 and 0 leave all of it to the
        // softness, 1 and 1 leave half.
        Assert.Equal(PaintLayerModifier.MostReach * softness / (softness + dilate), quad.Coverage.W, 0.001f);
    }

    /// <summary>As somebody outside of this package would write it.</summary>
    sealed partial class GhostModifier : EffectModifier
    {
        protected override void OnApply(in RangeApplyContext context) { }

        /// <summary>
        /// The payload travels with the queued copy and comes back in OnEmitQuad. Here it is the
        /// cluster, 0 for the first letter and 1 for the second.
        /// </summary>
        protected override void OnGlyphEffect() => EnqueueDuplicate(CurrentFace, payload: CurrentGlyph.Cluster);

        protected override void OnEmitQuad(int sourceBaseIdx, int destBaseIdx, int payload)
        {
            // Only the vertices of the copy are changed, so the glyph keeps its place and colour.
            // The copy moves by 5 * 0 or 5 * 1 pixels.
            var ghost = QuadAt(destBaseIdx);
            ghost.Paint(TestPaints.Red);
            ghost.Move(5 * payload, 0);
        }
    }

    [Fact]
    public void An_effect_of_ones_own_copies_glyphs_and_moves_and_paints_the_copies()
    {
        var quads = Quads("<a>HH</a>", new GhostModifier());
        var ghosts = quads.Where(quad => quad.Color == TestPaints.Red).ToArray();
        // Records with arrays are equal only if they share those arrays, so Except removes just
        // the ghosts and keeps both letters.
        Assert.Equal([0, 5], ghosts.Zip(quads.Except(ghosts), (ghost, glyph) => MathF.Round(ghost.Bounds.X - glyph.Bounds.X, 2)));
    }

    [Fact]
    public void In_the_world_an_extrusion_keeps_its_direction_while_its_text_turns()
    {
        var text = new GlyphoraWorld { Text = "H", Font = TextHost.Regular, FontSize = 40 };
        text.Styles.Add(new() { Modifier = new ExtrudeModifier { Steps = 1 } });
        host.Scene.Add(new Node("World", rect: UiRect.Box(400, 100)) { text });
        var offset = 0f;
        host.Step();
        // Measured in the text's own space, between the first corners of its two quads. The value
        // is renewed only when a rebuild ends.
        text.MeshGenerator!.onRebuildEnd.Subscribe(() => offset = text.MeshGenerator.Vertices[4].X - text.MeshGenerator.Vertices[0].X);
        text.SetDirty(GlyphoraDirty.Mesh);
        host.Step();
        Assert.Equal(12, offset, 0.01f);
        text.Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI);
        host.Step(2);
        // Half a turn flips the text's own axes, so the offset has to change its sign to keep its
        // direction in the world. Nothing marks the mesh dirty here: the turn alone must bring the
        // rebuild.
        Assert.Equal(-12, offset, 0.01f);
    }

    [Fact]
    public void A_higher_resolution_gives_a_glyph_a_larger_tile()
    {
        var text = host.Styled("<a>l</a>", new GlyphResolutionModifier());
        var before = TileSize();
        text.Text = "<a=3>l</a>";
        Assert.True(TileSize() > before);

        int TileSize()
        {
            host.Step(3);
            var atlas = GlyphAtlas.GetInstance(text.RenderMode);
            // The key is read anew on each call, since the glyph may be stored under another key
            // once its resolution changes.
            atlas.TryGetEntry(text.MeshGenerator!.usedGlyphKeys[0], out var entry);
            return atlas.TileSizeFromEncoded(entry.EncodedTile);
        }
    }

    [Fact]
    public void A_material_draws_in_place_of_the_glyphs_or_over_them()
    {
        // Without a clone the quads carry this very material, which the comparison further down
        // relies on.
        var modifier = new MaterialModifier { CloneMaterial = false };
        var text = host.Styled("H<a=red>HH</a>", modifier);
        Assert.Equal(3, DrawnQuad.Of(host, text).Count);
        // Reading the quads takes several steps and a forced rebuild, yet the missing material is
        // reported only once.
        Assert.Single(host.Messages, message => message.Message == "[MaterialModifier] material is not assigned on Text.");

        text.Color = Color.White;
        modifier.Material = HalvaneMaterials.Ui(HalvaneSurfaceTier.Text);
        modifier.glyphDataWriter = (in glyph, ref uv2, ref _) => uv2.Y = glyph.GlyphIndexInSelection;
        // The writer numbers glyphs within the range, not within the text, so the second and third
        // letters get 0 and 1. UV2 is what DrawnQuad gives as Coverage.
        Assert.Equal(
            [(null, TestPaints.White, 0), (modifier.Material, TestPaints.Red, 0), (modifier.Material, TestPaints.Red, 1)],
            DrawnQuad.Of(host, text).Select(quad => (quad.Material, quad.Color, quad.Coverage.Y)));

        modifier.RenderOrder = MaterialRenderOrder.Keep;
        // The two red letters stay and the material draws both once more over them, which makes
        // four.
        Assert.Equal(4, DrawnQuad.Of(host, text).Count(quad => quad.Color == TestPaints.Red));
    }

    [Fact]
    public void Layers_are_drawn()
    {
        // The shader of the test assembly must be registered before Shader.Find looks for it
        // below.
        ShaderLibrary.Add(GetType().Assembly);
        var provider = TestPaints.Provider(TestPaints.Ramp("ramp"));
        var text = host.Styled(
            "<a>Rim</a> <b=#D8574A><c>glow</c></b> <c=ramp>ramp</c>\n<d>inner</d> <e=0.1 -0.1>deep</e> <f>own</f>\n<g><c=ramp>grey</c></g> <a><h>one</h></a>",
            new StrokeModifier { Paint = PaintRef.Named("teal") }, new GlowModifier(), new FillModifier { Provider = provider }, new InnerShadowModifier(),
            new ExtrudeModifier(), new MaterialModifier { Material = new(Shader.Find("Tests/Rings")!), ConstantUv2 = new(1, 0.5f, 0, 1) },
            new FilterModifier(), new UnionModifier());
        (text.FontSize, text.Font, text.Color, text.Rect.SizeDelta) = (110, TextHost.Bold, Color.Hex("CFE3EC"), new(1000, 600));
        host.Step(3);
        StoredPicture.Check(host.Draw(), "Layers", share: 0.002);
    }

    sealed class MoodyPaints : IPaintProvider
    {
        /// <summary>
        /// Null makes the provider fail: Enumerate throws then, and so does TryGet, which goes
        /// through it.
        /// </summary>
        Color? color;
        public event NamedCatalogChangedHandler<PaintSwatch>? Changed;

        public void Set(Color? value)
        {
            color = value;
            // Reports a reset rather than one changed entry, which makes listeners look up their
            // names again.
            Changed?.Invoke(this, NamedCatalogChange<PaintSwatch>.Reset);
        }

        public bool TryGet(string? name, [MaybeNullWhen(false)] out PaintSwatch entry) => (entry = Enumerate().First()).name == name;
        public IEnumerable<PaintSwatch> Enumerate() => [TestPaints.Solid("mood", color ?? throw new InvalidOperationException("No mood"))];
    }

    [Fact]
    public void A_text_is_shown_without_paints_that_fail_and_follows_them_again()
    {
        var paints = new MoodyPaints();
        paints.Set(Color.Hex("FF0000"));
        var text = host.Styled("<a=mood>H</a>", new FillModifier { Provider = paints });
        host.Step();
        paints.Set(null);
        host.Step(3);
        // Three steps with a failing provider give one message, not one for each step.
        Assert.IsType<InvalidOperationException>(Assert.Single(host.Messages).Exception);
        // DrawnQuad.Of refuses to go on while any message holds an exception, so the expected one
        // has to be cleared first.
        host.Messages.Clear();
        paints.Set(Color.Hex("0000FF"));
        Assert.Equal(new(0, 0, 255), Assert.Single(DrawnQuad.Of(host, text)).Color);
    }
}
