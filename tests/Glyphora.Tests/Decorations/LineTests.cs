using System.Numerics;
using Halvane.Tests.Components;
using Halvane.Tests.Paints;
using Zarnock.Engine;
using Zarnock.Testing;

namespace Halvane.Tests.Decorations;

public sealed class LineTests : IDisposable
{
    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    /// <summary>The quads of the line alone: they lie over the glyphs.</summary>
    List<DrawnQuad> Line(string parameters, string content = "HHH")
    {
        var text = host.Styled($"<a{parameters}>{content}</a>", new UnderlineModifier());
        return DrawnQuad.Of(host, text)[content.Length..];
    }

    [Theory]
    [InlineData("d", LineStyle.Double)]
    [InlineData("DOT", LineStyle.Dotted)]
    [InlineData("da", LineStyle.Dashed)]
    [InlineData("wavy", LineStyle.Wavy)]
    [InlineData("2px", null)]
    [InlineData("", null)]
    public void A_style_is_known_by_the_start_of_its_name(string token, LineStyle? style) =>
        Assert.Equal(style, BaseLineModifier.TryParseStyle(token, out var found) ? found : null);

    [Fact]
    public void A_solid_line_is_two_caps_and_a_piece_for_each_glyph_without_gaps()
    {
        var quads = Line("");
        Assert.Equal(5, quads.Count);
        Assert.Equal(-200, quads[0].Bounds.XMin, 0.01f);
        for (var i = 1; i < quads.Count; i++) Assert.Equal(quads[i - 1].Bounds.XMax, quads[i].Bounds.XMin, 0.001f);
    }

    [Theory]
    [InlineData(TextJustify.InterWord, "HH H")]
    [InlineData(TextJustify.InterCharacter, "HH H")]
    [InlineData(TextJustify.InterWord, "H ם H")]
    public void A_line_or_highlight_of_justified_text_has_no_gaps(TextJustify justify, string words)
    {
        var align = new AlignmentModifier { Align = HorizontalAlignment.Justify, LastLine = LastLineAlignment.Justify, Justify = justify };
        var text = host.Styled($"<a><b>{words}</b></a>", new UnderlineModifier(), align);
        var index = RangeGeometryIndex.For(text);
        index.Retain(exactGlyphs: false);
        var quads = DrawnQuad.Of(host, text)[3..].OrderBy(quad => quad.Bounds.XMin).ToArray();
        Assert.Equal((-200f, 200f), (quads[0].Bounds.XMin, quads[^1].Bounds.XMax), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.1f);
        for (var i = 1; i < quads.Length; i++) Assert.Equal(quads[i - 1].Bounds.XMax, quads[i].Bounds.XMin, 0.01f);
        var pieces = index.GetLineFragments(0, words.Length, RangeHeight.LineBox, componentLocal: true).ToArray();
        Assert.Equal(400, pieces.Sum(piece => piece.Bounds.Width), 0.1f);
    }

    [Fact]
    public void Pieces_of_a_line_meet_on_a_curve()
    {
        var text = host.Styled("<a><b>HHH</b></a>", new StrikethroughModifier(), new ArcModifier());
        var pieces = DrawnQuad.Of(host, text)[3..].OrderBy(quad => quad.Bounds.Center.X).ToArray();
        Assert.Equal(5, pieces.Length);
        for (var i = 1; i < pieces.Length; i++)
            foreach (var (end, start) in ((int, int)[])[(3, 0), (2, 1)])
                Assert.InRange(Vector3.Distance(pieces[i - 1].Corners[end], pieces[i].Corners[start]), 0, 0.01f);
    }

    [Fact]
    public void The_shadows_of_a_lines_pieces_lie_side_by_side()
    {
        var shadows = DrawnQuad.Of(host, host.Styled("<a><b>HHH</b></a>", new ShadowModifier(), new UnderlineModifier()))
            .Where(quad => quad.Mode == CoverageMode.Shadow).Skip(3).OrderBy(quad => quad.Bounds.Center.X).ToArray();
        Assert.Equal(5, shadows.Length);
        for (var i = 1; i < shadows.Length; i++) Assert.Equal(shadows[i - 1].Bounds.XMax, shadows[i].Bounds.XMin, 0.01f);
    }

