/*
 * Checks how formulas in a text are parsed, laid out and drawn by MathModifier with an installed
 * OpenType math font; tests that need the font are skipped where it is missing. Show puts markup
 * into a text of 1000 by 1000 and lets the host take a step, Drawn reads the glyphs added to the
 * text, and Set gives them relative to the formula's own origin. Since y points down, a smaller y
 * is higher up. Styles or text changed after Show take another host step before the results are
 * read.
 */
using Halvane.Tests.Components;
using Halvane.Tests.Paints;
using Zarnock.Engine;
using Zarnock.Testing;

namespace Halvane.Tests.Formulas;

public sealed class MathModifierTests : IDisposable
{
    /// <summary>
    /// An em has 18 mu, so at this size one mu is 2 units; expected gaps are given in mu.
    /// </summary>
    const float Em = 36, Mu = Em / 18, Precision = 0.01f;

    /// <summary>
    /// Static, so one font serves all tests of the class, including any glyph data it has gathered;
    /// it is null where the font is not installed.
    /// </summary>
    static readonly GlyphoraFont? installed = GlyphoraFont.CreateFontAsset(InstalledMathFont.Read());

    readonly TextHost host = new();

    static GlyphoraFont MathFont
    {
        get
        {
            Assert.SkipWhen(installed is null, $"{InstalledMathFont.FileName} is not installed.");
            return installed;
        }
    }

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The right side of ?? is evaluated only without a modifier, so a test that brings its own
    /// does not touch MathFont here and is not skipped at this point.
    /// </summary>
    Glyphora Show(string markup, MathModifier? modifier = null, MathDelimiters delimiters = MathDelimiters.LatexInline)
    {
        var text = host.Add(markup, 1000, 1000, Em);
        text.Styles.Add(Style.FromSource(new MathParseRule { Delimiters = delimiters }, modifier ?? new() { MathFont = MathFont }));
        host.Step();
        return text;
    }

    /// <summary>From the left end of the formula's baseline, with y pointing down.</summary>
    PositionedGlyph[] Set(string formula)
    {
        var text = Show($@"\({formula}\)");
        Assert.DoesNotContain(host.Messages, entry => entry.Severity >= LogSeverity.Warning);
        var origin = text.ResultGlyphs[0];
        return [.. Drawn(text).Select(glyph => glyph with
        {
            x = glyph.x - origin.left, left = glyph.left - origin.left, right = glyph.right - origin.left,
            y = glyph.y - origin.y, top = glyph.top - origin.y, bottom = glyph.bottom - origin.y,
        })];
    }

    static PositionedGlyph[] Drawn(Glyphora text) => text.Buffers!.virtualPositionedGlyphs.Span.ToArray();
    static float Middle(PositionedGlyph glyph) => (glyph.left + glyph.right) / 2;

    /// <summary>
    /// A binary sign has 4 mu on both sides, a relation 5 and a comma 3 after it. A sign without a
    /// left operand, or before a closing bracket, is no binary sign and gets none: in "-a++b" only
    /// the first of the two pluses does. With a quad the gap is 18 + 5 = 23, and with a negative
    /// thin space 5 - 3 = 2. In script style these gaps vanish.
    /// </summary>
    [Theory]
    [InlineData("a+b=c", 4, 4, 5, 5)]
    [InlineData("-a++b", 0, 4, 4, 0)]
    [InlineData("(a+),b", 0, 0, 0, 0, 3)]
    [InlineData(@"a\quad=\!b", 23, 2)]
    [InlineData(@"\scriptstyle a+b=c", 0, 0, 0, 0)]
    public void Atoms_stand_apart_by_their_classes(string formula, params int[] mus)
    {
        var glyphs = Set(formula);
        Assert.Equal(mus, glyphs.Zip(glyphs[1..], (left, right) => (int)MathF.Round((right.left - left.right) / Mu)));
    }

    [Fact]
    public void Scripts_shrink_twice_keep_apart_and_are_followed_after_the_longer()
    {
        var tower = Set("x^{x^{x^x}}");
        Assert.True(tower[0].scale == 1 && tower[1].scale < 1 && tower[2].scale < tower[1].scale && tower[3].scale == tower[2].scale);

        // The glyphs are the integral, g, two h and y. The lower script begins at the integral's
        // right edge and the upper one further right, as the sign leans. As hh reaches further
        // than g, y is measured from the second h.
        var glyphs = Set(@"\int^g_{hh}y");
        var (letter, sup, sub, next) = (glyphs[0], glyphs[1], glyphs[2], glyphs[4]);
        Assert.True(sup.y < 0 && sub.y > 0 && sup.bottom < sub.top);
        Assert.Equal(letter.right, sub.left, Precision);
        Assert.InRange(sup.left - sub.left, Precision, Em / 2);
        Assert.InRange(next.left - glyphs[3].right, 3 * Mu, 5 * Mu);
    }

