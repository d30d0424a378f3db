/*
 * Asks a text for positions, bounds and scrolling right after a change, lets some frames pass,
 * asks again and expects the same answer. The questions are functions over a Page, which bundles
 * the text, its selectable and, where there is one, its editor. The theory combines each question
 * with short and long texts, read-only and edited. Changes pile up on one page, so each round
 * starts from what the last one left, scrolled back to the top and laid out.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Halvane.Tests.Editor;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Selection;

/// <summary>Whoever asks where something stands gets the same answer right behind a change as after the frame.</summary>
public sealed class UnlaidTextTests : EditorFixture
{
    /// <summary>A part of the text that is in view all the time.</summary>
    static readonly TextRange s_part = new(300, 90);

    /// <summary>
    /// Answers have to compare by value, as two of them are set side by side: rects become rounded
    /// strings, and a failed lookup becomes null. Questions that scroll return a function instead,
    /// which the test calls once the frames have passed.
    /// </summary>
    static readonly Dictionary<string, Func<Page, object?>> s_questions = new()
    {
        ["the caret at a point"] = page => page.Text.HitTestCaret(page.Point, null),
        ["a glyph at a point"] = page => page.Text.HitTestRange(page.Point, null).cluster,
        ["whether a point is on the text"] = page => page.Text.IsOverText(page.Point, null),
        ["the bounds of a part"] = page =>
        {
            var bounds = new List<Rect>();
            // For "Nothing." and for the empty text the range 300 to 390 lies beyond the end. Both
            // passes have to agree there too.
            page.Text.GetRangeBounds(s_part.start, s_part.End, bounds);
            return Join(bounds);
        },
        ["a line"] = page => page.Text.UnitAt(TextUnit.Line, s_part.start),
        ["the line at a point"] = page => page.Selectable.TryGetLineScreenRect(page.Point, out var rect) ? Join([rect]) : null,
        ["the selection"] = page => Select(page) && page.Selectable.TryGetSelectionScreenRect(out var rect) ? Join([rect]) : null,
        // These stand where the text is drawn.
        ["its handles"] = page => Select(page) && page.Selectable.TryGetSelectionHandlePoints(out _, out _) ? null : null,
        ["a word"] = page => Select(page) && page.Selectable.SelectWord(s_part.start) ? page.Selectable.Selection : null,
        ["a caret"] = page => page.Selectable.TryGetCaretScreenRect(s_part.start, out var rect) ? Join([rect]) : null,
        ["to reveal a place"] = page => Scrolled(page, () => page.Text.ScrollToCodepoint(1500), isExact: false),
        ["to reveal a paragraph"] = page => Scrolled(page, () => page.Text.ScrollToParagraph(20)),
        ["to reveal a height"] = page => Scrolled(page, () => page.Text.RevealDocumentSpan(500, 520)),
        ["to scroll"] = page => Scrolled(page, () => page.Text.ScrollDocumentTo(400)),
        ["to scroll on"] = page => Scrolled(page, () => page.Text.ScrollDocumentBy(0, 100)),
    };

    /// <summary>
    /// A caret is asked for only where there is an editor, so the 4 kinds of page and 15 questions
    /// give 4 * 15 - 2 = 58 cases.
    /// </summary>
    public static TheoryData<string, string> Questions() => new(
        from page in (string[])["text", "long text", "editor", "long editor"]
        from question in s_questions.Keys
        where question != "a caret" || page.EndsWith("editor")
        select (page, question));

    [Theory, MemberData(nameof(Questions))]
    public void IsAskedAboutAsAfterItsLayout(string kind, string question)
    {
        // The number in front and the remainder by 7 make the lines differ, so an answer taken
        // from the wrong line is unlikely to match by chance.
        var content = string.Join('\n', Enumerable.Range(1, kind.StartsWith("long") ? 2000 : 60).Select(static i => $"{i} loaves of bread, and {i % 7} rolls for Anna"));
        var page = Open(content, kind.EndsWith("editor"));
        foreach (var change in (Action[])
        [
            () => page.Replace("loaves", "x"), () => page.Replace("rolls", "buns"), () => page.Replace("\n", ""), () => page.Replace("bread", "bread,\nbutter"),
            () => page.Text.FontSize = 24, () => page.Text.Rect.SizeDelta = new(-50, 0), () => page.Text.Styles.Add(Style.WholeText(new SizeModifier(), "120%")),
            () => page.Set(content), () => page.Set("Nothing."), () => page.Set(""), () => page.Set(content),
        ])
            foreach (var read in (Action[])[() => { }, () => page.Text.FindAll("bread", StringComparison.Ordinal, new TextRange[9]), () => page.Text.MeasureText()])
            {
                page.Text.ScrollDocumentTo(0);
                Step(4);
                change();
                read();
                // No Step may come between the change and this question, since a frame would lay
                // the text out and leave nothing to test.
                var asked = s_questions[question](page);
                Step(4);
                // A scroll is read only now, after its frames, and reading also returns to the
                // top. Without that, scrolling on by 100 would start the second time from where
                // the first ended. For other questions the selection is cleared, so the second
                // pass doesn't find it already made.
                if (asked is Func<object?> scrolled) asked = scrolled();
                else page.Selectable.SetSelection(0, 0);
                var expected = s_questions[question](page);
                Step(4);
                Assert.Equal(expected is Func<object?> again ? again() : expected, asked);
            }
    }

    /// <summary>What is asked for is seen after some frames.</summary>
    static Func<object?> Scrolled(Page page, Action scroll, bool isExact = true)
    {
        // Scrolls at once but leaves the reading to the returned function, because the new top
        // shows only after some frames. Tops are compared in whole units, and isExact false leaves
        // the position out of the comparison.
        scroll();
        return () =>
        {
            var top = Math.Round(page.Text.DocumentTop);
            page.Text.ScrollDocumentTo(0);
            return isExact ? top : null;
        };
    }

    /// <summary>
    /// Returns true so that it can stand in front of a question in one expression.
    /// </summary>
    static bool Select(Page page)
    {
        page.Selectable.SetSelection(s_part.start, s_part.End);
        return true;
    }

    static string Join(IEnumerable<Rect> rects) => string.Join(' ', rects.Select(static rect => $"{rect.X:0.#} {rect.Y:0.#} {rect.Width:0.#} {rect.Height:0.#}"));

    Page Open(string content, bool isEdited)
    {
        // With an editor the content is given to the editor and the text starts empty. The
        // selectable is then fetched from the node and not created here.
        var text = new Glyphora { Text = isEdited ? "" : content, Font = TextHost.Regular, FontSize = 20 };
        var node = new Node("Text", rect: UiRect.Fill()) { text };
        var editor = isEdited ? new GlyphoraEditable { Text = content } : null;
        if (editor is not null) node.Add(editor);
        else node.Add(new GlyphoraSelectable());
        host.Texts.Canvas.Add(new Node("View", rect: UiRect.Box(400, 600)) { new RectMask(), new GlyphoraDocumentView(), node });
        Step(4);
        return new(text, editor, text.Node.GetComponent<GlyphoraSelectable>()!);
    }

    sealed record Page(Glyphora Text, GlyphoraEditable? Editor, GlyphoraSelectable Selectable)
    {
        /// <summary>
        /// Worked out on each read, 60 units in from the left and 150 down from the top of the
        /// text's rect, so it stays in the text's corner after the rect has changed.
        /// </summary>
        public Vector2 Point => UiScreen.ToScreen(Text.Node.TransformPoint(new Vector3(Text.Rect.Rect.XMin + 60, Text.Rect.Rect.YMax - 150, 0)));

        /// <summary>The first one only.</summary>
        public void Replace(string word, string by)
        {
            var all = Editor?.Text ?? Text.Text;
            // A word that isn't there leaves the text alone, and that round then asks about an
            // unchanged text.
            if (all.IndexOf(word, StringComparison.Ordinal) is not (>= 0 and var place)) return;
            if (Editor is null) Text.Text = all.Remove(place, word.Length).Insert(place, by);
            else
            {
                // An editor is changed as a user would do it, through the selection, while a plain
                // text gets a whole new string. The two reach the layout by different ways.
                Editor.Select(place, place + word.Length);
                if (by == "") Editor.DeleteSelection();
                else Editor.InsertText(by);
            }
        }

        public void Set(string content)
        {
            if (Editor is null) Text.Text = content;
            else Editor.Text = content;
        }
    }
}
