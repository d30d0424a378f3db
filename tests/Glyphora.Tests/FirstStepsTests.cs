using Halvane.Tests.Selection;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Halvane.Tests;

public sealed class FirstStepsTests : IDisposable
{
    readonly SelectionHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_first_page_shows_what_runs_here()
    {
        Assert.Contains(File.ReadAllText(SourceFile.Beside("FirstSteps.cs")), File.ReadAllText(SourceFile.Beside("../../src/Glyphora/README.md")));

        var text = FirstSteps.Show(host.Texts.Canvas, Components.TextHost.Regular);
        Assert.Equal(2, FirstSteps.HighlightAll(text, "Ferry"));
        FirstSteps.Underline(text);
        host.Texts.Step(2);
        Assert.Equal("The ferry leaves when the ferry is full.", text.CleanText.ToString());

        FirstSteps.MarkClickedWords(text);
        var (styles, letters) = (text.Styles.Count, new List<Rect>());
        text.GetRangeBounds(11, 12, letters);
        host.Click(UiScreen.ToScreen(text.Node.TransformPoint(new(letters[0].Center, 0))));
        Assert.Equal(styles + 1, text.Styles.Count);

        var reveal = FirstSteps.TellSlowly(text);
        host.Texts.Step();
        Assert.Equal(0, reveal.VisibleRange.length);
        reveal.Front = UnitValue.Percent(50);
        host.Texts.Step();
        Assert.Equal(20, reveal.VisibleRange.length);
        reveal.Front = FirstSteps.FrontBefore(text, reveal, "leaves");
        host.Texts.Step();
        Assert.Equal("The ferry ", text.GetRangeText(reveal.VisibleRange));
        reveal.Front = UnitValue.Percent(100);

        var editor = FirstSteps.Edit(text);
        host.Texts.Step();
        Assert.Equal("A <b>note</b>", editor.Text);
        editor.Undo();
        Assert.Equal("A note", editor.Text);

        editor.Text = "😀 fer<b>ry</b>, <b>ferry</b>";
        FirstSteps.ReplaceAll(editor, new("f(erry)"), "T$1");
        Assert.Equal("😀 Terry, <b>Terry</b>", editor.Text);
        editor.Undo();
        Assert.Equal(("😀 fer<b>ry</b>, <b>ferry</b>", false), (editor.Text, editor.CanUndo));
        FirstSteps.ReplaceAll(editor, new("r+"), "");
        Assert.Equal("😀 fe<b>y</b>, <b>fey</b>", editor.Text);
    }
}