    [Theory]
    [InlineData(@"\sum_n", false, false)]
    [InlineData(@"\sum\limits_n", false, true)]
    [InlineData(@"\displaystyle\sum_n", true, true)]
    [InlineData(@"\displaystyle\sum\nolimits_n", true, false)]
    public void A_sum_grows_and_takes_its_limits_below_it_in_display_style(string formula, bool isLarge, bool isBelow)
    {
        // A sum is large if its glyph differs from that of a lone "∑" in text style. Its limit is
        // below if it starts under the sum's bottom and ends before its right edge; otherwise it
        // stands beside it.
        var glyphs = Set(formula);
        Assert.Equal((isLarge, isBelow), (glyphs[0].glyphId != Set("∑")[0].glyphId, glyphs[1].top > glyphs[0].bottom && glyphs[1].right < glyphs[0].right));
    }

    [Theory]
    [InlineData(@"\frac{1}{22222}")]
    [InlineData(@"\dfrac{1}{22222}")]
    public void A_fraction_is_centred_above_and_below_the_axis(string formula)
    {
        // Glyph 0 is the numerator and 1 to 5 are the twos, so glyph 3 is the middle of the
        // denominator. The rule is not among the glyphs, and a minus sign stands in for the axis.
        var (glyphs, minus) = (Set(formula), Set("-")[0]);
        Assert.Equal(Middle(glyphs[3]), Middle(glyphs[0]), Precision);
        Assert.True(glyphs[0].bottom < minus.top && glyphs[3].top > minus.top);
    }

    [Fact]
    public void A_space_alone_above_a_rule_moves_nothing_below_it() => Assert.Equal(Set(@"\frac{}{1}")[0].y, Set(@"\frac{\qquad}{1}")[0].y, Precision);

    /// <summary>
    /// An empty subscript still takes depth, so the numerator is pushed up, to a smaller y.
    /// </summary>
    [Fact]
    public void An_empty_script_keeps_its_place() => Assert.True(Set(@"\frac{a_{}}{b}")[0].y < Set(@"\frac{a}{b}")[0].y);

    [Theory]
    [InlineData(2, false), InlineData(9, true)]
    public void Brackets_cover_their_matrix_and_are_pieced_together_when_no_glyph_does(int rows, bool isAssembled)
    {
        // Each row has one digit, so what remains is split evenly between the two brackets: 4
        // glyphs in 2 rows leave 1 for each.
        var glyphs = Set($@"\begin{{bmatrix}}{string.Concat(Enumerable.Repeat(@"1\\", rows))}\end{{bmatrix}}");
        var bracket = glyphs[..((glyphs.Length - rows) / 2)];
        var cells = glyphs[bracket.Length..^bracket.Length];

        Assert.Equal(isAssembled, bracket.Length > 1);
        // The pieces run from bottom to top: the first has the lowest edge and the last the
        // highest. Neighbours must overlap, or the bracket would show a gap.
        Assert.True(bracket[^1].top <= cells[0].top + 0.1f && bracket[0].bottom >= cells[^1].bottom - 0.1f);
        Assert.All(bracket.Zip(bracket[1..]), pair => Assert.True(pair.Second.bottom > pair.First.top));
    }

    [Theory]
    [InlineData("1 & 2", "33 & 44", 0)]
    [InlineData("1 &= 2", "33 &= 44", 5)]
    [InlineData("1 &-2", "33 &-44", 4)]
    public void Equations_are_aligned_at_their_ampersand_and_as_far_apart_as_lines(string first, string second, int mus)
    {
        var glyphs = Set($@"\begin{{aligned}} {first} \\ {second} \end{{aligned}}");
        // The second row starts at the first glyph with a lower baseline. It begins with two
        // digits, so its glyph at row + 1 ends the left column and the one at row + 2 starts the
        // right column. The single digit above must end at the same edge.
        var row = Array.FindIndex(glyphs, 1, glyph => glyph.y > glyphs[0].y + Precision);
        Assert.Equal(glyphs[row + 1].right, glyphs[0].right, Precision);
        Assert.Equal(glyphs[row + 1].right + mus * Mu, glyphs[row + 2].left, Precision);
        Assert.Equal(glyphs[row + 2].left, glyphs[1].left, Precision);
        Assert.Equal(1.2f * Em, glyphs[row].y - glyphs[0].y, Precision);
    }

