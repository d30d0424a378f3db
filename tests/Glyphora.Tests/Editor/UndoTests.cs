using Zarnock.Engine.Input;
using static Halvane.EditAction;

namespace Halvane.Tests.Editor;

public sealed class UndoTests : EditorFixture
{
    List<string> UndoAll(GlyphoraEditable editor)
    {
        var texts = new List<string>();
        while (editor.CanUndo)
        {
            Run(editor, Undo);
            texts.Add(editor.Text);
        }
        return texts;
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden)]
    [InlineData(MarkupVisibility.Raw)]
    public void TypingIsUndoneByWordsPausesAndMoves(MarkupVisibility visibility)
    {
        var editor = Open();
        editor.MarkupVisibility = visibility;
        Type("low ti");
        host.Wait(0.6f);
        Type("de");
        Run(editor, MoveLeft, MoveRight);
        Type("s");
        Run(editor, DeletePrev, DeletePrev, MoveDocStart, DeleteNext, DeleteNext);
        Assert.Equal(["low tid", "low tides", "low tide", "low ti", "low ", "low", ""], UndoAll(editor));

        Run(editor, Redo);
        Type("er");
        Assert.False(editor.CanRedo);
        Assert.Equal(["low", ""], UndoAll(editor));
    }

    [Fact]
    public void TypingInAChosenStyleIsUndoneByWordsToo()
    {
        var editor = Open();
        Type("at");
        editor.ToggleStyle<BoldModifier>();
        Type("low tide");
        Assert.Equal(["at<b>low </b>", "at<b>low</b>", "at", ""], UndoAll(editor));
    }

    [Fact]
    public void TypingBesideCharactersThatCouldBeMarkupIsUndoneByWordsToo()
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = "<b>at</b> ";
        Type("low tide");
        Run(editor, DeletePrev, DeletePrev, DeletePrev, DeletePrev);
        Assert.Equal(["<b>at</b> low tide", "<b>at</b> low ", "<b>at</b> low", "<b>at</b> "], UndoAll(editor));
        editor.Text = "at\n- ";
        Type("sea");
        Assert.Equal("at\n- ", UndoAll(editor)[^1]);
    }

    [Fact]
    public void ALongRunOfBackspacesIsMoreThanOneStep()
    {
        var editor = Open(new('a', 5000));
        for (var i = 0; i < 5000; i++) editor.DeletePrevious();
        Assert.Equal([904, 5000], UndoAll(editor).Select(text => text.Length));
    }

    [Fact]
    public void TheOldestStepsGoWhenTheHistoryIsTooLargeButNeverTheLast()
    {
        var editor = Open("start");
        var large = new string('x', GlyphoraSettings.UndoMemoryLimitBytes / 2 + 1);
        editor.SetTextProgrammatic("other", recordUndo: true);
        editor.SetTextProgrammatic(large, recordUndo: true);
        Assert.Equal(["other"], UndoAll(editor));
    }

    [Fact]
    public void AStepThatIsTooLargeIsStillUndoneAsOne()
    {
        var editor = Open();
        editor.ToggleStyle(new BoldModifier());
        host.Send(InputEvent.Typed(new('x', GlyphoraSettings.UndoMemoryLimitBytes / 2 + 1)));
        Assert.Equal([""], UndoAll(editor));
    }

    [Fact]
    public void AHistoryThatIsKeptMovesPastTheProgramsChange()
    {
        var editor = Open("a m z");
        Type("!");
        editor.MoveCaretTo(0);
        Type("long");
        editor.SetTextProgrammatic("longa mmm z!", preserveHistory: true);
        Assert.Equal(["a mmm z!", "a mmm z"], UndoAll(editor));

        Run(editor, Redo, Redo);
        editor.SetTextProgrammatic("loNga mmm z!", preserveHistory: true);
        Assert.False(editor.CanUndo);
    }

    [Fact]
    public void TagsAroundNothingComeBackToo()
    {
        var editor = Open("a<b></b><i>d</i>");
        editor.MoveCaretTo(1);
        Type("bc");
        var before = editor.Text;
        editor.Select(0, 2);
        Run(editor, DeletePrev, Undo);
        Assert.Equal(before, editor.Text);
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden, 1)]
    [InlineData(MarkupVisibility.Hidden, 2)]
    [InlineData(MarkupVisibility.RevealActiveRange, 3)]
    [InlineData(MarkupVisibility.RevealActiveRange, 4)]
    [InlineData(MarkupVisibility.Raw, 5)]
    public void AnySequenceOfEditsIsUndoneExactly(MarkupVisibility visibility, int seed)
    {
        const string start = "The <b>old <i>net</i></b> holds \\<3 <color=red>😀 fish</color>\nand ~~more~~.";
        string[] pieces = ["a", "sea ", "😀", "e\u0301", "\n", "<b>", "</b>", "<i>x</i>", "<", ">"];
        var (editor, random) = (Open(start), new Random(seed));
        editor.MarkupVisibility = visibility;
        for (var i = 0; i < 400; i++)
        {
            switch (random.Next(10))
            {
                case 0: editor.Select(random.Next(editor.CodepointCount + 1), random.Next(editor.CodepointCount + 1)); break;
                case 1 or 2: editor.Execute((EditAction)random.Next((int)FirstMove, (int)SelectLineEnd)); break;
                case 3: editor.Execute((EditAction)random.Next((int)DeletePrev, (int)PasteAsPlain + 1)); break;
                case 4: editor.ToggleStyle(random.Next(2) == 0 ? new BoldModifier() : new UnderlineModifier()); break;
                case 5: editor.Execute(random.Next(3) == 0 ? Redo : Undo); break;
                case 6: editor.HandleCompositionChanged(new("ka", [], 1)); break;
                default: editor.HandleTextInput(pieces[random.Next(pieces.Length)]); break;
            }
            Step(random.Next(3));
            Assert.InRange(editor.SelectionEnd, 0, editor.CodepointCount);
        }

        editor.CancelComposition();
        while (editor.CanRedo) editor.Redo();
        var end = editor.Text;
        Assert.Equal(start, UndoAll(editor)[^1]);
        while (editor.CanRedo) editor.Redo();
        Assert.Equal(end, editor.Text);
    }
}
