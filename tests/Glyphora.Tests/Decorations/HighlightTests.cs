/*
 * Checks the figures that highlights and other range decorations draw behind or over a text: their
 * shape, size, order, merging and lifetime. Styled makes a text whose modifiers answer to the tags
 * a, b, c and so on in the order they are passed. Surfaces then steps the host and returns the
 * graphics below the text, and Vertices unpacks a graphic's mesh, in which each four vertices are
 * one figure. Other tests drive the mesh writer and the block geometry directly, or compare a
 * whole picture with a stored one.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Halvane.Tests.Paints;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Halvane.Tests.Decorations;

public sealed class HighlightTests : IDisposable
{
    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    /// <summary>What is drawn behind and over a text, in order.</summary>
    List<RangeDecorationGraphic> Surfaces(Glyphora text)
    {
        host.Step(2);
        // Checked here so that a message logged while drawing fails whichever test asked for the
        // surfaces.
        Assert.Empty(host.Messages);
        return text.Node.FindAllBelow<RangeDecorationGraphic>();
    }

    static UiVertex[] Vertices(RangeDecorationGraphic surface)
    {
        var builder = new MeshBuilder();
        builder.Append(surface.CanvasRenderer.Mesh);
        return builder.Vertices.ToArray();
    }

    /// <summary>
    /// The low four bits of Tangent.W say which corners of a figure are round. A range over three
    /// lines is round only where it starts (9) and ends (6), which together make 15, and not at all
    /// in between. Lines and glyphs are figures of their own with all four corners.
    /// </summary>
    [Theory]
    [InlineData("range", new[] { 9, 0, 6 })]
    [InlineData("line", new[] { 15, 15, 15 })]
    [InlineData("glyph", new[] { 15, 15, 15, 15 })]
    public void Figures_are_round_where_their_mapping_says(string mapping, int[] corners)
    {
        var text = host.Styled($"H<a=,{mapping}>HH\nH\nH</a>H", new HighlightModifier { CornerRadius = UnitValue.Absolute(4) });
        Assert.Equal(corners, Vertices(Surfaces(text).Single()).Chunk(4).Select(quad => (int)quad[0].Tangent.W & 15));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(20, true)]
    public void Edges_of_lines_that_nearly_meet_are_merged(float threshold, bool areMerged)
    {
        // The right edges are those of HH, HH and HHi, and only the last two belong to one range.
        // With a threshold of 20 they become equal, while the first keeps its own edge, so the
        // smallest stays below the largest in both cases.
        var text = host.Styled("<a>HH</a>\n<a>HH\nHHi</a>", new HighlightModifier { MergeThreshold = UnitValue.Absolute(threshold) });
        var rightEdges = Vertices(Surfaces(text).Single()).Chunk(4).Select(quad => MathF.Round(quad[2].Position.X, 2)).Order().ToArray();
        Assert.Equal(areMerged, rightEdges[1] == rightEdges[2]);
        Assert.True(rightEdges[0] < rightEdges[2]);
    }

    [Fact]
    public void Highlights_of_leaning_words_lean()
    {
        var text = host.Styled("and some <a><b>leaning words</b></a>", new ItalicModifier { Slant = 14 }, new HighlightModifier());
        // Vertices 0 and 1 are the lower and upper left corners; in an upright figure they would
        // share their X.
        Assert.All(Vertices(Surfaces(text).Single()).Chunk(4), quad => Assert.NotEqual(quad[0].Position.X, quad[1].Position.X, 1f));
    }

    [Theory]
    [InlineData("50%")]
    [InlineData("200%")]
    public void Highlights_fit_letters_of_another_size(string size)
    {
        var highlight = new HighlightModifier();
        var text = host.Styled($"<a><b={size}>H\nH</b></a>", highlight, new SizeModifier(), new ItalicModifier());
        foreach (var mapping in new[] { GeometryMapping.Range, GeometryMapping.Glyph })
        {
            highlight.GeometryMapping = mapping;
            // Marks changes the highlight's height each time, so LineAdvance, asked for last, is
            // still set when the block is measured below.
            var (ink, line, advance) = (Marks(RangeHeight.Content), Marks(RangeHeight.LineBox), Marks(RangeHeight.LineAdvance));
            var bounds = new List<Rect>();
            // Three codepoints, H, line break and H, give one rect for each of the two lines.
            text.GetRangeBounds(0, 3, bounds);
            for (var i = 0; i < 2; i++)
            {
                Assert.Equal(bounds[i].Width, ink[i].Width, 0.1f);
                foreach (var mark in new[] { line[i], advance[i] })
                    Assert.True(mark.YMin <= ink[i].YMin && mark.YMax >= ink[i].YMax && mark.Width == ink[i].Width, $"{mapping}: {mark} around {ink[i]}");
            }
            if (mapping == GeometryMapping.Glyph) continue;
            highlight.GeometryMapping = GeometryMapping.Block;
            // The block has to reach from the bottom of the second line's advance to the top of
            // the first one's.
            var block = Surfaces(text).Single().CanvasRenderer.Mesh.Bounds;
            Assert.Equal((advance[1].YMin, advance[0].YMax), (block.Min.Y, block.Max.Y), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 3);
        }
        text.Text = $"<a>H\n<b={size}>H</b></a>";
        // The second line now has another size than the first. The advance of the first line must
        // still reach at least as low as its line box.
        Assert.InRange(Marks(RangeHeight.LineAdvance)[0].YMin, float.MinValue, Marks(RangeHeight.LineBox)[0].YMin + 0.01f);
        highlight.GeometryMapping = GeometryMapping.Range;
        foreach (var below in (string[])["H", "<c>H</c>"])
        {
            text.Text = $"<a><b={size}>H</b>\n{below}</a>";
            // Advances leave no gap and don't overlap, whatever the size of the line above and
            // whether the one below is slanted.
            Assert.Equal(Marks(RangeHeight.LineAdvance)[0].YMin, Marks(RangeHeight.LineAdvance)[1].YMax, 0.05f);
        }

        Rect[] Marks(RangeHeight height)
        {
            highlight.Height = height;
            return [.. Vertices(Surfaces(text).Single()).Chunk(4).Select(quad => Rect.FromMinMax(quad[0].Position.AsVector2(), quad[2].Position.AsVector2()))];
        }
    }

    [Fact]
    public void Spaces_are_highlighted_as_high_as_the_letters_beside_them()
    {
        var text = host.Styled("<a><b=50%>H H</b></a>", new HighlightModifier { GeometryMapping = GeometryMapping.Glyph }, new SizeModifier());
        var tops = Vertices(Surfaces(text).Single()).Chunk(4).Select(quad => MathF.Round(quad[1].Position.Y, 1)).ToArray();
        // The middle figure is the space, which has no ink to take a height from.
        Assert.Equal([tops[0], tops[0], tops[0]], tops);
    }

    [Fact]
    public void Spaces_are_highlighted_along_the_curve_of_their_letters()
    {
        var text = host.Styled("<a><b=180>HH  HH H</b></a>", new HighlightModifier { GeometryMapping = GeometryMapping.Glyph }, new ArcModifier());
        var boxes = Vertices(Surfaces(text).Single()).Chunk(4).Select(quad => (quad[0].Position + quad[2].Position) / 2).ToArray();
        // Each of the eight characters has a figure, spaces too. Neighbouring centres must stay 5
        // to 45 apart, which a space that was left off the arc would break.
        Assert.Equal(8, boxes.Length);
        Assert.All(boxes.Zip(boxes[1..]), pair => Assert.InRange(Vector3.Distance(pair.First, pair.Second), 5, 45));
    }

    [Theory]
    [InlineData(GeometryMapping.Range)]
    [InlineData(GeometryMapping.Line)]
    [InlineData(GeometryMapping.Glyph)]
    [InlineData(GeometryMapping.Block)]
    public void The_marker_of_a_list_item_is_not_highlighted(GeometryMapping mapping)
    {
        var text = host.Styled("<a><b>HH</b></a>", new HighlightModifier { GeometryMapping = mapping }, new ListModifier());
        var bounds = new List<Rect>();
        var mark = Surfaces(text).Single().CanvasRenderer.Mesh.Bounds;
        text.GetRangeBounds(0, 2, bounds);
        // The bounds of the two letters don't include the marker, so a highlight that covered it
        // would be wider than they are.
        Assert.Equal(bounds[0].Width, mark.Size.X, 3f);
    }

    [Fact]
    public void A_highlighted_block_is_as_high_as_raised_letters()
    {
        var highlight = new HighlightModifier { Height = RangeHeight.Content };
        var text = host.Styled("4<a><b>th</b></a>", highlight, new ScriptPositionModifier());
        var letters = Surfaces(text).Single().CanvasRenderer.Mesh.Bounds;
        highlight.GeometryMapping = GeometryMapping.Block;
        var block = Surfaces(text).Single().CanvasRenderer.Mesh.Bounds;
        Assert.Equal((letters.Min.Y, letters.Max.Y), (block.Min.Y, block.Max.Y), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 3);
    }

    [Theory]
    [InlineData(GeometryMapping.Range, "100%")]
    [InlineData(GeometryMapping.Range, "150%")]
    [InlineData(GeometryMapping.Glyph, "50%")]
    [InlineData(GeometryMapping.Glyph, "150%")]
    [InlineData(GeometryMapping.Block, "150%")]
    public void Highlights_and_markers_stay_while_others_stand_for_their_letters(GeometryMapping mapping, string size)
    {
        var (rolling, scramble) = (new RollingModifier(), new ScrambleModifier());
        var text = host.Styled(
            $"<d><a><b><c>12 <e={size}>34</e></c></b></a></d>", new HighlightModifier { GeometryMapping = mapping }, rolling, scramble, new ListModifier(), new SizeModifier());
        // Keeps the bounds of the highlight, and whether some glyph ends left of the first letter,
        // which is the list marker. Neither may change while rolled or scrambled glyphs are drawn
        // in place of the letters.
        var before = Seen();
        rolling.Roll = 2.5f;
        Assert.Equal(before, Seen());
        (rolling.Roll, scramble.Progress) = (0, 0);
        Assert.Equal(before, Seen());

        (Bounds, bool) Seen() => (Surfaces(text).Single().CanvasRenderer.Mesh.Bounds,
            text.Buffers!.virtualPositionedGlyphs.Span.ToArray().Any(glyph => glyph.right <= text.ResultGlyphs[0].left));
    }

    [Fact]
    public void Highlights_lie_in_the_order_of_their_priorities_and_share_a_draw_where_they_can()
    {
        var middle = new HighlightModifier { Blend = LayerBlend.Multiply, Priority = 1 };
        var text = host.Styled("<a=red>H</a><b>H</b><c=black>H</c>", new HighlightModifier(), middle, new HighlightModifier { Priority = 2 });
        // The middle highlight multiplies, so it can't share a surface with its neighbours, and
        // there are three.
        Assert.Equal([TestPaints.Red, HighlightPresentation.DefaultColor, TestPaints.Black], Surfaces(text).Select(surface => Vertices(surface)[0].Color));

        middle.Priority = -1;
        // Drawn first, the middle one no longer parts the other two, which now share a surface of
        // 2 * 4 = 8 vertices.
        Assert.Equal([4, 8], Surfaces(text).Select(surface => Vertices(surface).Length));
    }

    [Fact]
    public void Highlights_lie_in_the_order_of_their_styles_whichever_the_text_needed_first()
    {
        var text = host.Styled("<b=black>H</b>", new HighlightModifier(), new HighlightModifier());
        // At first only the second style is in use. When the first is needed later, or is turned
        // off and on, its red must still come before the black.
        Assert.Single(Surfaces(text));
        text.Text = "<b=black><a=red>H</a></b>";
        Check();
        text.Styles[0].Enabled = false;
        Surfaces(text);
        text.Styles[0].Enabled = true;
        Check();

        void Check() => Assert.Equal([TestPaints.Red, TestPaints.Black], Vertices(Surfaces(text).Single()).Select(vertex => vertex.Color).Distinct());
    }

    [Fact]
    public void A_highlight_follows_its_look_and_its_text_and_goes_with_its_style()
    {
        var modifier = new HighlightModifier();
        var text = host.Styled("<a>H</a>", modifier);
        var width = Surfaces(text).Single().CanvasRenderer.Mesh.Bounds.Size.X;

        (modifier.Padding, modifier.Order) = (new(new(0.25f, 0), UnitKind.Em), RangeDecorationOrder.Above);
        var surface = Surfaces(text).Single();
        // The padding is 0.25 em on both sides, which at 40 to the em makes 2 * 10 = 20.
        Assert.Equal(width + 20, surface.CanvasRenderer.Mesh.Bounds.Size.X, 0.01f);
        Assert.Same(text.RenderRoot.Node.Children[^1], surface.Node.Parent);

        text.Hide();
        Assert.True(surface.CanvasRenderer.Cull);
        text.Show();
        // Surfaces come and go with the tag, also across an empty text, and a fully transparent
        // colour gets none.
        foreach (var (markup, count) in new[] { ("H", 0), ("<a>H</a>", 1), ("", 0), ("<a>H</a>", 1), ("<a=#00000000>H</a>", 0) })
        {
            text.Text = markup;
            Assert.Equal(count, Surfaces(text).Count);
        }
        text.Styles.Clear();
        host.Step(2);
        // Looks for inactive graphics too, so surfaces that were only switched off would be found.
        Assert.Empty(text.Node.FindAllBelow<RangeDecorationGraphic>(inactive: true));
        Assert.Throws<ArgumentNullException>(() => modifier.Presentation = null!);
    }

    /// <summary>
    /// Draws a rect for each visible glyph and supplies its own paint, so it needs no provider.
    /// Redraw makes the protected invalidation callable from a test.
    /// </summary>
    sealed class GlyphBoxes : BaseRangeDecorationModifier
    {
        protected override IPaintProvider? DecorationPaintProvider => null;

        public void Redraw() => InvalidateDecorationOutput();

        protected override void OnBuildDecoration(in RangeDecorationContext context, ref RangeMeshWriter writer)
        {
            writer.SetPaint(new(TextPaint.Solid(TestPaints.Red)), default(Rect), RangeDecorationOrder.Behind);
            foreach (var glyph in context.VisualGlyphs()) writer.AddRect(Rect.FromMinMax(glyph.Face.bottomLeft, glyph.Face.topRight));
        }
    }

    [Fact]
    public void A_decoration_of_single_glyphs_is_drawn_again_while_they_stay_where_they_are()
    {
        var boxes = new GlyphBoxes();
        var text = host.Styled("H<a>HH</a>", boxes);
        Assert.Equal(8, Vertices(Surfaces(text).Single()).Length);
        boxes.Redraw();
        // Still two figures: the second build must replace the first, neither adding to it nor
        // leaving it empty.
        Assert.Equal(8, Vertices(Surfaces(text).Single()).Length);
    }

    [Fact]
    public void A_writer_refuses_what_it_could_not_draw()
    {
        using var output = new RangeDecorationOutput(host.Add("H"), 0);
        var writer = output.Begin();
        // A paint has to be set before anything is drawn.
        Assert.Throws<InvalidOperationException>(() => writer.AddRect(new(0, 0, 1, 1)));

        var paint = TextPaint.Solid(TestPaints.Red);
        writer.SetPaint(new(paint), default(Rect), RangeDecorationOrder.Behind);
        var unused = writer.AddVertex(default);
        // The section starts at 2 and is 3 wide, so it would end at 5, outside the figure, which
        // is 4 wide.
        Assert.Throws<ArgumentOutOfRangeException>(() => writer.AddRoundedRectSection(new(0, 0, 4, 4), new(2, 0, 3, 4), 1, RangeDecorationCorners.All));
        writer.SetPaint(new(paint with { blend = LayerBlend.Screen }), default(Rect), RangeDecorationOrder.Behind);
        // Another blend begins a new batch, and a triangle can't use vertices that were added
        // before it.
        Assert.Throws<ArgumentOutOfRangeException>(() => writer.AddTriangle(unused, unused, unused));
        output.Complete(ref writer);
        // A vertex without a triangle leaves no batch behind.
        Assert.True(output.GetMesh(RangeDecorationOrder.Behind).Batches.IsEmpty);
    }

    [Fact]
    public void The_triangles_of_a_block_fill_its_contour_whatever_its_lines_are()
    {
        // The fixed seed gives the same 2000 blocks in each run, so a failure can be repeated. One
        // more or one fewer random call changes what follows it.
        var (geometry, random) = (new RangeBlockGeometry(), new Random(5));
        for (var round = 0; round < 2000; round++)
        {
            // High and low lines that touch, overlap, even across another one, or leave gaps, with edges that are the same or hardly differ.
            var (gap, padding, origin) = (6 * random.Next(-1, 2), 10 * random.Next(3), random.Next(2) * 900.3f);
            var bands = new RangeBlockBand[random.Next(1, 7)];
            var top = origin;
            for (var i = 0; i < bands.Length; i++)
            {
                var bottom = top - (random.Next(3) == 0 ? 12 : 40);
                // The left edge is 0 to 150 and the right one 200 to 350 from the origin, so a
                // band always has a width of at least about 50.
                bands[i] = new(i, Rect.FromMinMax(new(Edge(0), bottom - padding), new(Edge(200), top + padding)));
                top = bottom - gap;
            }
            geometry.Build(bands, random.Next(4) * 10, 0.5f);

            Vector2[] contour = [.. geometry.Contour];
            // Signed triangles from the first point add up to the area of the contour even where
            // it is hollow. The filled triangles are added without sign, so gaps make their sum
            // too small and overlaps too large.
            var area = contour.Select((point, i) => Area(contour[0], point, contour[(i + 1) % contour.Length])).Sum();
            var covered = geometry.Triangles.ToArray().Chunk(3).Sum(corners => Math.Abs(Area(contour[corners[0]], contour[corners[1]], contour[corners[2]])));
            Assert.Equal(area, covered, 1f);
            // The 0.5 given to Build is how far the outer contour lies from the inner one. Points
            // at corners are farther apart, 0.71 at a right angle.
            Assert.All(geometry.OuterContour.ToArray().Zip(contour), pair => Assert.InRange(Vector2.Distance(pair.First, pair.Second), 0.49f, 1.01f));

            // The switch binds only to random.Next(3). A third of the edges are the same, a third
            // differ by less than 0.01, and the rest by up to 150.
            float Edge(float from) => origin + from + random.Next(3) switch { 0 => 0, 1 => random.NextSingle() * 0.01f, _ => random.NextSingle() * 150 };
        }

        static float Area(Vector2 a, Vector2 b, Vector2 c) => ((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X)) / 2;
    }

    [Fact]
    public void Highlights_are_drawn_on_a_canvas_under_a_mask_and_in_the_world()
    {
        const string Markup = "In <a=ramp,block,line>a block of three lines, the last</a> short. <a=teal>Plain</a>";
        host.Scene.Add(new Node("Camera") { new Camera { ClearColor = Color.White } });
        var world = new GlyphoraWorld();
        host.Scene.Add(new Node("World", rect: UiRect.Box(600, 400)) { world });
        world.Node.Position = new(0, 600, 10);
        var masked = new Glyphora();
        // The mask is smaller than the text in it, 500 by 240 against 600 by 400, so text and
        // highlights have to be cut off at its edges.
        host.Canvas.Add(new Node("Mask", rect: UiRect.Box(500, 240)) { new RectMask(), new Node("Text", rect: UiRect.Box(600, 400)) { masked } });
        foreach (var text in new GlyphoraBase[] { world, masked })
        {
            (text.Text, text.Font, text.FontSize, text.Color) = (Markup, TextHost.Regular, 80, Color.Black);
            // Each text gets a modifier of its own, with the same look, so the stored picture
            // shows both ways of drawing it.
            text.Styles.Add(Style.Tag(new HighlightModifier { Provider = TestPaints.Provider(TestPaints.Ramp("ramp")), CornerRadius = UnitValue.Em(0.3f) }, "a"));
        }
        StoredPicture.Check(host.Draw(), "Highlights", share: 0.002);
    }
}