    /// <summary>
    /// Parts are 600 long and overlap by 100 to 150. Two ends reach 1200 - 100 = 1100 without the
    /// extender. For 2000, three parts give at most 1600, so the extender is used twice: 2400 -
    /// 2000 = 400 is spread over 3 joints. The huge target would take too many parts and yields no
    /// plan and an empty sequence.
    /// </summary>
    [Theory]
    [InlineData(1100, 2, 100)]
    [InlineData(2000, 4, 400 / 3.0)]
    [InlineData(1e9, 0, 0)]
    public void An_assembly_repeats_its_extender_and_spreads_the_overlap(double target, int count, double overlap)
    {
        var end = new HB.hb_ot_math_glyph_part_t { fullAdvance = 600, startConnectorLength = 150, endConnectorLength = 150 };
        var sequence = new PooledBuffer<HB.hb_ot_math_glyph_part_t>();

        var isPlanned = MathLayoutEngine.TryPlanAssembly([end, end with { flags = 1 }, end], target, 100, ref sequence, out var found);

        Assert.Equal((count > 0, count), (isPlanned, sequence.count));
        Assert.Equal(overlap, found, Precision);
    }

    [Fact]
    public void A_formula_takes_room_in_its_line_and_a_displayed_one_is_centred()
    {
        var (low, tall) = (Show("a\n$x$b"), Show("a\n$\\dfrac{x}{\\dfrac{x}{x}}$b"));
        Assert.Equal(Drawn(low)[0].right, low.ResultGlyphs[^1].left, Precision);
        Assert.True(tall.ResultGlyphs[^1].y > low.ResultGlyphs[^1].y && Drawn(tall)[0].top > tall.ResultGlyphs[0].y);

        // The text is 1000 wide, so a centred formula has its middle at 500, and the letter after
        // it starts a new line at 0.
        var displayed = Show(@"a \[x\] b", delimiters: MathDelimiters.LatexDisplay);
        Assert.Equal(500, Middle(Drawn(displayed)[0]), 0.5f);
        Assert.Equal(0, displayed.ResultGlyphs[^1].left, Precision);
    }

    /// <summary>
    /// The formula occupies one object replacement character in the text. Its place must start at 0
    /// in left-to-right and right-to-left text alike, so the excess runs out on the right.
    /// </summary>
    [Theory, InlineData("a"), InlineData("א")]
    public void Of_a_displayed_formula_that_is_too_wide_the_beginning_is_seen(string before)
    {
        var text = Show($@"{before} \[{string.Concat(Enumerable.Repeat("x+", 50))}x\] {before}", delimiters: MathDelimiters.LatexDisplay);
        Assert.Equal(0, text.ResultGlyphs.ToArray().Single(glyph => text.RenderedCodepoints[glyph.cluster] == UnicodeData.ObjectReplacementCharacter).left, Precision);
        Assert.True(Drawn(text)[^1].right > 1000);
    }

    [Fact]
    public void A_formula_follows_the_size_of_its_range_and_goes_when_its_text_is_cut()
    {
        // Sixty letters push the formula beyond the edge, into the part that the ellipsis removes.
        // The last check goes by the math font, as other glyphs may still be drawn.
        var (plain, large, cut) = (Show("$a+b$c"), Show("<size=200%>$a+b$</size>c"), Show($"<cut>{new string('m', 60)} $a+b$</cut>"));
        large.Styles.Add(Style.Tag(new SizeModifier(), "size"));
        cut.WordWrap = false;
        cut.Styles.Add(Style.Tag(new EllipsisModifier(), "cut", "1"));
        host.Step();

        Assert.Equal(2 * Drawn(plain)[2].left, Drawn(large)[2].left, Precision);
        Assert.Equal(2 * DrawnQuad.Of(host, plain)[^1].Bounds.Height, DrawnQuad.Of(host, large)[^1].Bounds.Height, 0.1f);
        Assert.Equal(2 * plain.ResultGlyphs[^1].left, large.ResultGlyphs[^1].left, Precision);
        Assert.DoesNotContain(Drawn(cut), glyph => glyph.fontId == Drawn(plain)[0].fontId);
    }

    [Fact]
    public void A_formula_in_raised_text_is_as_small_and_as_high_as_that()
    {
        var text = Show("$x$<sup>$x$c</sup>");
        text.Styles.Add(Style.Tag(new ScriptPositionModifier(), "sup"));
        host.Step();

        // The raised formula comes first among the drawn glyphs, although it is second in the
        // markup.
        var (raised, plain) = (Drawn(text)[0], Drawn(text)[1]);
        Assert.Equal(raised.right, text.ResultGlyphs[^1].left, Precision);
        Assert.True(raised.scale < plain.scale && raised.y < plain.y - Em / 5);
    }

