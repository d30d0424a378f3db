/*
 * Checks that restyling a text while someone types leaves the editing itself untouched. One test
 * lets Write produce a text twice, plain and with an action from the table repeated after each
 * letter, and compares all that was recorded. The other keeps the finds of a search in a
 * MutableRangeSource and follows them through typing and deleting. Ranges are handed over with the
 * revision of a fresh snapshot, because their offsets hold for that text.
 */
using Zarnock.Engine.Input;

namespace Halvane.Tests.Editor;

/// <summary>A spell checker, a search or a theme changes what is marked with every letter, and whoever types notices nothing but the marks.</summary>
public sealed class MarksWhileTypingTests : EditorFixture
{
    /// <summary>
    /// Each entry does its setup once for a text component and returns the action that Write
    /// repeats. What must survive between calls, such as the style of the last search, lives in the
    /// closure.
    /// </summary>
    static readonly Dictionary<string, Func<GlyphoraBase, Action>> ways = new()
    {
        ["ranges that code sets"] = static text =>
        {
            var marks = new MutableRangeSource();
            text.Styles.Add(Style.FromSource(marks, new UnderlineModifier { Style = LineStyle.Wavy }));
            return () => marks.SetRanges(text.CaptureTextSnapshot().Revision, [new TextRange(0, 2)]);
        },
        ["a style for each search"] = static text =>
        {
            Style? found = null;
            return () =>
            {
                if (found is not null) text.Styles.Remove(found);
                text.Styles.Insert(0, found = Style.Ranges(new HighlightModifier(), [new(0, 2)]));
            };
        },
        ["a style that is switched on and off"] = static text =>
        {
            var style = Style.Range(new HighlightModifier(), 0, 2);
            text.Styles.Add(style);
            return () => style.Enabled = !style.Enabled;
        },
        ["another modifier"] = static text =>
        {
            var style = Style.WholeText(new ColorModifier());
            text.Styles.Add(style);
            return () => style.Modifier = new CompositeModifier(new ColorModifier(), new HighlightModifier());
        },
        ["a preset"] = static text =>
        {
            var preset = new StylePreset();
            preset.Styles.Add(Style.Range(new HighlightModifier(), 0, 2));
            return () =>
            {
                // Remove reports false when the preset is not there, so the calls take turns:
                // added, removed, added again.
                if (!text.StylePresets.Remove(preset)) text.StylePresets.Add(preset);
            };
        },
        ["the program's preset"] = static _ => static () =>
        {
            GlyphoraSettings.GlobalStylePreset ??= new();
            GlyphoraSettings.GlobalStylePreset.Styles.Add(Style.Range(new HighlightModifier(), 0, 2));
        },
    };

    public static TheoryData<string> Ways => [.. ways.Keys];

    [Theory]
    [MemberData(nameof(Ways))]
    public void MarksDontDisturbWhoTypes(string way)
    {
        foreach (var visibility in Enum.GetValues<MarkupVisibility>()) Assert.Equal(Write(visibility, null), Write(visibility, ways[way]));
    }

    [Theory, InlineData(2), InlineData(300)]
    public void MarksOfASearchGoAlongWithTheirWords(int pages)
    {
        // The word looked for stands in the first line of a page and not in the 100 lines after
        // it, so the number of finds equals the number of pages.
        var page = "a <b>red</b> cat\n" + string.Concat(Enumerable.Repeat("a <b>red</b> wave\n", 100));
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Hidden, MarkupVisibility.Raw])
        {
            var (editor, marks, found) = (Open(string.Concat(Enumerable.Repeat(page, pages))), new MutableRangeSource(), new TextRange[pages]);
            editor.MarkupVisibility = visibility;
            Step();
            var text = editor.TextComponent!;
            Assert.Equal(pages, text.FindAll("cat", StringComparison.Ordinal, found));
            text.Styles.Add(Style.FromSource(marks, new HighlightModifier()));
            marks.SetRanges(text.CaptureTextSnapshot().Revision, found.Select(text.ToSnapshot));
            editor.MoveCaretTo(0);
            Type("not <i>");
            AssertMarked(pages);
            // The caret ends up right behind the first "cat". The "s" typed there makes "cats",
            // and the mark must still cover three letters.
            Run(editor, EditAction.DeleteWordPrev, EditAction.MoveLineEnd);
            Type("s");
            AssertMarked(pages);
            // The first deletion takes the "s", the second the whole word. A range whose text is
            // gone must vanish, hence one mark fewer.
            Run(editor, EditAction.DeletePrev, EditAction.DeleteWordPrev);
            AssertMarked(pages - 1);

            void AssertMarked(int count)
            {
                var shown = text.CaptureTextSnapshot().ToString();
                var marked = marks.CaptureEntities().Select(mark => mark.Segments[0].Range);
                Assert.Equal(Enumerable.Repeat("cat", count), marked.Select(range => shown.Substring(range.start, range.length)));
            }
        }
    }

    /// <summary>Styles chosen for typing, markup that is typed, a composition, and all of it undone.</summary>
    List<string> Write(MarkupVisibility visibility, Func<GlyphoraBase, Action>? way)
    {
        var (editor, seen) = (Open("lettre "), new List<string>());
        editor.MarkupVisibility = visibility;
        var mark = way?.Invoke(editor.TextComponent!);
        editor.ToggleStyle<BoldModifier>();
        Send("bold words");
        editor.ToggleStyle<BoldModifier>();
        Send(" and <i>slanted</i> ");
        foreach (var composed in (string[])["n", "ni", "nih"])
        {
            editor.HandleCompositionChanged(new(composed, [], composed.Length));
            Step();
            mark?.Invoke();
            Step();
            seen.Add($"{editor.IsComposing}: {editor.VisibleText}");
        }
        editor.HandleTextInput("日本");
        Send(" home");
        seen.Add(editor.Text);
        // Every undo step is recorded, so a mark that added a step of its own would make the list
        // differ from the plain run.
        while (editor.CanUndo)
        {
            editor.Undo();
            mark?.Invoke();
            Step();
            seen.Add(editor.Text);
        }
        return seen;

        void Send(string text)
        {
            foreach (var c in text)
            {
                Type(c.ToString());
                mark?.Invoke();
            }
        }
    }
}
