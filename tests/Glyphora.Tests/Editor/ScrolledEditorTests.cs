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
        from time in (string[])["alone", "built", "added", "started", "filled", "filled again", "switched on", "shown"]
        from page in (string[])["read-only editor", "focused editor", "editor in a view"]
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
        if (time != "filled") editor.Text = time == "filled again" ? "Another book" : content;
        if (time == "alone") Open();
        var node = new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), new Node("Text", rect: UiRect.Fill()) { text, editor } };
        if (page == "editor in a view") node.Add(view);
        if (time == "built") Open();
        if (time == "started") node.Add(new Starter(Open));
        editor.Enabled = time != "switched on";
        host.Texts.Canvas.Add(node);
        if (way == "caret" || page == "focused editor") EventSystem.Current!.Select(editor.Node);
        if (time == "added") Open();
        if (time is "filled" or "filled again" or "switched on" or "shown")
        {
            Step(3);
            if (time is "filled" or "filled again") editor.Text = content;
            editor.Enabled = true;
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
            else editor.MoveCaretTo(place);
        }
    }

    [Theory]
    [InlineData("page", 100), InlineData("page", 3000), InlineData("editor", 100), InlineData("editor", 3000), InlineData("markup", 100), InlineData("markup", 3000)]
    public void Who_reads_stays_where_he_is_while_something_is_switched_off_and_on(string what, int lines)
    {
        var (text, editor, view) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraEditable(), new GlyphoraDocumentView());
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        editor.Text = string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"{i} of the <b>book</b>"));
        host.Texts.Canvas.Add(new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), view, new Node("Text", rect: UiRect.Fill()) { text, editor } });
        Step(3);
        text.ScrollToParagraph(lines / 2);
        Step(3);
        foreach (var isOn in (bool[])[false, true, false, true])
        {
            if (what == "page") view.Node.ActiveSelf = isOn;
            else if (what == "editor") editor.Enabled = isOn;
            else editor.MarkupVisibility = isOn ? MarkupVisibility.Hidden : MarkupVisibility.Raw;
            Step(6);
            if (view.Node.ActiveSelf) Assert.StartsWith($"{lines / 2 + 1} ", text.GetDocumentText(view.TopCodepoint, view.TopCodepoint + 9));
        }
    }

    sealed class Starter(Action action) : Component
    {
        protected override void OnStart() => action();
    }
}
