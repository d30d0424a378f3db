using Zarnock.Engine.Input;

namespace Halvane.Tests.Editor;

public sealed class CompositionTests : EditorFixture
{
    void Compose(GlyphoraEditable editor, string text, int cursor = -1)
    {
        editor.HandleCompositionChanged(new(text, [], cursor));
        Step();
    }

    [Fact]
    public void WhatIsComposedIsSeenButOnlyItsResultIsAnEdit()
    {
        var editor = Open("<b>ab</b>");
        var heard = new List<string>();
        editor.CompositionStateChanged += isComposing => heard.Add(isComposing ? "begin" : "end");
        editor.DocumentChanged += heard.Add;
        editor.MoveCaretTo(1);
        host.Send(InputEvent.Composing("k", 1), InputEvent.Composing("ka", 2));
        Assert.Equal(("akab", "akab", "<b>ab</b>"), (Drawn(editor), editor.VisibleText, editor.Text));
        Assert.Equal(editor.CaretRectAt(3), editor.CaretRenderer!.CaretRect);

        host.Send(InputEvent.Typed("か"));
        Assert.Equal(["begin", "end", "input.type.compose"], heard);
        Assert.Equal("<b>aかb</b>", editor.Text);
        editor.Undo();
        Assert.Equal(("a|b", false), (Marked(editor), editor.CanUndo));
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden, 2, 5)]
    [InlineData(MarkupVisibility.Raw, 5, 8)]
    public void ASelectionMakesWayAndComesBackOrIsReplacedInOneStep(MarkupVisibility visibility, int start, int end)
    {
        var editor = Open("a <i>cat</i>.");
        editor.MarkupVisibility = visibility;
        editor.Select(start, end);
        Compose(editor, "d");
        Assert.Equal(("a d.", false), (editor.VisibleText, editor.CaretRenderer!.Enabled));
        editor.HandleCompositionEnded();
        Assert.Equal(("a <i>cat</i>.", "cat", false), (editor.Text, editor.SelectedText, editor.CanUndo));

        Compose(editor, "dog");
        editor.CommitCompositionLocally();
        Assert.Equal("a <i>dog</i>.", editor.Text);
        editor.Undo();
        Assert.Equal(("a <i>cat</i>.", false), (editor.Text, editor.CanUndo));
    }

    [Theory]
    [InlineData("- one\n- ", 4, "one\nka")]
    [InlineData("- one\n- two", 4, "one\nkatwo")]
    public void TheFirstWordOfAListItemCanBeComposed(string markup, int place, string seen)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        Step();
        var start = editor.CaretRectAt(place);
        editor.MoveCaretTo(place);
        Compose(editor, "ka", 0);
        Assert.Equal((seen, start), (Drawn(editor), editor.CaretRectAt(place)));
    }

    [Fact]
    public void WhatStandsAroundAReplacedSelectionDoesntBecomeMarkupMeanwhile()
    {
        var editor = Open("~~ x~~");
        editor.Select(2, 3);
        Compose(editor, "k");
        Assert.Equal("~~kx~~", Drawn(editor));
    }

    [Fact]
    public void WhatIsLeftInTheMiddleKeepsTheStyleChosenForIt()
    {
        var editor = Open("a");
        editor.ToggleStyle<BoldModifier>();
        Compose(editor, "한");
        editor.Defocus();
        Step();
        Assert.Equal("a<b>한</b>", editor.Text);
    }

    [Fact]
    public void AWordThatIsTakenUpAgainStaysUntilItIsChanged()
    {
        var editor = Open("a cat");
        editor.Select(2, 5);
        Compose(editor, "cat", cursor: 1);
        Assert.Equal(("a c|at", "a cat", true), (Marked(editor), Drawn(editor), editor.IsComposing));
        Assert.True(editor.HandleTextInput("cat"));
        Assert.Equal(("a cat|", false, false), (Marked(editor), editor.CanUndo, editor.IsComposing));

        editor.Select(2, 5);
        Compose(editor, "cat");
        Compose(editor, "cats");
        Assert.Equal(("a ", "a cats"), (editor.Text, Drawn(editor)));
        editor.Defocus();
        Step();
        Assert.Equal("a cats", editor.Text);
    }

    [Fact]
    public void RequestsToCommitShareOneAnswerAndALateOneCountsForNothing()
    {
        var (editor, answers, heard) = (Open(), new List<Action>(), new List<string>());
        GlyphoraEditable.CompositionCommitRequested = (_, answer) => answers.Add(answer);
        Compose(editor, "a");
        editor.RequestCompositionCommit(() => heard.Add("first " + editor.Text));
        editor.RequestCompositionCommit(() => heard.Add("second"));
        Assert.Single(answers)();
        Compose(editor, "b");
        answers[0]();
        Assert.Equal(["first a", "second"], heard);
        Assert.True(editor.IsComposing);
    }

    [Fact]
    public void AHandlerThatThrowsLeavesNothingHalfOpen()
    {
        var editor = Open("cat");
        editor.SelectAll();
        editor.CompositionStateChanged += isComposing => _ = isComposing ? throw new TimeoutException() : 0;
        Assert.Throws<TimeoutException>(() => Compose(editor, "d"));
        Assert.Equal((false, "[cat]"), (editor.IsComposing, Marked(editor)));
    }
}
