/*
 * Lays out real text through a host and checks what typography modifiers do to widths, glyphs,
 * lines and positions. Most tests call Show, which adds a text, attaches the modifier to its range
 * and steps the host once, and then compare the buffers with those of Plain, the same letters
 * under an empty modifier. Later changes to a text or modifier usually need another host step
 * before the buffers are read again. Expected numbers rest on a font size of 40, so 1em is 40 and
 * 0.5em is 20.
 */
using System.Text;
using Halvane.Tests.Components;

namespace Halvane.Tests.Modifiers;

public sealed class TypographyTests : IDisposable
{
    const string Saying = "The sea keeps no calendar, yet it is never late.";

    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Without a source the modifier is bound to the tag m; with one, the source decides which
    /// ranges it gets. The default width of 2000 keeps most texts on one line. The buffers are
    /// filled on return, as the host has already stepped.
    /// </summary>
    Glyphora Show(string markup, BaseModifier modifier, float width = 2000, float height = 400, bool wraps = true, RangeSource? source = null)
    {
        var text = host.Add(markup, width, height);
        text.WordWrap = wraps;
        text.Styles.Add(source is null ? Style.Tag(modifier, "m") : Style.FromSource(source, modifier));
        host.Step();
        return text;
    }

    Glyphora Plain(string text) => Show(text, new EmptyModifier());
    /// <summary>
    /// Copies the lines, so a result taken earlier can still be compared after another step.
    /// </summary>
    static TextLine[] Lines(Glyphora text) => text.Buffers!.lines.Span.ToArray();
    static string[] LineTexts(Glyphora text) => [.. Lines(text).Select(line => text.GetRangeText(line.range).Trim())];
    /// <summary>
    /// Joins the characters that are not hidden. Dots, list markers and readings are virtual glyphs
    /// and don't appear in it.
    /// </summary>
    static string Seen(Glyphora text) => string.Concat(text.CleanText.ToArray().Where((_, i) => !text.Buffers!.IsHidden(i)));
    static int[] GlyphIds(Glyphora text) => [.. text.ResultGlyphs.ToArray().Select(glyph => glyph.glyphId)];

    /// <summary>
    /// The amount counts between letters and not after the last: nun with 5 gains 2 × 5 = 10, and
    /// with -0.1em it gains 2 × -4 = -8. With 7px the space between the letters counts and the
    /// no-break space at the end doesn't. An indent of 0.5 is half of 40.
    /// </summary>
    [Theory]
    [InlineData(typeof(CharacterSpacingModifier), "<m=5>nun</m>", 10)]
    [InlineData(typeof(CharacterSpacingModifier), "<m=-0.1em>nun\nn</m>", -8)]
    [InlineData(typeof(WordSpacingModifier), "<m>n n\u00A0n\u2002n</m>", 20)]
    [InlineData(typeof(WordSpacingModifier), "<m=7px>n n\u00A0</m>", 7)]
    [InlineData(typeof(IndentModifier), "n<m=0.5>n</m>", 20)]
    [InlineData(typeof(IndentModifier), "e\u0301<m=0.5>n</m>", 20)]
    public void Spacing_widens_a_line_but_for_its_end(Type modifier, string markup, float more)
    {
        var text = Show(markup, (BaseModifier)Activator.CreateInstance(modifier)!);
        // CleanText has no markup, so the plain text holds the same letters and the difference
        // comes from the modifier.
        Assert.Equal(Lines(Plain(text.CleanText.ToString()))[0].width + more, Lines(text)[0].width, 0.01f);
    }

    [Fact]
    public void Cells_are_as_wide_as_told_or_as_the_widest_of_their_run()
    {
        var text = Show("<m=auto>iW</m><m=2em>i</m><m>il</m>", new CharacterWidthModifier());
        // The spaces in the plain text keep its letters apart: index 0 is i, 2 is W and 4 is l.
        var (cells, own) = (text.Buffers!.cpWidths.Span.ToArray(), Plain("i W l").Buffers!.cpWidths.Span.ToArray());
        // Both auto letters take the width of W, 2em is 80, and the last range is as wide as the
        // wider of i and l.
        Assert.Equal([own[2], own[2], 80, Math.Max(own[0], own[4]), Math.Max(own[0], own[4])], cells);
        // The third letter stands in the middle of its cell: after two cells of W, half of what 80
        // leaves over beside an i.
        Assert.Equal(2 * own[2] + (80 - own[0]) / 2, text.ResultGlyphs[2].x, 0.01f);
    }

    /// <summary>
    /// Undisturbed, office has 4 glyphs, as ffi is one; 6 means that every letter stands alone. A
    /// spacing of 0 keeps the joined glyph. With the underline, f and i are parted where the range
    /// ends, but fi inside one range stays joined: f, i, space, fi. The soft hyphen and the
    /// zero-width space part their letters without adding a glyph.
    /// </summary>
    [Theory]
    [InlineData(typeof(CharacterWidthModifier), "<m=1em>office</m>", 6)]
    [InlineData(typeof(CharacterSpacingModifier), "<m=3px>office</m>", 6)]
    [InlineData(typeof(CharacterSpacingModifier), "<m=0>office</m>", 4)]
    [InlineData(typeof(ColorModifier), "of<m=#f00>fi</m>ce", 6)]
    [InlineData(typeof(SizeModifier), "f<m=50%>i</m>", 2)]
    [InlineData(typeof(UnderlineModifier), "<m>f</m>i <m>fi</m>", 4)]
    [InlineData(typeof(WaveModifier), "<m>office</m>", 6)]
    [InlineData(typeof(RevealModifier), "<m>office</m>", 6)]
    [InlineData(typeof(ScrambleModifier), "<m>office</m>", 6)]
    [InlineData(typeof(EmptyModifier), "f\u00ADi f\u200Bi", 5)]
    public void Letters_that_differ_or_stand_apart_share_no_glyph(Type modifier, string markup, int glyphs) =>
        Assert.Equal(glyphs, GlyphIds(Show(markup, (BaseModifier)Activator.CreateInstance(modifier)!)).Length);

