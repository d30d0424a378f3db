/*
 * Checks how an editor gets the keyboard, keeps it and gives it up: through activation, selection,
 * clicks, Tab, submitting, cancelling, switching off and destruction. The cases drive editors on
 * the canvas of EditorFixture with simulated input, and Step lets frames pass where a change needs
 * them. Where the order of events matters, handlers write into the shared list heard, which is
 * then compared as a whole, so that a missing, extra or misplaced event fails the test. The last
 * cases look at what surrounds focus: decorators of a field that is off, an editor without a text,
 * and counted requirements.
 */
using Halvane.Tests.Selection;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Editor;

public sealed class EditorFocusTests : EditorFixture
{
    /// <summary>
    /// Events in the order in which they were raised. xUnit creates a new instance for each test
    /// case, so the list begins empty.
    /// </summary>
    readonly List<string> heard = [];

    /// <summary>
    /// Subscribes before the editor can be activated, so the first focus is heard too. An end is
    /// written with its reason, as in "a Dismissed".
    /// </summary>
    GlyphoraEditable Watched(string name, params InputBehavior[] behaviors)
    {
        var editor = Add(behaviors);
        editor.Focused += () => heard.Add($"{name} focused");
        editor.Defocused += reason => heard.Add($"{name} {reason}");
        return editor;
    }