    [Fact]
    public void Parameters_move_double_and_break_the_line()
    {
        var y = Line("")[0].Bounds.Center.Y;
        Assert.Equal(y + 10, Line("=,,,0.25")[0].Bounds.Center.Y, 0.001f);
        Assert.Equal(y - 6, Line("=double,3px")[1].Bounds.Center.Y, 0.001f);
        Assert.Equal(4, Line("=,,,,true", "HgH").Count);
        Assert.All(Line("=red,,,,,multiply"), quad => Assert.Equal((TestPaints.Red, LayerBlend.Multiply), (quad.Color, quad.Blend)));
    }

    [Theory]
    [InlineData("")]
    [InlineData("=dashed,2px")]
    public void No_line_is_drawn_under_letters_that_are_not_there_yet(string parameters)
    {
        var text = host.Styled($"<b>ab <a{parameters}>cdef</a> <a{parameters}>gh</a></b>", new UnderlineModifier(), new RevealModifier { Front = UnitValue.Absolute(4) });
        var line = DrawnQuad.Of(host, text)[3..];
        // A dash that doesn't fit is left out.
        var end = text.Rect.Rect.XMin + text.ResultGlyphs[3].right;
        Assert.InRange(line.Max(quad => quad.Bounds.XMax), end - 9, end + 0.01f);
    }

    [Fact]
    public void Dashes_keep_their_step_from_range_to_range_and_none_is_cut()
    {
        var quads = DrawnQuad.Of(host, host.Styled("<a=dashed,2px>HHH</a><a=red,dashed,2px>HHH</a>", new UnderlineModifier()))[6..];
        Assert.Equal(2, quads.DistinctBy(quad => quad.Color).Count());
        Assert.All(quads, quad => Assert.Equal((6, 0), (MathF.Round(quad.Bounds.Width, 2), MathF.Round(quad.Bounds.X + 200, 2) % 9)));
    }

    [Fact]
    public void A_line_has_the_text_s_fill_unless_it_has_a_paint()
    {
        var quads = DrawnQuad.Of(host, host.Styled("<a=red><b>H</b><b=black>H</b></a>", new FillModifier(), new UnderlineModifier()));
        Assert.Equal([.. Enumerable.Repeat(TestPaints.Red, 5), .. Enumerable.Repeat(TestPaints.Black, 3)], quads.Select(quad => quad.Color));
    }

    [Fact]
    public void A_line_stays_over_letters_that_are_painted_one_by_one()
    {
        var quads = DrawnQuad.Of(host, host.Styled("H<a><b>HH</b></a>", new StrikethroughModifier(), new PaintOrderModifier()));
        Assert.Equal([0, 1, 1, 1, 2, 2, 2], quads.Select(quad => quad.Glyph.Z));
    }

    [Fact]
    public void A_line_over_the_text_takes_its_shadow_along()
    {
        var quads = DrawnQuad.Of(host, host.Styled("<a><b>H</b></a>", new ShadowModifier(), new StrikethroughModifier { Overlay = true }));
        Assert.Equal("SFSSSFFF", string.Concat(quads.Select(quad => quad.Mode.ToString()[0])));
    }

    [Theory]
    [InlineData(GlyphoraRenderMode.SDF)]
    [InlineData(GlyphoraRenderMode.MSDF)]
    public void Lines_are_drawn_also_in_a_style_that_comes_later(GlyphoraRenderMode mode)
    {
        var (dots, waves) = (new UnderlineModifier(), new UnderlineModifier { Offset = -0.1f });
        var text = host.Styled("<a>dots</a> <b>waves</b>\n<a=dashed>dashes</a> <c=red>struck</c>", dots, waves, new StrikethroughModifier());
        (text.FontSize, text.Color, text.RenderMode, text.Rect.SizeDelta) = (140, Color.Black, mode, new(1000, 600));
        host.Step(2);
        (dots.Style, waves.Style) = (LineStyle.Dotted, LineStyle.Wavy);
        StoredPicture.Check(host.Draw(), "Lines", tolerance: 40, share: 0.002);
    }
}