    [Fact]
    public void A_formula_gets_narrower_with_its_line()
    {
        var text = Show("$a+b$c");
        // With equal smallest and largest sizes the font size cannot give way, so only the glyph
        // scale can make the text fit into nine tenths of its width. The letter c must still
        // follow the narrowed formula directly.
        var whole = text.MeasureText().X;
        (text.WordWrap, text.AutoSize, text.MinFontSize, text.MaxFontSize, text.Rect.SizeDelta) = (false, true, Em, Em, new(0.9f * whole, 100));
        text.FitSteps.Add(new GlyphScaleFitStep { MaxCompression = 20 });
        host.Step();
        Assert.InRange(text.TextProcessor!.AppliedFit.glyphScale, 0.8f, 0.95f);
        Assert.Equal(text.ResultGlyphs[^1].left, Drawn(text)[^1].right, Precision);
    }

    [Fact]
    public void Markers_and_highlights_take_a_formula_for_seen()
    {
        var text = Show("<li><m>$x$</m></li>");
        text.Styles.Add(Style.Tag(new ListModifier(), "li"));
        text.Styles.Add(Style.Tag(new HighlightModifier(), "m"));
        host.Step(2);

        var (formula, marker) = (Drawn(text)[0], Drawn(text)[1]);
        Assert.InRange(marker.right, 0, formula.left);
        Assert.Equal(formula.right - formula.left, text.Node.FindAllBelow<RangeDecorationGraphic>().Single().CanvasRenderer.Mesh.Bounds.Size.X, Precision);
    }

    [Fact]
    public void A_text_is_measured_with_its_formulas_before_it_is_shown()
    {
        var text = host.Add("<math>x</math>");
        text.Styles.Add(Style.FromSource(new MathParseRule(), new MathModifier { MathFont = MathFont }));
        var measured = text.MeasureText();
        host.Step();
        // The measured width is rounded up to a whole unit, so the drawn width is rounded the same
        // way.
        Assert.Equal(MathF.Ceiling(Drawn(text)[0].right), measured.X);
    }

    [Fact]
    public void A_rule_is_drawn_and_goes_with_its_formula()
    {
        var empty = host.Draw();
        // The quad draws nothing, so every pixel that differs belongs to the overline, and none
        // may remain once the text is blank.
        var text = Show(@"$\overline{\qquad}$");
        text.Color = new(1, 0, 0, 1);
        Assert.InRange(host.Draw().CountDifferent(empty), Em, 5 * Em);

        text.Text = " ";
        Assert.Equal(0, host.Draw().CountDifferent(empty));
    }

    [Fact]
    public void A_font_whose_caches_were_cleared_draws_new_symbols()
    {
        var text = Show("$x$");
        var fontId = Drawn(text)[0].fontId;
        // This empties the shared font while a text is using it. The new symbols must still come
        // from that font, not from a fallback.
        MathFont.ClearDynamicData();
        text.Text = @"$\left\lfloor\aleph\right\rfloor$";
        host.Step();
        Assert.Equal([fontId, fontId, fontId], Drawn(text).Select(glyph => glyph.fontId));
    }

    [Fact]
    public void What_is_no_formula_shows_its_source_between_bars_and_is_reported_once()
    {
        var text = Show("$a}b$");
        // The text changes but the faulty formula does not, so it is processed again and must not
        // be reported again. Drawn then has a bar at either end, which the range strips. The
        // offset in the message counts within the formula: the brace is at 1 in "a}b".
        text.Text = "$a}b$!";
        host.Step();

        Assert.Equal(Show("a}b").ResultGlyphs.ToArray().Select(glyph => glyph.glyphId), Drawn(text)[1..^1].Select(glyph => glyph.glyphId));
        Assert.Equal(
            "[MathModifier] Invalid math expression at UTF-16 offset 1: \"a}b\". The formula shows its source text.",
            Assert.Single(host.Messages, entry => entry.Severity >= LogSeverity.Warning).Message);
    }

    [Theory]
    [InlineData(false, "MathModifier requires a math font.")]
    [InlineData(true, "does not contain an OpenType MATH table.")]
    public void A_text_without_a_math_font_fails_until_it_gets_one(bool hasFont, string message)
    {
        var modifier = new MathModifier { MathFont = hasFont ? TextHost.Regular : null };
        var text = Show("$x$", modifier);
        // This is checked before MathFont is used, so the error message is tested even where the
        // math font is missing; the recovery below is skipped there.
        Assert.Contains(host.Messages, entry => entry.Exception?.Message.EndsWith(message) == true);

        modifier.MathFont = MathFont;
        host.Step();
        Assert.Single(Drawn(text));
    }
}