    [Fact]
    public void TheNextEditorWaitsUntilThePlatformHasLetGo()
    {
        var (a, b, c) = (Watched("a"), Watched("b"), Watched("c"));
        // The handler that was there is kept, because the replacement below still has to call it
        // when the test lets the platform answer.
        var (release, answers) = (GlyphoraEditable.EditingSessionReleaseRequested!, new List<Action>());
        // Puts the request aside instead of answering it, which holds the session of the first
        // editor open for as long as the test wants.
        GlyphoraEditable.EditingSessionReleaseRequested = (editor, done) => answers.Add(() => release(editor, done));
        a.Activate();
        b.Activate();
        c.Activate();
        // Switching the active editor off and on while its release is pending must neither end it
        // early nor ask a second time.
        a.Enabled = false;
        a.Enabled = true;
        Assert.Same(a, GlyphoraEditable.ActiveEditor);

        // Assert.Single proves that b, c and the switching led to one request together, and
        // returns it to be run. Of those waiting, the last wins: c gets the focus, and b is never
        // heard.
        Assert.Single(answers)();
        Step();
        Type("x");
        Assert.Equal(["a focused", "a Dismissed", "c focused"], heard);
        Assert.Equal(("", "x", true), (a.Text, c.Text, a.Selectable.HasEditingLayer));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void TabGoesOnFromWhereverTheKeysWereLast(bool usesOwnModule)
    {
        // One of the two input modules handles the keys in each case, and both have to lead to the
        // same order of fields.
        EventSystem.Current!.Node.GetComponent<StandaloneInputModule>()!.Enabled = !usesOwnModule;
        if (usesOwnModule) EventSystem.Current.Node.Add(new HalvaneInputModule());
        var (above, below) = (Add(new SingleLineBehavior()), Add(new SingleLineBehavior()));
        above.Node.Parent!.Rect!.AnchoredPosition = new(0, 500);
        below.Node.Parent!.Rect!.AnchoredPosition = new(0, 250);
        var message = host.Add("Only to be read", y: -200);

        // The digits show where each Tab led: odd ones belong in above and even ones in below,
        // until below is gone. Return, Escape and clicks end or move the focus in between, yet Tab
        // goes on from the field that had it last.
        Write("1", Key.Tab);
        Write("2", Key.Return, Key.Tab);
        Write("3", Key.Escape, Key.Tab);
        host.Click(new(2, 2));
        Write("4", Key.Tab);
        host.Click(SelectionHost.Before(message, 3));
        Write("5", Key.Tab);
        above.Enabled = false;
        Write("6", Key.Tab);
        // With one field left, Tab has to come back to it, so both 7 and 8 land in above.
        below.Node.Parent.DestroyNow();
        above.Enabled = true;
        Write("7", Key.Tab);
        Write("8", Key.Return, Key.Tab);
        Assert.Equal("13578", above.Text);

        void Write(string text, params Key[] keys)
        {
            foreach (var key in keys) host.Press(key);
            Type(text);
            // The text of below is compared here because the field is destroyed right after this
            // call.
            if (text is "6") Assert.Equal("246", below.Text);
        }
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void ThePressThatBeginsEditingFindsWhatItWasAimedAt(bool isFinger)
    {
        var editor = Add();
        editor.Text = string.Concat(Enumerable.Repeat("More than fits.\n", 30));
        Step(2);
        // A line has 16 characters with its break, so 21 is the "t" of "than" in the second line.
        // If beginning to edit scrolled to a caret at the end before the press was resolved, the
        // same point would hit a later line; the DocumentTop of 0 rules that out.
        var word = SelectionHost.Before(editor.Selectable, 21);
        if (isFinger) host.Tap(word);
        else host.Click(word);
        Assert.Equal((21, 0), (editor.CaretPosition, editor.TextComponent!.DocumentTop));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void TheKeysAreTheEditorsAlsoWhenAButtonHasBegunIt(bool isGuarded)
    {
        var (editor, clicks) = (Add(), 0);
        editor.Node.Parent!.Rect!.AnchoredPosition = new(0, -300);
        var button = new Button();
        button.Clicked += () =>
        {
            clicks++;
            editor.Activate();
        };
        var node = new Node("New", rect: UiRect.Box(200, 100, 0, 300)) { new Shape(), button };
        if (isGuarded) node.Add(new FocusGuard());
        host.Texts.Canvas.Add(node);
        Step();
        host.Click(SelectionHost.CenterOf(node));
        Type("a");
        // These are bare key events without typed characters. Return breaks the line in the
        // editor, while Space adds nothing; if the button still got the keys, Return or Space
        // could click it again and the count would exceed 1.
        foreach (var key in (Key[])[Key.Return, Key.Space, Key.UpArrow, Key.Tab]) host.Send(InputEvent.KeyDown(key), InputEvent.KeyUp(key));
        Assert.Equal((1, "a\n"), (clicks, editor.Text));
    }

    [Fact]
    public void EveryStepOfEndingRunsAlsoWhenOneThrows()
    {
        var (a, b) = (Watched("a"), Watched("b"));
        a.Activate();
        // Runs after the handler from Watched, which was subscribed first, so "a Dismissed" is
        // written before this one throws.
        a.Defocused += _ =>
        {
            b.Activate();
            throw new TimeoutException();
        };
        // The exception has to reach the caller, but the callback that was passed in runs
        // nevertheless, and b, asked for in the middle of the ending, still gets its focus.
        Assert.Throws<TimeoutException>(() => a.OnDetachedFromCell(() => heard.Add("detached")));
        a.Activate();
        Assert.Equal(["a focused", "a Dismissed", "detached", "b focused"], heard);
    }

    [Fact]
    public void ADestroyedEditorGivesUpTheKeyboard()
    {
        var (a, b) = (Watched("a", new PasswordBehavior()), Watched("b"));
        a.Activate();
        Type("x");
        // No Deactivate comes first: destruction itself has to end the session, or b could not
        // take the "y". The text of a stays readable afterwards.
        a.Node.DestroyNow();
        b.Activate();
        Type("y");
        Assert.Equal(["a focused", "a Dismissed", "b focused"], heard);
        Assert.Equal(("x", "y"), (a.Text, b.Text));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void AnEditorThatWasSwitchedOffAndOnIsSelectedAnew(bool withNode)
    {
        var editor = Add();
        EventSystem.Current!.Select(editor.Node);
        // A frame passes in each state, so the editor really goes through being off before it is
        // selected again.
        foreach (var isOn in (bool[])[false, true])
        {
            if (withNode) editor.Node.ActiveSelf = isOn;
            else editor.Enabled = isOn;
            Step();
        }
        EventSystem.Current.Select(editor.Node);
        Type("x");
        Assert.Equal("x", editor.Text);
    }

    [Fact]
    public void AnEditorThatWasSelectedWhileItWasHiddenGetsTheKeysOnceItIsShown()
    {
        var editor = Add();
        editor.Node.ActiveSelf = false;
        EventSystem.Current!.Select(editor.Node);
        editor.Node.ActiveSelf = true;
        Type("x");
        Assert.Equal("x", editor.Text);

        // The counterpart: after an explicit Deactivate, hiding and showing must not bring the
        // focus back, so "y" goes nowhere.
        editor.Deactivate();
        editor.Node.ActiveSelf = false;
        editor.Node.ActiveSelf = true;
        Type("y");
        Assert.Equal("x", editor.Text);
    }

    [Fact]
    public void SubmitAndCancelEndEditingWithTheirReasons()
    {
        var editor = Watched("a", new SingleLineBehavior(), new RestoreOnCancelBehavior(), new DefocusOnCancelBehavior());
        // Adds the bare text, which shows that "one" is submitted before the focus ends as
        // Committed. The cancelled "two" is not submitted at all.
        editor.Submitted += heard.Add;
        EventSystem.Current!.Select(editor.Node);
        Type("one");
        host.Press(Key.Return);
        EventSystem.Current.Select(editor.Node);
        Type("two");
        host.Press(Key.Escape);
        Assert.Equal(["a focused", "one", "a Committed", "a focused", "a Cancelled"], heard);
        Assert.Equal("one", editor.Text);
    }

    [Fact]
    public void WhatWasTypedIsToldBeforeItIsSubmittedInTheSameFrame()
    {
        var editor = Open("", new SingleLineBehavior());
        editor.ValueChanged += text => heard.Add($"changed {text}");
        editor.Submitted += text => heard.Add($"submitted {text}");
        // Both characters are queued without a frame between them and the Return. They arrive as
        // one change to "ab", which has to be told before the submission.
        InputState.Current.Send(InputEvent.Typed("a"));
        InputState.Current.Send(InputEvent.Typed("b"));
        host.Press(Key.Return);
        Assert.Equal(["changed ab", "submitted ab"], heard);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void AFieldStaysInUseWhenItsErrorIsToBeCorrected(bool isActivated)
    {
        var editor = Open("", new SingleLineBehavior());
        // Without an "@", the handler takes the focus back while the submission is still going on.
        // Typing then continues behind the "a", which gives "a@b"; the second Return finds the "@"
        // and lets the field go.
        editor.Submitted += text =>
        {
            if (text.Contains('@')) return;
            if (isActivated) editor.Activate();
            else EventSystem.Current!.Select(editor.Node);
        };
        Type("a");
        host.Press(Key.Return);
        Type("@b");
        Assert.Equal(("a@b", true), (editor.Text, editor.IsActive));
        host.Press(Key.Return);
        Assert.False(editor.IsActive);
    }

    [Fact]
    public void TabGoesOnToTheNextField()
    {
        var (upper, lower) = (Open("a"), Add());
        upper.Node.Parent!.Rect!.AnchoredPosition = new(0, 300);
        Step();
        host.Press(Key.Tab);
        Assert.True(lower.IsActive);
        // Going back must leave "a" as it was: Tab is neither typed into a field of several lines,
        // nor does returning replace its text.
        host.Press(Key.Tab, KeyModifiers.Shift);
        Assert.Equal((true, "a"), (upper.IsActive, upper.Text));
    }

    [Fact]
    public void CancellingGivesBackTheTextOfTheFocusWhateverSettingsChangedMeanwhile()
    {
        var limit = new LengthLimitBehavior { Limit = 9 };
        var editor = Open("a", limit, new RestoreOnCancelBehavior());
        Type("b");
        // Changing a setting in the middle of a session must not make the current "ab" the text to
        // go back to.
        limit.Limit = 8;
        Type("c");
        host.Press(Key.Escape);
        Assert.Equal("a", editor.Text);
    }

    [Fact]
    public void AnEditorThatIsEnabledAgainShowsItsDocumentAgain()
    {
        var formatting = new TextFormattingBehavior { MarkupVisibility = MarkupVisibility.Raw };
        formatting.MarkupChrome.Add(new() { Selector = new AnyMarkup(), Style = new ColorModifier(), Parameter = "red" });
        var editor = Open("<b>a</b>", formatting);
        Type("b");
        editor.Node.ActiveSelf = false;
        Step();
        editor.Node.ActiveSelf = true;
        Step();
        // The focus isn't taken up again, but the markup is still drawn raw, and the history has
        // survived being hidden.
        Assert.Equal((false, "<b>a</b>b", true), (editor.IsActive, Drawn(editor), editor.CanUndo));
    }

    [Theory]
    [InlineData(false, "tide")]
    [InlineData(true, "••••••••")]
    public void AFieldThatIsSwitchedOffStillShowsWhatWasWritten(bool isSecret, string shown)
    {
        var editor = isSecret ? Open("", new PasswordBehavior()) : Open();
        // The secret field gets "tide</b>", eight characters and so eight bullets. The other one
        // gets the whole tag, which is read as markup and leaves "tide".
        Type("<b>tide</b>"[(isSecret ? 3 : 0)..]);
        editor.Enabled = false;
        Step();
        Assert.Equal(shown, Drawn(editor));
        editor.Enabled = true;
        Step();
        Assert.Equal(shown, Drawn(editor));
    }

    [Fact]
    public void WhatStandsAroundAFieldThatIsSwitchedOffStaysRight()
    {
        var (hint, label, counter, marker) = (host.Texts.Add("Name"), host.Texts.Add("Name"), host.Texts.Add(""), new Node("Marker", rect: UiRect.Box(1, 1, 0, 80)));
        var editor = Open(
            "tide", new PlaceholderDecorator { Target = hint }, new FloatingLabelDecorator { Label = label, FloatedTo = marker.Rect },
            new CharacterCounterDecorator { Target = counter });
        editor.Enabled = false;
        // Filled, empty and filled again, so each decorator has to change in both directions while
        // the editor is off.
        foreach (var written in (string[])["tide", "", "ebb"])
        {
            editor.Text = written;
            Step();
            Check(written);
        }
        editor.Node.ActiveSelf = false;
        editor.Text = "";
        editor.Node.ActiveSelf = true;
        Step();
        Check("");
        editor.Enabled = true;
        Step();
        editor.Text = "flood";
        // Now that the editor is on, the label gets ten frames to arrive at its place before it is
        // compared.
        Step(10);
        Check("flood");
        editor.Enabled = false;
        (editor.GetBehavior<PlaceholderDecorator>()!.Target, editor.GetBehavior<FloatingLabelDecorator>()!.Label) = (null, null);
        // Decorators that lose their target give it back as it was: the hint visible and the label
        // at 0, although the field still holds "flood".
        Assert.Equal((true, 0), (hint.IsVisible, label.Rect.AnchoredPosition.Y));

        // An empty field shows the hint and has its label at 0. Otherwise the hint is hidden and
        // the label stands at 80, the height of the marker.
        void Check(string written) => Assert.Equal(
            (written, written == "", written == "" ? 0 : 80, $"{written.Length}"), (Drawn(editor), hint.IsVisible, label.Rect.AnchoredPosition.Y, counter.Text));
    }

    [Fact]
    public void WithoutATextTheEditorDisablesItself()
    {
        var editor = host.Texts.Canvas.AddComponent<GlyphoraEditable>();
        editor.Activate();
        Assert.False(editor.Enabled || editor.IsActive);
        // Takes the expected message out, since the log has to be empty in the end.
        AssertLogged("GlyphoraBase is missing");
    }

    [Fact]
    public void RequirementsAreCounted()
    {
        var (editor, changes) = (Add(), 0);
        editor.InputSessionConfigurationChanged += () => changes++;
        editor.RequireSecureInput();
        editor.RequireSecureInput();
        editor.ReleaseSecureInput();
        // Two requirements and one release leave one, so the input stays secure and just the first
        // call counted as a change. The second release is the other change; a third has nothing to
        // release and throws without one.
        Assert.Equal((true, 1), (editor.SecureInput, changes));
        editor.ReleaseSecureInput();
        Assert.Throws<InvalidOperationException>(editor.ReleaseSecureInput);
        Assert.Equal((false, 2), (editor.SecureInput, changes));
    }
}
