/*
 * Drives a RevealModifier inside a hosted text and checks which characters are hidden, what the
 * meshes hold and how often the text is shaped or meshed. Show must come first, for it creates the
 * text, ties the modifier to the r tag and attaches the recorders. After that MoveTo sets the
 * frontier and steps the host, and Wait advances the manual clock and steps again, so a test
 * decides how far a transition has got. Results are read from Seen, from the faces of the latest
 * mesh and from the counters of meshes and shapings.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane.Tests.Reveal;

public sealed class RevealTests : IDisposable
{
    const string Saying = "one two three four five six seven eight nine ten eleven twelve";

    readonly TextHost host = new();
    readonly InlineRevealHandlerProvider catalog = new();
    readonly RevealModifier reveal;
    /// <summary>
    /// Keyed by cluster and emptied at each rebuild, so it holds the latest mesh alone. A cluster
    /// without an entry was given no face, as with hidden letters and spaces.
    /// </summary>
    readonly Dictionary<int, (Vector3[] Corners, Color32 Color)> faces = [];
    Glyphora text = null!;
    int meshes, shapings;

    public RevealTests() => reveal = new() { Provider = catalog, Clock = PlaybackClock.Manual };

    public void Dispose()
    {
        host.Dispose();
        GlyphoraSettings.SetInstance(null);
    }

    /// <summary>
    /// The place of a character serves as the index for IsHidden, so the texts here keep to
    /// characters of one UTF-16 unit. Underscores replace hidden characters one for one, which
    /// keeps positions the same as in CleanText.
    /// </summary>
    string Seen => string.Concat(text.CleanText.ToArray().Select((letter, i) => text.Buffers!.IsHidden(i) ? '_' : letter));
    string[] Warnings => [.. host.Messages.Select(entry => entry.Message).Where(message => message.StartsWith("[RevealModifier]", StringComparison.Ordinal))];

    void Show(string markup, float width = 1000)
    {
        text = host.Add(markup, width, 600);
        text.Color = Color.White;
        text.Styles.Add(Style.Tag(reveal, "r"));
        text.Styles.Add(Style.Tag(new EmptyModifier(), "e"));
        host.Step();
        text.TextProcessor!.Shaped.Subscribe(() => shapings++);
        WatchFaces();
    }

    /// <summary>
    /// Attaches the recorder, then forces a rebuild so that faces is filled before the test goes
    /// on. Call it again where the text may have got another generator, as after a change of font.
    /// </summary>
    void WatchFaces()
    {
        var generator = text.MeshGenerator!;
        generator.onRebuildStart.Subscribe(() => { meshes++; faces.Clear(); });
        // Must read the vertices after the reveal has altered them, since tests expect faded
        // colours here. The colour is that of the first corner only. ToArray copies, so corners
        // kept by a test outlive the next rebuild.
        generator.onGlyph.Subscribe(
            () => faces[generator.currentCluster] = (generator.Vertices.AsSpan(generator.faceBaseIdx, 4).ToArray(), generator.Colors[generator.faceBaseIdx]), int.MaxValue);
        text.SetDirty(GlyphoraDirty.Mesh);
        host.Step();
    }

    /// <summary>
    /// Steps before it waits, so that the transition has begun at the new frontier when the time is
    /// added. With no wait the mesh shows its very beginning.
    /// </summary>
    void MoveTo(float units, float thenWait = 0)
    {
        reveal.Front = UnitValue.Absolute(units);
        host.Step();
        if (thenWait > 0) Wait(thenWait);
    }

    void Wait(float seconds)
    {
        reveal.AdvanceTime(seconds);
        host.Step();
    }

    /// <summary>
    /// Linear easing makes opacity follow time: a quarter of the duration gives 64 of 255, half
    /// gives 128 and three quarters 191.
    /// </summary>
    static FadeRevealHandler Fade(float seconds = 1) => new() { Duration = seconds, Easing = Ease.Of(EasingType.Linear) };

    /// <summary>
    /// With PerRange off the count runs on from range to range, so 3 over "ab" and "cde" shows a, b
    /// and c; with it on, 50% shows one of two letters and two of four. Text between ranges isn't
    /// counted. A unit passed only in part stays hidden, as 2.5 shows two letters, but 2.99995 is
    /// near enough to 3 to show three. Percentages below 0 or above 100 act as none or all.
    /// </summary>
    [Theory]
    [InlineData("a<r>bcd</r>e", false, TextUnit.Cluster, "abcde")]
    [InlineData("a<r=,2.5abs>bcd</r>e", false, TextUnit.Cluster, "abc_e")]
    [InlineData("<r=,2.99995abs>abcd</r>", false, TextUnit.Cluster, "abc_")]
    [InlineData("<r=,-10%>ab</r> <r=,150%>cd</r>", true, TextUnit.Cluster, "__ cd")]
    [InlineData("<r=,2abs>ae\u0301\no\u0308</r>", false, TextUnit.Cluster, "ae\u0301\n__")]
    [InlineData("<r=,3abs>ab</r>-<r=,3abs>cde</r>", false, TextUnit.Cluster, "ab-c__")]
    [InlineData("<r=,50%>ab</r>-<r=,50%>cdef</r>", true, TextUnit.Cluster, "a_-cd__")]
    [InlineData("<r=,1abs>ab<r=,1abs>cd</r>e</r>", true, TextUnit.Cluster, "a_c__")]
    [InlineData("<r=,2abs>so, far away</r>", false, TextUnit.Word, "so, far ____")]
    [InlineData("<r=,1abs,word>so far</r> <r=,1abs>so far</r>", true, TextUnit.Cluster, "so ___ s_____")]
    [InlineData("<r=,1abs>\na b\n\ncd</r>", false, TextUnit.Paragraph, "\na b\n\n__")]
    [InlineData("<r=,2abs>a\nb\nc</r>", false, TextUnit.Line, "a\nb\n_")]
    [InlineData("<r=,0abs,,true>a\nb\nc</r>\n<r=,4abs>d\ne</r>", false, TextUnit.Line, "_\n_\n_\nd\n_")]
    public void The_frontier_divides_what_is_shown_from_what_is_hidden(string markup, bool perRange, TextUnit unit, string seen)
    {
        (reveal.PerRange, reveal.Unit) = (perRange, unit);
        Show(markup);
        Assert.Equal((seen, seen.Contains('_')), (Seen, reveal.IsClipping));
        Assert.DoesNotContain(faces.Keys, cluster => seen[cluster] == '_');
    }

    /// <summary>
    /// FrontAt gives the front that brings the frontier to a position, in the modifier's unit.
    /// Before "Three" lie 8 clusters, four each in "One." and "Two.", and the six of "Three." make
    /// 14. The empty lines between don't count, hence 2 of 3 lines.
    /// </summary>
    [Theory]
    [InlineData(TextUnit.Cluster, 8, 14, false)]
    [InlineData(TextUnit.Cluster, 8, 14, true)]
    [InlineData(TextUnit.Word, 2, 3, false)]
    [InlineData(TextUnit.Line, 2, 3, false)]
    [InlineData(TextUnit.Line, 2, 3, true)]
    [InlineData(TextUnit.Paragraph, 2, 3, false)]
    public void A_pause_stands_where_a_search_has_found_its_place(TextUnit unit, float before, float all, bool collapses)
    {
        GlyphoraSettings.SetInstance(new());
        (reveal.Unit, reveal.Collapse, reveal.Front) = (unit, collapses, UnitValue.Absolute(0));
        const string Told = "O<b>ne</b>.\n\nTwo.\n\nThree.";
        text = host.Add(Told, 600, 600);
        text.Styles.ReplaceAll([Style.WholeText(reveal), Style.Tag(new EmptyModifier(), "b")]);

        // Also before it was drawn, or when nobody sees it: then only the lines aren't known.
        foreach (var isSeen in (bool[])[true, unit is TextUnit.Line, true])
        {
            text.Node.ActiveSelf = isSeen;
            Assert.Equal((all, before), (text.FrontAt(int.MaxValue, reveal).value, text.FrontAt(PlaceOf("Three"), reveal).value));
        }
        host.Step();
        foreach (var line in (string[])["Now a pause", "and another"])
        {
            // A position past the end gives the front of the whole text. Line endings add nothing
            // to it, so a paragraph appended later must start at that same front, and VisibleRange
            // ends before the two line breaks.
            var told = text.FrontAt(int.MaxValue, reveal);
            text.Text += $"\n\n{line}";
            Assert.Equal(told, text.FrontAt(PlaceOf(line), reveal));
            reveal.Front = told;
            host.Step();
            Assert.Equal(text.CleanText.ToString().IndexOf(line, StringComparison.Ordinal) - 2, reveal.VisibleRange.End);
        }

        // Of a long text, only the part around the view is laid out, or nothing yet.
        var pause = text.FrontAt(PlaceOf("another"), reveal);
        text.Node.ActiveSelf = false;
        text.Text += new string('\n', 10) + string.Concat(Enumerable.Repeat("It goes <b>on</b>\n", 2000)) + "The end";
        // The first round asks while the text is inactive, the second after it was active for two
        // steps; the answers must not depend on what is laid out.
        for (var i = 0; i < 2; i++, text.Node.ActiveSelf = true, host.Step(2))
        {
            Assert.Equal((pause, true), (text.FrontAt(PlaceOf("another"), reveal), text.IsWindowed));
            // Before "The end" come the 7 clusters of "another" and 2000 times the 10 of "It goes
            // on", spaces included but line breaks left out.
            if (unit is TextUnit.Cluster) Assert.Equal(pause.value + "another".Length + 2000 * "It goes on".Length, text.FrontAt(PlaceOf("The end"), reveal).value);
        }

        int PlaceOf(string words)
        {
            var places = new TextRange[1];
            Assert.Equal(1, text.FindAll(words, StringComparison.Ordinal, places));
            return places[0].start;
        }
    }

    /// <summary>Of a long text, only the part around the view is laid out. No tag stands for a style of the whole text.</summary>
    [Theory]
    [InlineData("all", false, TextUnit.Cluster, 15000, UnitKind.Absolute, false)]
    [InlineData("all", false, TextUnit.Word, 3010, UnitKind.Absolute, false)]
    [InlineData("all", false, TextUnit.Word, 63, UnitKind.Percent, false)]
    [InlineData("all", false, TextUnit.Paragraph, 333, UnitKind.Absolute, false)]
    [InlineData("all", false, TextUnit.Line, 401, UnitKind.Absolute, false)]
    [InlineData("all", true, TextUnit.Cluster, 50, UnitKind.Percent, false)]
    [InlineData("all", true, TextUnit.Line, 401, UnitKind.Absolute, false)]
    [InlineData("then", false, TextUnit.Cluster, 1000, UnitKind.Absolute, false)]
    [InlineData("then", true, TextUnit.Cluster, 3, UnitKind.Absolute, false)]
    [InlineData(null, false, TextUnit.Word, 3010, UnitKind.Absolute, false)]
    [InlineData(null, false, TextUnit.Line, 401, UnitKind.Absolute, false)]
    [InlineData(null, false, TextUnit.Line, 401, UnitKind.Absolute, true)]
    [InlineData("all", true, TextUnit.Word, 3010, UnitKind.Absolute, true)]
    public void The_frontier_stands_in_a_long_text_where_it_would_if_all_of_it_were_laid_out(
        string? tag, bool perRange, TextUnit unit, float front, UnitKind kind, bool collapses)
    {
        GlyphoraSettings.SetInstance(new());
        (reveal.PerRange, reveal.Unit, reveal.Front, reveal.Collapse) = (perRange, unit, new(front, kind), collapses);
        var lines = Enumerable.Range(1, 600).Select(static i =>
            $"{i}: the ferry leaves, e\u0301 \u263a, {(i % 7 == 0 ? "when it is full, and comes back when it likes\n" : "<then>then</then> waits")}");
        var markup = $"Before it\n<all>{string.Join('\n', lines)}</all>";
        text = host.Add(markup, 600, 600);
        text.Styles.ReplaceAll(
            [tag is null ? Style.WholeText(reveal) : Style.Tag(reveal, tag), Style.Tag(new EmptyModifier(), "all"), Style.Tag(new EmptyModifier(), "then")]);
        text.DeclareVisibleWindow(text.Rect.Rect);
        foreach (var next in (string[])[$"More\n{markup}\n{markup}", "Short"])
        {
            // At this threshold the text is laid out whole, and what is seen then becomes the
            // expected result. Lowering it to 16384 makes the same text windowed, as its 600 lines
            // hold more than 20000 characters.
            GlyphoraSettings.VirtualizationThreshold = int.MaxValue;
            host.Step(2);
            var (whole, isClipping) = (Seen, reveal.IsClipping);
            GlyphoraSettings.VirtualizationThreshold = 1 << 14;
            text.ScrollToParagraph(0);
            for (var i = 0; i < 20; i++, text.ScrollDocumentBy(0, 2000))
            {
                // Takes at least two steps after a scroll, then goes on until nothing is dirty,
                // but no more than 50 in all.
                for (var patience = 0; patience < 50 && (patience < 2 || text.CurrentDirtyFlags != GlyphoraDirty.None); patience++) host.Step();
                Assert.Equal((true, isClipping), (text.IsWindowed, reveal.IsClipping));
                // Finds where the window begins in the whole text, so that the windowed Seen can
                // be compared with the matching slice of the expected one.
                var start = text.ToSnapshot(text.ToDocument(default)).start;
                Assert.Equal(whole.Substring(start, text.CodepointCount), Seen);
            }
            text.Text = next;
            Assert.Equal(isClipping, reveal.IsClipping);
        }
    }

    [Fact]
    public void In_a_long_text_another_unit_reveals_as_much_and_what_fades_in_goes_on_while_it_is_scrolled()
    {
        catalog.Entries.Add(new() { Handler = Fade() });
        (reveal.Unit, reveal.Front) = (TextUnit.Paragraph, UnitValue.Absolute(2567));
        Show($"<r>{string.Join('\n', Enumerable.Repeat("one two", 4000))}</r>");
        text.DeclareVisibleWindow(text.Rect.Rect);
        text.ScrollToParagraph(2566);
        host.Step(2);
        var seen = Seen;
        foreach (var unit in (TextUnit[])[TextUnit.Word, TextUnit.Line, TextUnit.Cluster])
        {
            reveal.Unit = unit;
            host.Step(2);
            Assert.Equal(seen, Seen);
        }
        // A line "one two" has seven clusters with its space, so 2567 lines make 17969.
        Assert.Equal(UnitValue.Absolute(7 * 2567), reveal.Front);

        // The frontier goes on by two lines. Of their 14 clusters the two spaces have no face, so
        // 12 faces are half faded in, and they must still be at 128 when scrolling has built
        // another window, since no time passes.
        MoveTo(7 * 2569, thenWait: 0.5f);
        var block = text.Window!.FirstBlock;
        Assert.Equal(12, faces.Values.Count(static face => face.Color.A == 128));
        text.ScrollDocumentBy(0, -500);
        host.Step(2);
        Assert.NotEqual(block, text.Window.FirstBlock);
        Assert.Equal(12, faces.Values.Count(static face => face.Color.A == 128));
    }

    [Fact]
    public void Hundreds_of_ranges_fill_one_after_the_other()
    {
        // The letters lie at even positions. The 280th is at 558, so the visible range has length
        // 559 and 20 letters stay hidden. In the 20 characters from 551 the letters shown run from
        // 552 to 558, hence 7; from 570 on there are none.
        Show(string.Concat(Enumerable.Repeat("<r>a</r>-", 300)));
        MoveTo(280);
        Assert.Equal((new TextRange(0, 559), 20), (reveal.VisibleRange, Seen.Count('_')));
        Assert.Equal((new TextRange(552, 7), default), (reveal.VisibleRangeIn(new(551, 20)), reveal.VisibleRangeIn(new(570, 20))));
    }

    /// <summary>
    /// The inner modifier keeps its default front, which shows everything, so the outer one alone
    /// decides. A front of 4 reaches the end in both units, with four letters or three lines.
    /// </summary>
    [Theory, InlineData(false, TextUnit.Cluster), InlineData(true, TextUnit.Cluster), InlineData(true, TextUnit.Line)]
    public void What_one_modifier_hides_no_other_reveals(bool collapses, TextUnit unit)
    {
        (reveal.Collapse, reveal.Unit) = (collapses, unit);
        Show("<r>a\n<inner>bc</inner>\nd</r>");
        text.Styles.Add(Style.Tag(new RevealModifier { Collapse = collapses, Unit = unit }, "inner"));
        MoveTo(1);
        Assert.Equal("a\n__\n_", Seen);
        MoveTo(4);
        Assert.Equal("a\nbc\nd", Seen);
        MoveTo(1);
        Assert.Equal("a\n__\n_", Seen);
    }

    /// <summary>
    /// Only b is left of the range, so faces remain at 0, 1 and 7. Without collapsing, z keeps its
    /// place on the second line and nothing is shaped again. With it, the hidden text takes no room
    /// and z moves up, which needs a new shaping.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Hidden_text_keeps_its_room_without_being_shaped_again_unless_it_collapses(bool collapses)
    {
        reveal.Collapse = collapses;
        Show("a<r>bc\ndef</r>z");
        var (before, shaped) = (faces[7].Corners[0], shapings);
        MoveTo(1);
        Assert.Equal([0, 1, 7], faces.Keys);
        Assert.Equal((!collapses, !collapses, collapses ? 1 : 2), (faces[7].Corners[0] == before, shapings == shaped, text.Buffers!.lines.count));
    }

    /// <summary>
    /// At width 300 the first line is "one two three ", 14 characters with its last space. A change
    /// of Unit converts Front so that this range stays visible: 1 line becomes 3 words, then 14
    /// clusters, then 1 line again.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Another_unit_leaves_the_same_text_revealed(bool collapses)
    {
        (reveal.Unit, reveal.Collapse) = (TextUnit.Line, collapses);
        Show($"<r>{Saying}</r>", 300);
        MoveTo(1);
        Assert.Equal(new(0, "one two three ".Length), reveal.VisibleRange);
        foreach (var (unit, count) in new[] { (TextUnit.Word, 3), (TextUnit.Cluster, 14), (TextUnit.Line, 1) })
        {
            reveal.Unit = unit;
            host.Step();
            Assert.Equal((UnitValue.Absolute(count), new TextRange(0, 14)), (reveal.Front, reveal.VisibleRange));
        }
    }

    /// <summary>
    /// The font joins "ffi", so "office" has 4 glyphs, or 6 when its letters must come singly. The
    /// unit in the tag counts only while PerRange is on, which is why switching that changes the
    /// glyphs though Unit is still Cluster.
    /// </summary>
    [Fact]
    public void Letters_that_a_font_joins_are_apart_while_they_come_one_by_one()
    {
        Show("<r=,,word>office</r>");
        Assert.Equal(6, GlyphsAfter(() => { }));
        Assert.Equal(4, GlyphsAfter(() => reveal.PerRange = true));
        Assert.Equal(6, GlyphsAfter(() => reveal.PerRange = false));
        Assert.Equal(4, GlyphsAfter(() => reveal.Unit = TextUnit.Word));
        Assert.Equal(6, GlyphsAfter(() => reveal.Unit = TextUnit.Cluster));

        int GlyphsAfter(Action change)
        {
            change();
            host.Step();
            return text.ResultGlyphs.Length;
        }
    }

    /// <summary>
    /// In the first case "ab", "cd" and the space after it make 5 clusters, without the line break.
    /// In the second, 5 in the first range and 3 in "ef " make 8; the hyphen belongs to neither
    /// range.
    /// </summary>
    [Theory]
    [InlineData("<r>ab\ncd ef</r>", 2, "ab\ncd __", 5)]
    [InlineData("<r>ab cd</r>-<r>ef gh</r>", 3, "ab cd-ef __", 8)]
    public void Another_unit_counts_neither_line_endings_nor_one_range_alone(string markup, int words, string seen, int characters)
    {
        (reveal.Unit, reveal.Front) = (TextUnit.Word, UnitValue.Absolute(words));
        Show(markup);
        Assert.Equal(seen, Seen);
        reveal.Unit = TextUnit.Cluster;
        host.Step();
        Assert.Equal((UnitValue.Absolute(characters), seen), (reveal.Front, Seen));
    }

    /// <summary>
    /// With its label found, the line gives up "three" so that "more" fits on it. The name "less"
    /// is found nowhere, so no room is kept: the line stays full, "more" falls to a second one, and
    /// a warning is logged.
    /// </summary>
    [Theory, InlineData("more", "one two ", 0), InlineData("less", "one two three ", 1)]
    public void The_last_of_collapsed_lines_keeps_room_for_its_label(string label, string shown, int warnings)
    {
        (reveal.Unit, reveal.Collapse, reveal.ReserveFor, reveal.Front) = (TextUnit.Line, true, label, UnitValue.Absolute(1));
        Show($"<r>{Saying}</r><e #more>more</e>", 300);
        // Processes the same text once more, so the count below also shows that the warning isn't
        // repeated.
        text.SetDirty(GlyphoraDirty.Text);
        host.Step();
        Assert.Equal(shown + "more", Seen.Replace("_", ""));
        Assert.Equal((1 + warnings, warnings), (text.Buffers!.lines.count, Warnings.Length));
    }

    /// <summary>A speech bubble grows with what is said, and its line stays where it is until a larger word comes.</summary>
    [Theory]
    [InlineData(TextUnit.Cluster, "<big>HA!</big>")]
    [InlineData(TextUnit.Cluster, "<ruby=ha>HA!</ruby>")]
    [InlineData(TextUnit.Cluster, "<sprite=flag/>")]
    [InlineData(TextUnit.Line, "\n<sprite=flag/>")]
    public void A_line_is_as_high_as_what_is_seen_of_it(TextUnit unit, string later)
    {
        (reveal.Unit, reveal.Collapse, reveal.Front) = (unit, true, UnitValue.Absolute(unit is TextUnit.Line ? 1 : 3));
        // The front stands just after "one", or after the first line, so the tall content is still
        // hidden and must not add to the height.
        Show($"<r>one {later}</r>");
        var pictures = new InlineSpriteProvider();
        pictures.Entries.Add(new() { Name = "flag", Sprite = new(new Picture(4, 4).ToTexture()), LineHeightAbove = 2 });
        text.Styles.Add(Style.Tag(new SizeModifier { Size = UnitValue.Percent(200) }, "big"));
        text.Styles.Add(Style.Tag(new RubyModifier(), "ruby"));
        text.Styles.Add(Style.Tag(new SpriteModifier { Provider = pictures }, "sprite"));
        host.Step();
        var whole = host.Add("one", 1000, 600);
        host.Step();
        Assert.Equal(whole.PreferredHeight, text.PreferredHeight, 0.01f);
        MoveTo(9);
        Assert.True(text.PreferredHeight > whole.PreferredHeight + 1);
    }

    [Fact]
    public void Lines_on_their_way_out_are_not_cleared_for_the_label()
    {
        catalog.Entries.Add(new() { Handler = Fade() });
        (reveal.Unit, reveal.Collapse, reveal.ReserveFor, reveal.Front) = (TextUnit.Line, true, "more", UnitValue.Absolute(5));
        Show($"<r>{Saying}</r><e #more>more</e>", 300);
        // Half way through the fade the leaving lines are still drawn, so the second line must not
        // be cut short for the label yet. The next call keeps the front and adds a second, 1.5 in
        // all, after which the fade is over.
        MoveTo(2, thenWait: 0.5f);
        Assert.StartsWith("one two three four five six ", Seen);
        MoveTo(2, thenWait: 1);
        Assert.EndsWith("more", Seen.Replace("_", ""));
    }

    [Theory]
    [InlineData("<r><m>ab</m></r>", typeof(ListModifier))]
    [InlineData("<r><m>ab</m></r>", typeof(ScrambleModifier))]
    [InlineData("<r><m>ab ab ab ab ab ab ab</m></r>", typeof(EllipsisModifier))]
    public void What_modifiers_add_comes_and_goes_with_its_text(string markup, Type kind)
    {
        reveal.Front = UnitValue.Percent(0);
        Show(markup, 100);
        text.WordWrap = false;
        var modifier = (BaseModifier)Activator.CreateInstance(kind)!;
        if (modifier is ScrambleModifier scramble) scramble.Progress = 0.3f;
        text.Styles.Add(Style.Tag(modifier, "m"));
        host.Step();
        // What these modifiers add is kept as virtual glyphs, apart from the glyphs of the text,
        // so hiding the text must empty this buffer too.
        Assert.Equal(0, text.Buffers!.virtualPositionedGlyphs.count);
        MoveTo(100);
        Assert.NotEqual(0, text.Buffers.virtualPositionedGlyphs.count);
        MoveTo(0);
        Assert.Equal(0, text.Buffers.virtualPositionedGlyphs.count);
    }

    /// <summary>
    /// Showing takes 1 second and hiding 2. With a handler a unit starts as soon as the frontier
    /// enters it, so 3.5 takes in d, and after 0.25 seconds b, c and d are at 64. Back at 2, b goes
    /// on to 128, while c and d turn round and lose 0.25 / 2, which leaves 0.125, or 32. Another
    /// 0.25 seconds bring b to 191 and end c and d.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Glyphs_come_together_turn_round_where_they_are_and_stay_until_they_have_gone(bool collapses)
    {
        catalog.Entries.Add(new() { Handler = Fade(), HideHandler = Fade(2) });
        (reveal.Collapse, reveal.Front) = (collapses, UnitValue.Absolute(1));
        Show("<r>abcde</r>");
        Assert.Equal([255], Opacities());
        MoveTo(3.5f, thenWait: 0.25f);
        Assert.Equal([255, 64, 64, 64], Opacities());
        MoveTo(2, thenWait: 0.25f);
        Assert.Equal([255, 128, 32, 32], Opacities());
        Wait(0.25f);
        Assert.Equal([255, 191], Opacities());

        // A text that is another one now has no past.
        text.Text = "<r>abcdef</r>";
        host.Step();
        Assert.Equal([255, 255], Opacities());
        text.Text = "<r>ghijkl</r>";
        // The new text and the new front are taken in by the same step, so the old letters vanish
        // at once instead of fading out.
        MoveTo(0);
        Assert.Empty(Opacities());

        int[] Opacities() => [.. faces.Values.Select(face => (int)face.Color.A)];
    }

    [Theory, InlineData(false, TextUnit.Cluster), InlineData(true, TextUnit.Cluster), InlineData(true, TextUnit.Line)]
    public void Glyphs_on_their_way_stay_there_while_something_is_measured(bool collapses, TextUnit unit)
    {
        catalog.Entries.Add(new() { Handler = Fade() });
        (reveal.Collapse, reveal.Unit, reveal.Front) = (collapses, unit, UnitValue.Absolute(0));
        Show("<r>a b</r>");
        MoveTo(3, thenWait: 0.5f);
        // One measures another markup with an r tag, the other this text at a given width. Neither
        // may restart or end the fade, and no time passes, so both letters stay at 128.
        foreach (var measure in (Action[])[() => text.MeasureText(new() { text = "<r>d</r>" }), () => text.GetHeightForWidth(30)])
        {
            measure();
            text.SetDirty(GlyphoraDirty.Mesh);
            host.Step();
            Assert.Equal([128, 128], new[] { 0, 2 }.Select(letter => (int)faces[letter].Color.A));
        }
    }

    [Theory]
    [InlineData("<r>a</r>-<r>b</r>", "-<r>b</r>"), InlineData("<r>a</r>-<r>b</r>", "between")]
    public void A_text_that_comes_again_after_another_has_no_past(string markup, string between)
    {
        catalog.Entries.Add(new() { Handler = Fade() });
        Show(markup);
        Assert.Equal("a-b", Seen);
        text.Text = between;
        host.Step();
        // Comes into force together with the front of 0. The letters must not be remembered from
        // before the other text, or they would still be seen fading out.
        text.Text = markup;
        MoveTo(0);
        Assert.Equal("_-_", Seen);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_running_clock_makes_meshes_only_while_something_moves(bool collapses)
    {
        catalog.Entries.Add(new() { Handler = Fade(0.1f) });
        (reveal.Collapse, reveal.Clock) = (collapses, PlaybackClock.Unscaled);
        Show("<r>abc</r>");
        MoveTo(1);
        Assert.Equal("abc", Seen);
        // This clock isn't advanced by the test, so it sleeps until the fade of 0.1 seconds has
        // ended, and gives up after 1000 tries.
        for (var patience = 0; patience < 1000 && Seen != "a__"; patience++)
        {
            Thread.Sleep(5);
            host.Step();
        }
        var made = meshes;
        host.Step(3);
        Assert.Equal(("a__", made), (Seen, meshes));
    }

    /// <summary>
    /// The units are "a ", "bc " and "d". The front goes back from the end, so glyphs are reported
    /// as hiding, with 1 for the word wholly passed and 0.25 for the one it stands in. Distinct is
    /// needed because b and c report the same unit.
    /// </summary>
    [Fact]
    public void Listeners_hear_of_each_glyph_with_its_unit_and_the_frontier_s_way_through_it()
    {
        var heard = new List<(TextRange, float, bool)>();
        reveal.Unit = TextUnit.Word;
        Show("<r>a bc d</r>");
        RevealGlyphHandler listener = info => heard.Add((info.unit, info.Progress, info.hiding));
        reveal.GlyphRevealing += listener;
        MoveTo(1.25f);
        Assert.Equal([(new(0, 2), 1, true), (new(2, 3), 0.25f, true)], heard.Distinct());
        // With neither handler nor listener, a unit passed only in part is hidden, so "bc " goes
        // too.
        reveal.GlyphRevealing -= listener;
        host.Step();
        Assert.Equal("a ____", Seen);
    }

    [Fact]
    public void What_is_coming_goes_on_in_another_font()
    {
        catalog.Entries.Add(new() { Name = "soft", Handler = Fade() });
        reveal.Front = UnitValue.Absolute(0);
        Show("<r=soft>a</r>");
        MoveTo(1, thenWait: 0.5f);
        text.Font = TextHost.Bold;
        host.Step();
        WatchFaces();
        Assert.Equal(128, faces[0].Color.A);
        Wait(0.25f);
        Assert.Equal(191, faces[0].Color.A);
    }

    [Fact]
    public void Changes_of_the_catalog_redo_as_little_as_they_must()
    {
        var (fade, other) = (Fade(), new RevealHandlerEntry { Name = "other" });
        var named = new RevealHandlerEntry { Name = "soft", Handler = CompositeRevealHandler.Of(2, CompositeRevealHandler.Of(1, fade)) };
        catalog.Entries.Add(named);
        catalog.Entries.Add(other);
        reveal.Front = UnitValue.Absolute(0);
        // Names are matched without regard to case, so SOFT finds "soft". The second range names
        // no handler and the catalog has no unnamed entry, so b appears at once.
        Show("<r=SOFT>a</r><r>b</r>");
        MoveTo(2, thenWait: 0.5f);
        Assert.Equal((128, 255), (faces[0].Color.A, faces[1].Color.A));

        // The handler lies two composites deep, yet its change must reach the modifier, and a new
        // mesh is enough. Half way from 0.5 to 1 is 0.75, or 191.
        Assert.Equal((0, 1), Redone(() => fade.StartOpacity = 0.5f));
        Assert.Equal(191, faces[0].Color.A);
        Assert.Equal((0, 0), Redone(() => other.Name = "unused"));
        Assert.Equal((1, 1), Redone(() => catalog.Entries.Add(new())));
        Assert.Empty(Warnings);
        Assert.Equal((1, 1), Redone(() => named.Name = "hard"));
        Assert.Equal(["[RevealModifier] Reveal handler \"SOFT\" is not defined in the provider."], Warnings);

        var library = new GlyphoraRevealHandlers();
        library.Entries.Add(new() { Name = "soft", Handler = new WordsOnly() });
        Assert.Equal((1, 1), Redone(() => reveal.Provider = new AssetRevealHandlerProvider { Asset = library }));
        // WordsOnly declares Word alone while the modifier reveals clusters, so a is drawn at full
        // opacity. The change of Duration that follows must not repeat the warning.
        Assert.Equal((255, "[RevealModifier] Reveal handler WordsOnly does not declare Cluster units; it plays unchanged."), (faces[0].Color.A, Warnings[^1]));
        Assert.Equal((0, 1), Redone(() => library.Entries[0].Handler!.Duration = 3));
        Assert.Equal(2, Warnings.Length);

        (int Shapings, int Meshes) Redone(Action change)
        {
            (shapings, meshes) = (0, 0);
            change();
            host.Step();
            return (shapings, meshes);
        }
    }

    [Fact]
    public void A_copy_has_handlers_of_its_own()
    {
        var skew = new SkewRevealHandler { Angle = 5, Duration = -1 };
        // The handler inside the composite must be copied as well, or the later change of Angle
        // would reach the copy. The Duration of -1 is read back as 0.
        catalog.Entries.Add(new() { Name = "slant", HideHandler = CompositeRevealHandler.Of(2, skew) });
        var copy = new StateCopyContext().Copy(reveal)!;
        skew.Angle = 9;
        Assert.True(copy.Provider!.TryGet("Slant", out var entry));
        var copied = Assert.IsType<SkewRevealHandler>(Assert.Single(Assert.IsType<CompositeRevealHandler>(entry.HideHandler).Handlers));
        Assert.Equal((5f, 0f, new Vector2(0.5f, 0)), (copied.Angle, copied.Duration, copied.Pivot));
    }

    [Theory]
    [InlineData(typeof(SlideRevealHandler), 0.5f, 0, -1.5f, 1, 0, 223)]
    [InlineData(typeof(ScaleRevealHandler), 0.5f, 0, 0, 0.875f, 0, 223)]
    [InlineData(typeof(SpinRevealHandler), 0.5f, 0, 0, 0.91875f, 22.5f, 223)]
    [InlineData(typeof(TintRevealHandler), 0.5f, 0, 0, 1, 0, 147)]
    [InlineData(typeof(PopRevealHandler), 0.5f, 0, 0, 1.0875f, 0, 128)]
    [InlineData(typeof(FlipRevealHandler), 0.5f, 0, 0, 0.9808f, 0, 223)]
    [InlineData(typeof(WaveRevealHandler), 0, 0, 6.6f, 1, 0, 0)]
    [InlineData(typeof(SpiralRevealHandler), 0, 7.4164f, -22.8254f, 0.2f, -72, 0)]
    public void A_handler_moves_the_middle_of_a_glyph_widens_turns_and_fades_it(Type kind, float progress, float dx, float dy, float scale, float degrees, int alpha)
    {
        var (rest, face) = Play(kind, progress);
        // Corners 0 and 2 lie across from each other, so their mean is the middle. From 0 to 3
        // runs the bottom edge, whose length against the one at rest gives the scale and whose
        // slope gives the turn.
        var (moved, bottom) = ((face[0] + face[2] - rest[0] - rest[2]) / 2, face[3] - face[0]);
        Assert.Equal(
            [dx, dy, scale, degrees, alpha],
            [moved.X, moved.Y, bottom.Length() / (rest[3] - rest[0]).Length(), float.RadiansToDegrees(MathF.Atan2(bottom.Y, bottom.X)), faces[0].Color.A],
            (a, b) => Math.Abs(a - b) < 0.01f);
    }

    [Fact]
    public void Every_handler_begins_away_from_the_glyph_as_it_is_and_ends_there()
    {
        // Found by reflection, so a new sealed handler in that assembly is tested without being
        // listed here, and needs a constructor without parameters. The next line matters because
        // Assert.All passes on an empty list.
        var kinds = typeof(RevealHandler).Assembly.GetTypes().Where(type => type.IsSealed && type.IsSubclassOf(typeof(RevealHandler)) && type != typeof(CompositeRevealHandler));
        Assert.NotEmpty(kinds);
        Assert.All(kinds, kind =>
        {
            Play(kind, 0.02f);
            Assert.InRange(faces[0].Color.A, 0, 200);
            var (rest, face) = Play(kind, 0.9999f);
            Assert.Equal(rest, face, (a, b) => Vector3.Distance(a, b) < 0.05f);
            Assert.True(faces[0].Color is { R: > 253, G: > 253, B: > 253, A: > 253 });
        });
    }

    (Vector3[] Settled, Vector3[] Moving) Play(Type kind, float progress)
    {
        if (text is null) Show("<r>n</r>");
        catalog.Entries.Clear();
        // With the catalog emptied the glyph comes to rest, which gives the corners to compare
        // with, and then hides at once. The handler added afterwards lasts 1 second, so the
        // seconds waited are its progress.
        MoveTo(1, thenWait: 9);
        var rest = faces[0].Corners;
        MoveTo(0);
        var handler = (RevealHandler)Activator.CreateInstance(kind)!;
        handler.Duration = 1;
        catalog.Entries.Add(new() { Handler = handler });
        MoveTo(1, progress);
        return (rest, faces[0].Corners);
    }

    sealed class WordsOnly : RevealHandler
    {
        public override TextUnits SupportedUnits => TextUnits.Word;

        public override void Apply(in RevealGlyphInfo info) => ApplyFade(info, 0);
    }
}