    /// <summary>
    /// Each line takes one piece that can't be divided: a letter with its accent gives 2 lines, and
    /// the joined ffi in office gives 4.
    /// </summary>
    [Theory]
    [InlineData("x\u0302x\u0302", 2)]
    [InlineData("office", 4)]
    public void What_is_wider_than_its_line_leaves_no_empty_ones_behind(string text, int lines) =>
        Assert.Equal(lines, Lines(Show(text, new EmptyModifier(), width: 5)).Length);

    [Fact]
    public void Case_and_script_change_the_glyphs_and_not_the_text()
    {
        var text = Show("<m>Aéß1</m>b", new UppercaseModifier());
        // The ß stays as it is, so each character still maps to one and the text keeps its length.
        Assert.Equal(GlyphIds(Plain("AÉß1b")), GlyphIds(text));
        Assert.Equal("Aéß1b", text.CleanText.ToString());
        Assert.Equal(GlyphIds(Plain("aé")), GlyphIds(Show("<m>AÉ</m>", new LowercaseModifier())));

        // The font has a raised form of 2, so that glyph changes. It has none for W, which keeps
        // its glyph and is made smaller instead. The capital letters in SUP show that the mode is
        // read without regard to case.
        var (raised, usual) = (Show("<m=SUP>W2</m>", new ScriptPositionModifier()), Plain("W2"));
        Assert.Equal(GlyphIds(usual)[0], GlyphIds(raised)[0]);
        Assert.NotEqual(GlyphIds(usual)[1], GlyphIds(raised)[1]);
        Assert.InRange(raised.Buffers!.cpWidths[0] / usual.Buffers!.cpWidths[0], 0.5f, 0.75f);
        Assert.InRange(Lines(Show("<m>m</m>", new SmallCapsModifier()))[0].width / Lines(Plain("M"))[0].width, 0.7f, 0.9f);
        Assert.Equal(2, GlyphIds(Show("<m=-kern,-liga>fi</m>", new FontFeatureModifier())).Length);
        Assert.Single(GlyphIds(Plain("fi")));

        // A wave alone parts the letters, but a ligature that is asked for by name is kept.
        var moving = Show("<m>fi</m>", new WaveModifier());
        moving.Styles.Add(Style.WholeText(new FontFeatureModifier { Features = "liga" }));
        host.Step();
        Assert.Single(GlyphIds(moving));
    }

    /// <summary>Right-to-left text has them before their letter.</summary>
    [Theory]
    [InlineData(typeof(CharacterSpacingModifier), "<m=10px>{0}</m>")]
    [InlineData(typeof(CharacterWidthModifier), "<m=80px>{0}</m>")]
    [InlineData(typeof(BoldModifier), "<m=900,f>{0}</m>")]
    [InlineData(typeof(IndentModifier), "{0}<m=20px>{0}</m>")]
    [InlineData(typeof(RubyModifier), "<ruby=harbour>{0}</ruby>")]
    [InlineData(typeof(ScriptPositionModifier), "<m>{0}</m>", true)]
    public void Accents_stay_on_their_letters(Type modifier, string markup, bool isSmaller = false)
    {
        foreach (var letter in (string[])["x\u0302", "\u05D1\u05B8"])
        {
            // The ruby tag is read by its own rule; the other modifiers use the tag m.
            var source = modifier == typeof(RubyModifier) ? new RubyParseRule() : null;
            Assert.Equal(Distance(Plain(letter)), Distance(Show(string.Format(markup, letter), (BaseModifier)Activator.CreateInstance(modifier)!, source: source)), 0.01f);
        }

        // Measures from the first glyph to the second. Where the modifier shrinks the letter, the
        // distance is divided by the width of that letter, so that both sides are compared as
        // proportions.
        float Distance(Glyphora text) => (text.ResultGlyphs[1].x - text.ResultGlyphs[0].x) / (isSmaller ? text.Buffers!.cpWidths[0] : 1);
    }

    [Fact]
    public void Slanted_letters_lean_out_of_their_line_by_their_own_size()
    {
        var text = Show("<m>W</m>", new ItalicModifier());
        var usual = Overhang();
        text.Styles.Add(Style.WholeText(new SizeModifier { Size = UnitValue.Percent(200) }));
        host.Step();
        // Makes sure that there is an overhang at all, as the doubling below would also hold for
        // zero.
        Assert.InRange(usual, 1, 20);
        Assert.Equal(2 * usual, Overhang(), 0.01f);

        // What the line measures beyond the advance of its only letter.
        float Overhang() => Lines(text)[0].width - text.Buffers!.cpWidths[0];
    }

