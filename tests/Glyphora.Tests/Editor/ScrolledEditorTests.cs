using Halvane.Tests.Components;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Editor;

public sealed class ScrolledEditorTests : EditorFixture
{
    const double Position = 1000;

    public static TheoryData<string, string, string, int> Openings() => new(
        from way in (string[])["top codepoint", "position", "end", "codepoint", "paragraph", "document", "selection", "caret", "state"]
        from time in (string[])["built", "added", "started", "filled", "filled again", "shown"]
        from page in (string[])["editor", "read-only editor", "editor in a view"]
        from lines in (int[])[100, 3000]
        where page == "editor in a view" || way is not ("top codepoint" or "position" or "end")
        select (way, time, page, lines));

    [Theory, MemberData(nameof(Openings))]
    public void An_editor_opens_at_the_place_that_was_asked_for_whenever_that_was(string way, string time, string page, int lines)
    {
        var content = string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"{i} of the book"));
        var (paragraph, place) = (lines / 2, content.IndexOf($"\n{lines / 2 + 1} ", StringComparison.Ordinal) + 1);
        var text = new Glyphora { Font = TextHost.Regular, FontSize = 20 };
        var (editor, view) = (new GlyphoraEditable { ReadOnly = page == "read-only editor" }, new GlyphoraDocumentView());
        var node = new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), new Node("Text", rect: UiRect.Fill()) { text, editor } };
        if (page == "editor in a view") node.Add(view);

        if (time != "filled") editor.Text = time == "filled again" ? "Another book" : content;
        if (time == "built") Open();
        if (time == "started") node.Add(new Starter(Open));
        host.Texts.Canvas.Add(node);
        if (time == "added") Open();
        if (time is "filled" or "filled again" or "shown")
        {
            Step(3);
            if (time != "shown") editor.Text = content;
            Open();
        }
        Step(8);

        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
        if (way is "position" or "document" or "state") Assert.Equal(Position, text.DocumentTop, 1d);
        else
        {
            Assert.True(text.TryGetLineOf(way == "end" ? content.Length : place, out var top, out var bottom));
            if (way is "top codepoint" or "paragraph") Assert.Equal(text.DocumentTop, top, 1d);
            Assert.InRange(top, text.DocumentTop - 1, text.DocumentTop + text.ViewportSize.Y + 1 - (bottom - top));
        }

        void Open()
        {
            if (way == "top codepoint") view.TopCodepoint = place;
            else if (way == "position") view.Position = Position;
            else if (way == "end") view.ScrollToEnd();
            else if (way == "codepoint") text.ScrollToCodepoint(place);
            else if (way == "paragraph") text.ScrollToParagraph(paragraph);
            else if (way == "document") text.ScrollDocumentTo(Position);
            else if (way == "selection") editor.Select(place, place + 3);
            else if (way == "state") editor.RestoreState(new Dictionary<string, object?> { ["glyphora.scrollX"] = 0d, ["glyphora.scrollY"] = Position });
            else
            {
                EventSystem.Current!.Select(editor.Node);
                editor.MoveCaretTo(place);
            }
        }
    }

    sealed class Starter(Action action) : Component
    {
        protected override void OnStart() => action();
    }
}
