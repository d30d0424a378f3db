/*
 * Checks how list markers are drawn while a list is edited, and that the words beside them stay in
 * place. The tests add a list style to an editor or a text, call Step, and read glyph positions;
 * the placeholder test asks only whether the hint is visible. Markers that the list style draws
 * come from virtualPositionedGlyphs, and those written as characters are found in the string from
 * Drawn. The two tests with "|" in their inputs measure the layout once and hold later states to
 * it. There the bar names a caret place and is taken out of the text.
 */
namespace Halvane.Tests.Editor;

public sealed class ShownMarkerTests : EditorFixture
{
    /// <summary>The caret goes to each "|" in turn.</summary>
    [Theory]
    [InlineData("- a coat|\n- a l|amp\n|")]
    [InlineData("1. C|ome.\n2. |See.\n10. Co|me back.")]
    [InlineData("- a\n  - |b\n    3. c|\n  - d\n- e|")]
    [InlineData("- a **coat** and a **lamp** for the long way |home over the hills behind the bay, and **bread** for all of us who go\n- b|")]
    [InlineData("- |\n- b")]
    [InlineData("- a\n- |")]
    [InlineData("A\n3. |")]
    [InlineData("word\n- שלום|\n- b")]
    public void AnItemHasOneMarkerAndItsTextStaysWhereItIs(string marked)
    {
        var markup = marked.Replace("|", "");
        foreach (var placement in Enum.GetValues<ListMarkerPlacement>())
        foreach (var hasChrome in (bool[])[false, true])
        {
            var formatting = new TextFormattingBehavior();
            if (hasChrome) formatting.MarkupChrome.Add(new() { Selector = new AnyMarkup(), Style = new ColorModifier(), Parameter = "red" });
            var editor = Open("", formatting);
            var text = editor.TextComponent!;
            text.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier { MarkerPlacement = placement }));
            text.Styles.Add(Style.FromSource(new MarkdownWrapRule { Marker = "**" }, new UnderlineModifier()));
            editor.Text = markup;
            Step();
            var items = markup.Split('\n').Count(static line => line.TrimStart() is [_, ' ' or '.' or '0', ..]);
            // Measured before the caret is moved to a bar, these starts are what later states are
            // held to.
            var expected = Starts();
            Assert.Equal(items, DrawnMarkers());
            foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.RevealActiveRange, MarkupVisibility.Raw])
            {
                formatting.MarkupVisibility = visibility;
                for (var i = marked.IndexOf('|'); i >= 0; i = marked.IndexOf('|', i + 1))
                {
                    // Positions count the markup without bars, so earlier bars are taken off. In
                    // the first input the second bar is at 15 with one before it, which gives 14.
                    editor.MoveCaretTo(i - marked.AsSpan(0, i).Count('|'));
                    Step(2);
                    var written = Drawn(editor).Split('\n').Count(static line => line.TrimStart() is ['-' or (>= '0' and <= '9'), ..]);
                    // An item has its marker either written or drawn, so one that is lost or shown
                    // twice changes the sum.
                    Assert.Equal(items, written + DrawnMarkers());
                    // Raw wants all markers written. Otherwise Math.Max(1, written) equals written
                    // only from 1 up, so at least one must be, even with the caret on the empty
                    // line after the list.
                    Assert.Equal(visibility is MarkupVisibility.Raw ? items : Math.Max(1, written), written);
                    Assert.Equal(expected, Starts(), (a, b) => Math.Abs(a - b) < 5);
                    Assert.All(text.ResultGlyphs.ToArray(), static glyph => Assert.InRange(glyph.left, -1, 600));
                }
            }

            // Glyphs at the same height count as one marker, however many "10." takes.
            int DrawnMarkers() => text.Buffers!.virtualPositionedGlyphs.Span.ToArray().GroupBy(static glyph => glyph.y).Count();

            // Of the first letter in each line of the text.
            float[] Starts()
            {
                var (clean, starts) = (Drawn(editor), new List<float>());
                var isBegun = false;
                for (var i = 0; i < clean.Length; i++)
                {
                    if (clean[i] == '\n') isBegun = false;
                    // Dashes, digits and dots are passed over, so a start is the same letter
                    // whether the marker is written or drawn. A line without letters gives no
                    // start.
                    if (isBegun || !char.IsLetter(clean[i])) continue;
                    isBegun = true;
                    // A glyph's cluster is taken as an index into the drawn string.
                    foreach (ref readonly var glyph in text.ResultGlyphs)
                        if (glyph.cluster == i) starts.Add(glyph.x);
                }
                return [.. starts];
            }
        }
    }

    /// <summary>The caret stands at "|". With a letter there, all is where it was.</summary>
    [Theory]
    [InlineData("- |")]
    [InlineData("12. |")]
    [InlineData("  - |")]
    [InlineData("- |\n- b")]
    [InlineData("- a\n- |\n- b")]
    [InlineData("- a\n- |")]
    [InlineData("a\n- |")]
    public void AnItemShowsItsMarkerBeforeAnythingIsWrittenInIt(string marked)
    {
        var (markup, place) = (marked.Replace("|", ""), marked.IndexOf('|'));
        foreach (var alignment in (HorizontalAlignment[])[HorizontalAlignment.Start, HorizontalAlignment.Center, HorizontalAlignment.End])
        foreach (var vertical in Enum.GetValues<VerticalAlignment>())
        foreach (var placement in Enum.GetValues<ListMarkerPlacement>())
        {
            var editor = Open();
            var text = editor.TextComponent!;
            text.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier { MarkerPlacement = placement }));
            text.Styles.Add(Style.WholeText(new AlignmentModifier { Align = alignment }));
            text.VerticalAlignment = vertical;

            // The layout with an "i" behind the marker is the measure. No input has another "i",
            // so IndexOf finds this one, and the caret stays before it.
            editor.Text = marked.Replace("|", "i");
            var caret = editor.Read(0, editor.CodepointCount).IndexOf('i');
            editor.MoveCaretTo(caret);
            Step();
            var expected = Seen();

            // The empty item is reached in three ways: by deleting the letter, by setting the
            // text, and by typing the marker.
            editor.Execute(EditAction.DeleteNext);
            Check("emptied");
            editor.Text = markup;
            editor.MoveCaretTo(caret);
            Check("opened");
            // For "- a\n- |" place is 6 and the line break before it is at 3, so lineStart is 4
            // and "- " is removed to be typed again. On the first line LastIndexOf gives -1 and
            // lineStart is 0.
            var lineStart = markup.LastIndexOf('\n', place - 1) + 1;
            editor.Text = markup.Remove(lineStart, place - lineStart);
            editor.MoveCaretTo(caret);
            Step();
            Type(markup[lineStart..place]);
            Check("typed");

            void Check(string how)
            {
                Step();
                // A line that isn't at the start moves by the letter, too.
                var (seen, letter) = (Seen(), alignment is HorizontalAlignment.Start ? 0.1f : 11);
                Assert.Equal((how, markup, caret), (how, editor.Text, editor.CaretPosition));
                // Zip stops at the shorter list, so without the comparison of lengths a missing
                // marker could go unnoticed.
                Assert.True(expected.Zip(seen).All(pair => Math.Abs(pair.First - pair.Second) < letter) && expected.Length == seen.Length,
                    $"{how}, {alignment}, {vertical}, {placement}: {string.Join(' ', expected)} became {string.Join(' ', seen)}");
            }

            // Glyphs are sorted by place, so their order in the buffer doesn't matter.
            float[] Seen() => [
                editor.CaretRectAt(caret).X, editor.CaretRectAt(caret).Y, editor.CaretRectAt(caret).Height, text.PreferredHeight,
                .. text.Buffers!.virtualPositionedGlyphs.Span.ToArray().OrderBy(static glyph => (glyph.y, glyph.x)).SelectMany(static glyph => (float[])[glyph.x, glyph.y])];
        }
    }

    [Fact]
    public void APlaceholderMakesRoomForAMarker()
    {
        var hint = host.Texts.Add("Notes");
        var editor = Open("", new PlaceholderDecorator { Target = hint });
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        Type("- ");
        Assert.Equal(("- ", false), (editor.Text, hint.IsVisible));
        // A marker alone counts as content, so the hint must stay hidden when the editor is
        // switched off, too.
        editor.Enabled = false;
        Assert.False(hint.IsVisible);
        editor.Enabled = true;
        editor.Activate();
        // One press removes both the dash and the space, which leaves the text empty and brings
        // the hint back.
        Run(editor, EditAction.DeletePrev);
        Assert.Equal(("", true), (editor.Text, hint.IsVisible));
    }

    [Theory]
    [InlineData("☐ milk")]
    [InlineData("→")]
    [InlineData("")]
    public void AMarkerHasTheFontOfTheMarkersAroundItWhateverSignItStandsBefore(string item)
    {
        var text = host.Texts.Add($"- milk\n- {item}", 600, 200);
        text.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        Step();
        // Single fails on a second font and also when no marker is drawn.
        Assert.Single(text.Buffers!.virtualPositionedGlyphs.Span.ToArray().Select(static glyph => glyph.fontId).Distinct());
    }

    [Fact]
    public void TheMarkerOfAnItemWhoseTagIsShownStandsInTheText()
    {
        var editor = Open("", new TextFormattingBehavior { MarkupVisibility = MarkupVisibility.Raw });
        var text = editor.TextComponent!;
        text.Styles.Add(Style.Tag(new ListModifier(), "li"));
        editor.Text = "<li>a coat</li>\n<li=1>oil</li>\n<li=0,3>Go</li>";
        Step();
        var markers = text.Buffers!.virtualPositionedGlyphs.Span.ToArray();
        Assert.Equal(3, markers.GroupBy(static glyph => glyph.y).Count());
        Assert.All(markers, static glyph => Assert.InRange(glyph.left, -1, 60));
    }
}