    [Fact]
    public void Axes_are_shared_between_equal_ranges_and_survive_a_second_modifier()
    {
        var text = Show("<m=800>n</m><m=800>n</m><v=75%>n</v>n", new VariationModifier());
        // The font is set after the first step, so the widths that count come from the step below.
        text.Font = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Variable));
        text.Styles.Add(Style.Tag(new VariationModifier(), "v"));
        host.Step();
        var widths = text.Buffers!.cpWidths.Span.ToArray();
        // Four letters need two sets of axes: one shared by both ranges of 800, and one for 75%.
        // The last letter is left at the defaults.
        Assert.Equal(2, text.Buffers.variationConfigs.count);
        Assert.True(widths[0] == widths[1] && widths[1] > widths[3] && widths[3] > widths[2], string.Join(' ', widths));
    }

    [Theory]
    [InlineData("300")]
    [InlineData("800")]
    public void The_dots_of_a_cut_stand_as_far_apart_as_those_of_their_text(string weight)
    {
        // The text begins with a dot, whose width in the same weight is the measure for the dots
        // of the cut. The 200 letters are far too wide for the box, so a cut is certain.
        var text = Show($"<m={weight}>.{new string('n', 200)}</m>", new VariationModifier(), wraps: false);
        text.Font = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Variable));
        text.Styles.Add(Style.WholeText(new EllipsisModifier()));
        host.Step();
        var dots = text.Buffers!.virtualPositionedGlyphs;
        Assert.Equal(text.Buffers.cpWidths[0], dots[1].x - dots[0].x, 0.01f);
    }

    [Fact]
    public void A_cut_text_may_be_switched_off_by_who_hears_of_its_change()
    {
        var text = Plain("lighthouse keeper");
        // Switches the text off from inside its own notification, but only when nothing except
        // positions has changed.
        text.DirtyFlagsChanged += flags => text.Enabled &= flags != GlyphoraDirty.Positions;
        text.Styles.Add(Style.WholeText(new EllipsisModifier()));
        host.Step();
        // The setter raises the event itself, so the text is off without another step, and the
        // rest of the setter has to cope with that.
        text.HorizontalAlignment = HorizontalAlignment.Center;
        Assert.False(text.Enabled);
    }

    [Fact]
    public void A_letter_that_no_font_has_shows_that_it_is_there()
    {
        var text = Plain("a\u1200b");
        var missing = text.Buffers!.shapedGlyphs[1];
        // The letter gets the glyph for U+FFFD from the primary font, with a width of its own, so
        // that it doesn't vanish from the line.
        Assert.Equal((int)text.FontProvider!.PrimaryFont!.GetGlyphIndexForUnicode('\uFFFD'), missing.glyphId);
        Assert.True(missing.advanceX > 0);
    }

    [Fact]
    public void An_unknown_family_or_language_is_told_and_changes_nothing()
    {
        Assert.Equal(GlyphIds(Plain("ab")), GlyphIds(Show("<m=Nowhere>ab</m>", new FontModifier())));
        // Two runs, since nl is a language and parts b from a, while 1x is only reported.
        Assert.Equal(2, Show("<m=1x>a</m><m=nl>b</m>", new LanguageModifier()).Buffers!.shapedRuns.count);
        Assert.Single(host.Messages, entry => entry.Message.StartsWith("[FontModifier] Family \"Nowhere\""));
        Assert.Single(host.Messages, entry => entry.Message.StartsWith("[LanguageModifier] \"1x\""));
    }

    /// <summary>
    /// The first row reaches the bold face by family name, the second through the bold face of the
    /// usual family.
    /// </summary>
    [Theory]
    [InlineData(typeof(FontModifier), "a<m=Heavy>b</m> c")]
    [InlineData(typeof(BoldModifier), "a<m>b</m> c")]
    public void The_space_behind_a_word_in_another_font_is_not_in_that(Type modifier, string markup)
    {
        GlyphoraFont Load(string file) => GlyphoraFont.CreateFontAsset(File.ReadAllBytes(file))!;
        var (regular, stack) = (Load(TestFonts.Regular), new GlyphoraFontStack());
        stack.Families.Add(new("Usual", regular, [Load(TestFonts.Bold)]));
        stack.Families.Add(new("Heavy", Load(TestFonts.Bold), []));
        var text = Show(markup, (BaseModifier)Activator.CreateInstance(modifier)!);
        (text.Font, text.FontStack) = (regular, stack);
        host.Step();
        // The runs are a, b and then the space together with c: the space goes back to the font of
        // the text.
        Assert.Equal([1, 1, 2], text.Buffers!.shapedRuns.Span.ToArray().Select(run => run.range.length));
    }

    [Theory]
    [InlineData("a <m/> c")]
    [InlineData("a \u2714\uFE0E c")]
    [InlineData("\u05D0 \u2714\uFE0E c")]
    [InlineData("a \uE001 c")]
    public void The_space_behind_what_is_no_word_is_that_of_the_text(string markup)
    {
        // Both fonts have a space, so either could supply it and the choice is really tested.
        var (own, stack) = (TestFonts.With(' ', 'a', 'c'), new GlyphoraFontStack());
        stack.Families.Add(new("Code", TestFonts.With(' ', 0x5D0, 0x2714, 0xE001, 0xFFFC)));
        var text = Show("", new SpriteModifier());
        (text.Font, text.FontStack) = (own, stack);
        // The first round makes the same component use the second font for a Hebrew letter, so
        // that the markup is then laid out by a text with a past.
        foreach (var source in new[] { "a \u05D0 c", markup })
        {
            text.Text = source;
            host.Step();
        }
        // The character at Length - 2 is the space before c, and its run must use the text's own
        // font.
        Assert.Equal(GlyphoraFontProvider.GetFontId(own), text.Buffers!.shapedRuns.Span.ToArray().Last(run => run.range.Contains(text.CleanText.Length - 2)).fontId);
    }

    [Fact]
    public void Matched_sizes_end_with_their_range()
    {
        var text = Show("<m=x,1>nn</m>", new FontSizeMatchModifier());
        var usual = Lines(Plain("nn"))[0].width;
        Assert.InRange(Lines(text)[0].width / usual, 1.7f, 2f);
        text.Text = "nn";
        host.Step();
        // Compared without tolerance: once the tag is gone, nothing of the matched size may be
        // left.
        Assert.Equal(usual, Lines(text)[0].width);
    }

    /// <summary>
    /// A percentage applies to the height around it: 150% of 20 is 30. With scaled, the number is
    /// added to a multiple of the font size: 2 × 40 - 4 = 76.
    /// </summary>
    [Theory]
    [InlineData("<m=20>a\nb</m>", 20)]
    [InlineData("<m=h,20>a\nb</m>", 20)]
    [InlineData("<m=20><m=150%>a\nb</m></m>", 30)]
    [InlineData("<m=-4,scaled,2>a\nb</m>", 76)]
    [InlineData("<m=0,scaled>a\nb</m>", 48)]
    public void Line_heights_combine(string markup, float distance)
    {
        var lines = Lines(Show(markup, new LineHeightModifier()));
        Assert.Equal(distance, lines[1].baseline - lines[0].baseline, 0.01f);
    }

    [Fact]
    public void Gaps_lie_between_paragraphs_and_follow_a_change()
    {
        var gaps = new ParagraphSpacingModifier { After = UnitValue.Absolute(10), Before = UnitValue.Percent(50) };
        var text = Show("a\n<m>b\nc</m>\nd\ne", gaps);
        // The baselines of plain lines are 56 apart, so what remains is the added gap.
        float[] Extra() => [.. Lines(text).Zip(Lines(text).Skip(1), (above, below) => MathF.Round(below.baseline - above.baseline - 56))];
        // Before a range comes 50% of 40, which is 20. Inside it each paragraph end adds 10 after
        // and 20 before, making 30. Behind it only the 10 remains, and d and e are untouched.
        Assert.Equal([20, 30, 10, 0], Extra());
        gaps.After = UnitValue.Em(-0.25f);
        host.Step();
        // Now -0.25em takes 10 away after each paragraph: 20, then 20 - 10 = 10, then -10.
        Assert.Equal([20, 10, -10, 0], Extra());
    }

    [Fact]
    public void Lines_take_the_alignment_direction_and_edges_of_their_ranges()
    {
        var aligned = Show("a\n<m=end>b</m>\nc", new AlignmentModifier(), width: 300);
        // In a box of 300, only the line aligned to its end starts beyond 250.
        Assert.Equal([false, true, false], Lines(aligned).Select(line => aligned.ResultGlyphs[line.glyphStart].x > 250));
        // The direction of the second line's range holds for the first line as well.
        Assert.All(Lines(Show("a\n<m=r>b</m>", new DirectionModifier())), line => Assert.True(line.IsRtl));
        var trimmed = Show("<m=c,b>H</m>", new TextBoxTrimModifier());
        // Trimmed to capital height and baseline, the text is as high as a capital letter at size
        // 40.
        Assert.Equal(trimmed.FontProvider!.GetCapHeight(40), trimmed.PreferredHeight, 0.01f);
    }

    [Fact]
    public void Indents_add_up_but_not_with_themselves()
    {
        var indent = new IndentModifier();
        var text = Show("<m>a\n<m=10px>b</m></m>\nc", indent);
        // Applies the modifier a second time without parsing anew; an indent that was added to its
        // own earlier result would come out doubled.
        text.AttributeParser!.ReApply([indent]);
        text.SetDirty(GlyphoraDirty.Layout);
        host.Step();
        // The inner 10px is added to the outer 40, and the last line lies outside both ranges.
        Assert.Equal([40, 50, 0], Lines(text).Select(line => text.ResultGlyphs[line.glyphStart].x));
    }

    [Fact]
    public void Lines_end_around_what_is_kept_together_and_lose_their_separators()
    {
        Assert.Equal(["one", "two three"], LineTexts(Show("one <m>two three</m>", new NoBreakModifier(), width: 220)));
        Assert.Equal(["a | b |", "long one"], LineTexts(Show("a<sep>b<sep>long one", new SeparatorModifier(), width: 220, source: new SeparatorParseRule())));
    }

    /// <summary>
    /// Letters start over after z, so 28 is 26 + 2 and gives b. Zero has no letter and gives a
    /// question mark. 4000 is too large for Roman numerals and is written in digits.
    /// </summary>
    [Theory]
    [InlineData(OrderedMarkerStyle.LowerAlpha, 28, "b")]
    [InlineData(OrderedMarkerStyle.UpperAlpha, 0, "?")]
    [InlineData(OrderedMarkerStyle.UpperRoman, 1994, "MCMXCIV")]
    [InlineData(OrderedMarkerStyle.LowerRoman, 4, "iv")]
    [InlineData(OrderedMarkerStyle.LowerRoman, 4000, "4000")]
    public void Items_are_counted_in_the_style_of_their_level(OrderedMarkerStyle style, int number, string written)
    {
        var marker = new StringBuilder();
        style.Append(marker, number);
        Assert.Equal(written, marker.ToString());
    }

    [Theory]
    [InlineData("<m>12. n</m>", true)]
    [InlineData("<r><ruby=12>n</ruby></r>", false)]
    public void What_stands_beside_resized_text_keeps_its_own_size(string markup, bool isList)
    {
        var text = host.Add(markup, 400, 200);
        text.Styles.Add(isList ? Style.Tag(new ListModifier { Number = 12 }, "m") : Style.FromSource(new RubyParseRule(), new RubyModifier()));
        var size = new SizeModifier { Size = UnitValue.Percent(100) };
        text.Styles.Add(Style.WholeText(size));
        // Measured before the size changes, since Added steps the host and reads the current
        // state.
        var before = Added();
        size.Size = UnitValue.Percent(300);
        Assert.Equal(before, Added(), 0.01f);

        float Added()
        {
            host.Step();
            var (generator, width) = (text.MeshGenerator!, 0f);
            // The glyphs are seen only while a mesh is built, so the mesh is marked dirty and
            // built once more with the handler attached. It is detached afterwards so that a
            // second call doesn't count into the first.
            generator.onGlyph.Subscribe(Measure, int.MaxValue);
            text.SetDirty(GlyphoraDirty.Mesh);
            host.Step();
            generator.onGlyph.Unsubscribe(Measure);
            // Guards against comparing nothing with nothing, should no virtual glyph have been
            // drawn.
            Assert.NotEqual(0, width);
            return width;

            void Measure()
            {
                // The distance between two opposite corners of the glyph's quad; only glyphs that
                // the modifier has added are counted.
                if (generator.isVirtualGlyph) width += generator.Vertices[generator.faceBaseIdx + 2].X - generator.Vertices[generator.faceBaseIdx].X;
            }
        }
    }

    [Fact]
    public void Letters_are_chosen_before_their_glyphs_and_stay_when_something_is_recoloured()
    {
        // The tags are nested so that the choice of letter lies inside the choice of glyph: hkm is
        // made upper case and then lowered, Ab is made lower case and then drawn as small
        // capitals.
        var (alpha, text) = (new AlphaModifier(), host.Add("<a><sub><up>hkm</up></sub> <caps><low>Ab</low></caps></a>"));
        (string, BaseModifier)[] tags = [("a", alpha), ("sub", new ScriptPositionModifier { Mode = ScriptPositionModifier.Placement.Sub }), ("up", new UppercaseModifier()),
            ("caps", new SmallCapsModifier()), ("low", new LowercaseModifier())];
        foreach (var (name, modifier) in tags) text.Styles.Add(Style.Tag(modifier, name));
        host.Step();
        var (widths, usual) = (text.Buffers!.cpWidths.Span.ToArray(), Plain("HKM AB").Buffers!.cpWidths.Span.ToArray());
        // Index 3 is the space and is left out. All letters must be narrower than the full
        // capitals they are compared with, also the A, which is a small capital by way of a.
        Assert.All(new[] { 0, 1, 2, 4, 5 }, i => Assert.InRange(widths[i] / usual[i], 0.5f, 0.9f));
        // Changing the opacity and laying out again must not lose the glyphs chosen before, so the
        // widths have to be the same to the last bit.
        alpha.Alpha = 0.9f;
        text.SetDirty(GlyphoraDirty.Layout);
        host.Step();
        Assert.Equal(widths, text.Buffers.cpWidths.Span.ToArray());
    }

    [Fact]
    public void A_new_line_height_counts_at_once_in_what_layouts_measure()
    {
        var height = new LineHeightModifier();
        var text = Show("<m>a\nb</m>", height);
        height.HeightValue = UnitValue.Percent(200);
        host.Step();
        // The height that layouts ask for must equal the height of the text as laid out, with the
        // new value in both.
        Assert.Equal(text.TextProcessor!.ResultHeight, text.PreferredHeight, 0.01f);
    }

    [Fact]
    public void Items_begin_where_their_markers_end()
    {
        var list = new ListModifier();
        var text = Show("- a\n  - b\n10. c", list, source: new MarkdownListParseRule());
        float[] Starts() => [.. Lines(text).Select(line => text.ResultGlyphs[line.glyphStart].x)];
        var markers = text.Buffers!.virtualPositionedGlyphs.Span.ToArray().GroupBy(glyph => glyph.cluster).ToArray();
        // A bullet and its space make 2 glyphs, and the number 10 with its dot and space makes 4.
        Assert.Equal([2, 2, 4], markers.Select(marker => marker.Count()));
        // Each text starts at the right edge of its marker's last glyph.
        Assert.Equal(Starts(), markers.Select(marker => marker.Last().right), (a, b) => Math.Abs(a - b) < 0.01f);
        // The marker of the nested item begins where the text of the item above it does.
        Assert.Equal(Starts()[0], markers[1].First().left, 0.01f);

        // Read before the placement changes: the text of item 10 starts behind the widest marker.
        var widest = Starts()[2];
        list.MarkerPlacement = ListMarkerPlacement.Outside;
        host.Step();
        // Outside, each level is indented by the widest marker, so the nested item starts at twice
        // that.
        Assert.Equal([widest, 2 * widest, widest], Starts());
        // The refused call must leave the three markers in place.
        Assert.Throws<InvalidOperationException>(() => list.BulletMarkers.Clear());
        Assert.Equal(3, list.BulletMarkers.Count);
    }

    /// <summary>
    /// The direction comes from the first letter and not from a digit before it: the item with 3
    /// and Hebrew letters runs from right to left, the one with 3 eggs from left to right.
    /// </summary>
    [Theory]
    [InlineData("- שלום", true)]
    [InlineData("- 3 ביצים", true)]
    [InlineData("2. 3 eggs", false)]
    public void A_marker_stands_where_its_line_begins(string item, bool isRtl)
    {
        var text = Show(item, new ListModifier(), source: new MarkdownListParseRule());
        var (marker, letters) = (text.Buffers!.virtualPositionedGlyphs.Span.ToArray(), text.ResultGlyphs.ToArray());
        // From right to left the marker stands to the right of all letters, so its left edge meets
        // their right edge.
        if (isRtl) Assert.Equal(letters.Max(glyph => glyph.right), marker.Min(glyph => glyph.left), 0.01f);
        else Assert.Equal(letters.Min(glyph => glyph.left), marker.Max(glyph => glyph.right), 0.01f);
    }

    [Fact]
    public void A_reading_stands_over_its_word_and_makes_room_for_itself()
    {
        var text = Show("<ruby=harbour>o</ruby>n", new RubyModifier(), source: new RubyParseRule());
        var reading = text.Buffers!.virtualPositionedGlyphs.Span.ToArray();
        // One glyph for each letter of harbour.
        Assert.Equal(7, reading.Length);
        Assert.Equal(0, reading[0].left, 0.01f);
        // The reading is wider than the o under it, so the n has to start where the reading ends.
        Assert.Equal(text.ResultGlyphs[1].x, reading[^1].right, 0.01f);
        // Positions grow downwards: the reading lies at least 25 above the baseline of its word
        // and still inside the text.
        Assert.InRange(reading[0].y, 10, text.ResultGlyphs[0].y - 25);
        // The pairs are the space before the first of 3 letters and the space between them, with
        // 30 to share: 5 + 10 + 10 + 5, then 15 on each side, then 15 in each of the two gaps, and
        // last nothing.
        Assert.Equal([(5, 10), (15, 0), (0, 15), (0, 0)], Enum.GetValues<RubyAlign>().Select(align => RubyModifier.Distribute(align, 30, 3)));
    }

    /// <summary>Nothing else would tell why a heading is a pixel high.</summary>
    [Fact]
    public void A_unit_that_a_modifier_does_not_know_is_logged_once()
    {
        foreach (var (modifier, parameter) in (IEnumerable<(BaseModifier, string)>)
        [
            (new SizeModifier { Size = UnitValue.Em(1.5f) }, "size"), (new CharacterSpacingModifier { Spacing = UnitValue.Percent(10) }, "spacing"),
            (new VariationModifier { Weight = UnitValue.Em(2) }, "weight"), (new TruncateModifier { FadeLength = UnitValue.Percent(10) }, "fadeLength"),
            (new HighlightModifier { Padding = new(new(5, 5), UnitKind.Percent) }, "padding"), (new RevealModifier { Front = UnitValue.Em(1) }, "front"),
            (new ShadowModifier { Spread = UnitValue.Delta(-3) }, "spread"),
        ])
        {
            var text = host.Add("Tides");
            text.Styles.Add(Style.WholeText(modifier));
            host.Step(2);
            // A new text makes the modifier work again, and still only one message may be there.
            text.Text = "Tides and boats";
            host.Step(2);
            Assert.Contains($"'{parameter}'", Assert.Single(host.Messages).Message);
            // Clears the log and removes the text, so that the next modifier is judged on its own
            // message.
            host.Messages.Clear();
            text.Node.DestroyNow();
        }
        // The other side of the rule: an em value for the line height and a plain negative number
        // for the spacing are both understood and must log nothing.
        host.Add("Tides").Styles.Add(Style.WholeText(new LineHeightModifier { HeightValue = UnitValue.Em(2) }));
        host.Add("Tides").Styles.Add(Style.WholeText(new CharacterSpacingModifier(), "-3"));
        host.Step(2);
        Assert.Empty(host.Messages);
    }

    [Theory]
    [InlineData("<big><ruby=high>big</ruby></big>", 0)]
    [InlineData("n\n<ruby=low>n</ruby><big><ruby=high>big</ruby></big>", 1)]
    public void A_reading_stands_clear_of_enlarged_letters(string markup, int line)
    {
        var text = host.Add(markup, 600, 600);
        text.Styles.Add(Style.FromSource(new RubyParseRule(), new RubyModifier()));
        text.Styles.Add(Style.Tag(new SizeModifier { Size = UnitValue.Percent(200) }, "big"));
        host.Step();
        // Ascenders of Open Sans are 0.76 em high.
        var (baseline, reading) = (text.ResultGlyphs[^1].y, text.Buffers!.virtualPositionedGlyphs[0].y);
        // The enlarged letters are 80 high, with ascenders of 2 × 0.76 × 40 = 60.8. The reading
        // must lie above those, but no further than 108 from the baseline.
        Assert.InRange(baseline - reading, 2 * 0.76f * 40, 2.7f * 40);
        // The top of the reading, written at size 20, must stay inside the text on the first line,
        // and below the baseline of the line above on the second.
        Assert.InRange(reading - 0.76f * 20, line == 0 ? -1 : text.ResultGlyphs[0].y, baseline);
    }

    /// <summary>
    /// The number says where the cut falls: 1 takes the end away, 0 the beginning, and 0.5 the
    /// middle. The patterns don't mention dots, since Seen leaves them out.
    /// </summary>
    [Theory]
    [InlineData("1", "^The sea .*[^.]$")]
    [InlineData("0", "^[^T].* late.$")]
    [InlineData("0.5", "^The s.*late.$")]
    public void A_long_line_is_cut_to_its_box_and_whole_again_in_a_wider_one(string position, string seen)
    {
        var text = Show($"<m={position}>{Saying}</m>", new EllipsisModifier(), width: 400, wraps: false);
        Assert.Matches(seen, Seen(text));
        // The cut line fills its box nearly to the edge; the half pixel allows for rounding.
        Assert.InRange(text.TextProcessor!.ResultWidth, 360, 400.5f);
        Assert.Equal(3, text.Buffers!.virtualPositionedGlyphs.count);

        text.Rect.SizeDelta = new(2000, 400);
        host.Step();
        Assert.Equal(Saying, Seen(text));
        Assert.Equal(Lines(Plain(Saying))[0].width, Lines(text)[0].width, 0.01f);
        // Once the text fits again, the three dots must be gone and not merely out of sight.
        Assert.Equal(0, text.Buffers.virtualPositionedGlyphs.count);
    }

    [Fact]
    public void What_is_cut_out_of_the_middle_leaves_both_ends()
    {
        var text = Show("<m=0.5>photos/2024/summer/mountains/picture-0017.png</m>", new EllipsisModifier(), width: 400, wraps: false);
        Assert.Matches("^photos.*png$", Seen(text));
    }

    [Theory]
    [InlineData(typeof(EmptyModifier), false)]
    [InlineData(typeof(CharacterSpacingModifier), false)]
    [InlineData(typeof(CharacterSpacingModifier), true)]
    [InlineData(typeof(WordSpacingModifier), true)]
    [InlineData(typeof(IndentModifier), false)]
    public void Dots_stay_in_the_box_whatever_stands_behind_and_before_the_text(Type beside, bool wraps)
    {
        // The spaces at the end of the range are part of the test: they must not push the dots out
        // of the box.
        var text = Show($"<m>{Saying}\u00A0 </m>", new EllipsisModifier(), width: 400, height: 60, wraps);
        text.HorizontalAlignment = HorizontalAlignment.End;
        text.Styles.Add(Style.WholeText((BaseModifier)Activator.CreateInstance(beside)!, "9px"));
        host.Step();
        Assert.InRange(text.Buffers!.virtualPositionedGlyphs.Span[^1].right, 370, 400.5f);
        // Guards the other side: the text may neither stick out before its margin nor leave a wide
        // gap there.
        Assert.InRange(text.ResultGlyphs[0].left, Lines(text)[0].startMargin - 0.5f, 40);
    }

    [Fact]
    public void A_justified_line_has_no_hole_where_text_was_cut()
    {
        var text = Show($"The <m>sea keeps no calendar, yet it is never late, and never</m> early. {Saying}", new EllipsisModifier(), width: 400, height: 60);
        text.HorizontalAlignment = HorizontalAlignment.Justify;
        host.Step();
        var dots = text.Buffers!.virtualPositionedGlyphs.Span[^1];
        // Finds the first visible letter behind the last dot on the same line. Hidden glyphs are
        // skipped, as they keep an entry although they are cut.
        var next = text.ResultGlyphs.ToArray().First(glyph => glyph.y == dots.y && glyph.left > dots.left && !text.Buffers.IsHidden(glyph.cluster));
        // Justifying stretches spaces, and one hidden in the cut must not be stretched with them.
        Assert.InRange(next.left - dots.right, -0.01f, 5);
    }

    /// <summary>Each cuts in the layout that the other has left.</summary>
    [Theory]
    [InlineData("<m>one two three</m> and <n>four five six seven</n>", 300, 100, false)]
    [InlineData("<m>abc</m> harbour tide <n>harbour</n> x", 90, 100, false)]
    [InlineData("<m>harbour <n>tide and</n> wind</m> <n>abc</n> x", 260, 100, false)]
    [InlineData("<m>one two three</m> and <n>four five six seven</n>", 200, 90, true)]
    public void Two_that_cut_one_text_leave_no_letters_piled_up(string markup, float width, float height, bool wraps)
    {
        var text = Show(markup, new EllipsisModifier(), width, height, wraps);
        text.Styles.Add(Style.Tag(new TruncateModifier(), "n"));
        // Goes through narrow and wide twice, so that what one round leaves behind shows in the
        // next.
        foreach (var _ in (int[])[0, 1])
        {
            text.Rect.SizeDelta = new(width, height);
            host.Step();
            Assert.True(Piled() is 0 && Seen(text).Length < text.CleanText.Length, $"{Piled()} piled up in {Seen(text)}");
            text.Rect.SizeDelta = new(2000, 400);
            host.Step();
            Assert.Equal(text.CleanText.ToString(), Seen(text));
            Assert.Equal(Lines(Plain(text.CleanText.ToString()))[0].width, Lines(text)[0].width, 0.01f);
        }

        // Counts visible glyphs without any width, the mark of letters that a cut has squeezed
        // together and not hidden.
        int Piled() => text.ResultGlyphs.ToArray().Count(glyph => !text.Buffers!.IsHidden(glyph.cluster) && glyph.right <= glyph.left);
    }

    [Fact]
    public void A_high_text_ends_on_the_last_line_that_fits_and_keeps_what_follows_its_range()
    {
        var text = Show($"<m>{Saying}\n{Saying}</m> more", new EllipsisModifier(), width: 400, height: 120);
        var cut = Seen(text);
        // The letter before the last space shows that the cut leaves no space of its own; the one
        // in front of more belongs to the text behind the range.
        Assert.Matches("^The sea keeps no calendar.*\\S more$", cut);
        Assert.Equal(2, Lines(text).Length);

        text.VerticalAlignment = VerticalAlignment.Bottom;
        host.Step();
        // Alignment moves the lines but must not change where they are cut.
        Assert.Equal((cut, 2), (Seen(text), Lines(text).Length));
        text.Rect.SizeDelta = new(400, 1000);
        host.Step();
        Assert.Equal(text.CleanText.ToString(), Seen(text));
        Assert.Equal(6, Lines(text).Length);
        Assert.Equal("tide\nsea", Seen(Show("<m>tide\n</m>sea", new EllipsisModifier(), height: 60)));
    }

    /// <summary>
    /// The box has room for one line. Nested ranges are cut as one, so there are three dots and not
    /// six, and the text behind the range follows on the same line.
    /// </summary>
    [Theory]
    [InlineData("<m>one two three four\n</m>five")]
    [InlineData("<m>a\nw<m>ind tide late</m></m> x")]
    [InlineData("<m>a\nw<m>ind tide late and harbour</m></m> x")]
    public void What_follows_a_cut_moves_up_behind_its_dots(string markup)
    {
        var text = Show(markup, new EllipsisModifier(), width: 300, height: 60);
        var dots = text.Buffers!.virtualPositionedGlyphs.Span;
        Assert.Equal((1, 3), (Lines(text).Length, dots.Length));
        // The last letter starts at or behind the last dot and within the box.
        Assert.InRange(text.ResultGlyphs[^1].left, dots[^1].right - 0.01f, 300);
    }

    [Fact]
    public void Dots_stand_where_reading_ends_also_from_right_to_left()
    {
        var text = Show("<m>late םםם םםם םםם םםם</m>", new EllipsisModifier(), width: 300, height: 60);
        var dots = text.Buffers!.virtualPositionedGlyphs.Span;
        // Clusters below 5 are the word late and its space; the others are Hebrew.
        var seen = text.ResultGlyphs.ToArray().Where(glyph => !text.Buffers.IsHidden(glyph.cluster)).ToLookup(glyph => glyph.cluster < 5);
        // The line runs from left to right while its Hebrew part is read from the right. Reading
        // therefore ends at the left edge of that part, and the dots stand between it and late.
        Assert.InRange(dots[0].left, seen[true].Max(glyph => glyph.right) - 0.01f, seen[false].Min(glyph => glyph.left));

        // Where one letter would fit, too, they don't go up to the line before.
        text = Show("ם\n<m>םםםםםםםםםםם</m>", new EllipsisModifier(), width: 80, height: 110);
        Assert.Equal((2, "ם\n"), (Lines(text).Length, Seen(text)));
    }

    [Fact]
    public void A_cut_text_still_says_how_wide_it_would_like_to_be()
    {
        var (cut, whole) = (Show("<m>a\nb\nharbour</m>", new EllipsisModifier(), height: 60), Plain("a\nb\nharbour"));
        Assert.Equal("a", Seen(cut));
        cut.MeasureText();
        // Layouts ask for these widths to decide how much room to give. If they were those of the
        // cut text, it could never grow back.
        Assert.Equal((whole.GetMinContentWidth(), whole.GetMaxContentWidth()), (cut.GetMinContentWidth(), cut.GetMaxContentWidth()));
    }

    [Theory]
    [InlineData(typeof(AlignmentModifier), "<m=end>c</m>")]
    [InlineData(typeof(SizeModifier), "<m=300%>c</m>")]
    [InlineData(typeof(LineHeightModifier), "<m=200>c</m>")]
    [InlineData(typeof(ParagraphSpacingModifier), "<m=0,50>c</m>")]
    [InlineData(typeof(RubyModifier), "<ruby=high>c</ruby>")]
    [InlineData(typeof(ListModifier), "1. c")]
    public void What_is_cut_out_has_no_say_in_how_the_rest_looks(Type kind, string hidden)
    {
        // Compares glyphs and exact positions with those under an empty modifier, both times with
        // the same source, so the markup is read the same way.
        Assert.Equal(Places(new EmptyModifier()), Places((BaseModifier)Activator.CreateInstance(kind)!));

        (int, float, float)[] Places(BaseModifier modifier)
        {
            RangeSource? source = kind == typeof(RubyModifier) ? new RubyParseRule() : kind == typeof(ListModifier) ? new MarkdownListParseRule() : null;
            var text = Show($"a\nb\n{hidden}", modifier, width: 400, height: 120, source: source);
            text.Styles.Add(Style.WholeText(new EllipsisModifier()));
            host.Step();
            Assert.Equal("a\nb", Seen(text));
            // Keeps the visible letters and all virtual glyphs, which have no shaped glyph behind
            // them. A marker or reading left over from the hidden line would show up as an extra
            // entry.
            return [.. text.ResultGlyphs.ToArray().Concat(text.Buffers!.virtualPositionedGlyphs.Span.ToArray())
                .Where(glyph => glyph.shapedGlyphIndex < 0 || !text.Buffers.IsHidden(glyph.cluster)).Select(glyph => (glyph.glyphId, glyph.x, glyph.y))];
        }
    }

    [Fact]
    public void A_truncated_text_fades_into_its_cut()
    {
        var truncate = new TruncateModifier();
        var text = Show($"<m>{Saying}</m>", truncate, width: 400, wraps: false);
        var faded = new List<int>();
        var generator = text.MeshGenerator!;
        generator.onGlyph.Subscribe(() =>
        {
            if (generator.TryGetOpacityRamp(generator.faceBaseIdx, out _)) faded.Add(generator.currentCluster);
        }, int.MaxValue);
        // Changed only after the handler is attached, so that the next step draws again and the
        // handler sees it.
        truncate.FadeLength = UnitValue.Em(2);
        host.Step();
        Assert.Equal(0, text.Buffers!.virtualPositionedGlyphs.count);
        Assert.InRange(faded.Count, 2, 6);
        // The text is cut at its end, so positions in the visible part equal clusters, and the
        // last letter to fade is the last one seen.
        Assert.Equal(Seen(text).TrimEnd().Length - 1, faded[^1]);
    }
}
