/*
 * Sends keys, mouse, touch and compositions through the engine's input and checks what an editor,
 * a menu, a toolbar or a readable text makes of them. Editors come from EditorFixture by Open or
 * Add, and the host's helpers press, click, drag and tap. InOneFrame instead queues several events
 * before a single Step, for the tests where order within a frame matters. Many results are
 * compared through Marked, which writes the text with a bar at the caret.
 */
using System.Numerics;
using Halvane.Tests.Editor;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using static Halvane.Tests.Selection.SelectionHost;

namespace Halvane.Tests.Input;

/// <summary>From the window's keys, mouse and fingers to an editor, through the real back end.</summary>
public sealed class DesktopTypingTests : EditorFixture
{
    static GlyphoraSelectable SelectableOf(GlyphoraEditable editor) => editor.GetComponent<GlyphoraSelectable>()!;

    /// <summary>
    /// Nothing is stepped between two events, so they are handled as one batch and only their order
    /// tells which came first.
    /// </summary>
    void InOneFrame(params InputEvent[] inputs)
    {
        foreach (var input in inputs) InputState.Current.Send(input);
        Step();
    }

    /// <summary>
    /// Traced: "a" and "@" are typed, the latter with Ctrl and Alt held, as AltGr reports it, so
    /// that must not be taken for a shortcut. The arrow puts the caret between them. Backspace
    /// comes during a composition and must not delete the "a", and "ö" replaces the composed "oe".
    /// The last "u" is still being composed: it is drawn, but isn't part of what Marked shows.
    /// </summary>
    [Fact]
    public void Keys_text_and_compositions_of_one_frame_keep_their_order()
    {
        var editor = Open();

        InOneFrame(
            InputEvent.KeyDown(Key.A, text: "a"), InputEvent.KeyDown(Key.Q, KeyModifiers.Ctrl | KeyModifiers.Alt, "@"), InputEvent.KeyDown(Key.LeftArrow),
            InputEvent.KeyUp(Key.LeftArrow), InputEvent.Composing("o", 1), InputEvent.KeyDown(Key.Backspace), InputEvent.Composing("oe", 2), InputEvent.Typed("ö"),
            InputEvent.Composing("u", 1));

        Assert.Equal(("aö|@", "aöu@"), (Marked(editor), Drawn(editor)));
    }

    /// <summary>
    /// The filter refuses "q" alone. If the letters of a frame were inserted as one string, "1q2"
    /// would be refused whole and both digits would be lost.
    /// </summary>
    [Fact]
    public void A_letter_that_a_field_refuses_takes_none_along_that_comes_in_the_same_frame()
    {
        var editor = Open("", new IntegerFilter());
        InOneFrame(InputEvent.KeyDown(Key.Digit1, text: "1"), InputEvent.KeyDown(Key.Q, text: "q"), InputEvent.KeyDown(Key.Digit2, text: "2"));
        Assert.Equal("12", editor.Text);
    }

    [Fact]
    public void The_input_method_works_beside_the_caret_for_as_long_as_somebody_edits_and_forgets_what_was_committed_for_it()
    {
        var editor = Open("Ahoy ");
        Step();
        var input = Platform.TextInput;
        SelectableOf(editor).TryGetCaretScreenPoint(5, out var caret);
        // Index 5 is the end of "Ahoy ", where the caret stands after opening. The area given to
        // the input method has to begin within 3 units of it.
        Assert.True(input.IsActive && input.Area.Height > 10 && Vector2.Distance(caret, input.Area.Position) < 3, $"{input.Area}, {caret}");

        // The platform never commits "there". Deactivating keeps it in the text, and the one reset
        // makes the input method drop its own copy, which could otherwise be committed a second
        // time.
        host.Send(InputEvent.Composing("there", 5));
        editor.Deactivate();

        Assert.Equal(("Ahoy there", false, 1), (editor.Text, input.IsActive, input.Resets));
    }

    [Fact]
    public void The_key_that_starts_editing_isnt_typed()
    {
        var editor = Open("Ahoy");
        editor.Deactivate();

        // Return begins the editing here, but in an active editor it could also break the line.
        // The unchanged text shows that the press is used up by the start.
        host.Press(Key.Return);

        Assert.Equal(("Ahoy", true), (editor.Text, editor.IsActive));
    }

    [Fact]
    public void A_letter_that_follows_Tab_in_the_same_frame_is_for_the_field_that_it_led_to()
    {
        var button = new Button();
        host.Texts.Canvas.Add(new Node("Button", rect: UiRect.Box(100, 100, y: 400)) { new Image(), button });
        var editor = Add();
        Step();
        button.Select();

        // The button is selected when the frame begins, so the letter finds the editor only if Tab
        // has moved the selection before the letter is given to anybody.
        InOneFrame(InputEvent.KeyDown(Key.Tab), InputEvent.KeyUp(Key.Tab), InputEvent.KeyDown(Key.A, text: "a"));
        Step();

        Assert.Equal("a", editor.Text);
    }

    [Fact]
    public void The_input_method_learns_nothing_from_when_an_editor_asks_for_that()
    {
        var editor = Open();
        Assert.Equal((true, false), (Platform.TextInput.IsActive, Platform.TextInput.IsSecret));

        // The behavior is added while the editor is already active, so the running input has to be
        // told of the change and can't rely on what was set when editing began.
        editor.Behaviors.Add(new PasswordBehavior());
        Step();

        Assert.Equal((true, true), (Platform.TextInput.IsActive, Platform.TextInput.IsSecret));
    }

    [Fact]
    public void What_is_copied_from_a_text_that_is_only_read_is_pasted_into_an_editor_with_its_styles()
    {
        var editor = Open("Say: ");
        var read = host.Add("Mind <b>the gap</b> now", y: 400);
        read.TextComponent!.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        Step();

        // Positions count the characters that are shown, without tags, so 0 to 8 is "Mind the".
        // The plain text on the clipboard has no tags either, yet the paste below brings the bold
        // back for "the" alone.
        host.Drag(Before(read, 0), Before(read, 8));
        host.Press(Key.C, Primary);
        Assert.Equal(("Mind the", false), (Copied, Platform.TextInput.IsActive));
        host.Click(CenterOf(editor.Node));
        host.Press(Key.V, Primary);

        Assert.Equal("Say: Mind <b>the</b>", editor.Text);
    }

    [Fact]
    public void The_menu_of_an_editor_offers_what_applies_and_leaves_it_editing()
    {
        var editor = Open("salt tar");
        editor.Select(0, 5);

        // The click falls inside the selected "salt " and keeps it, so Cut is offered, but no
        // Paste as nothing has been copied yet. After the cut the selection is gone and the
        // clipboard is filled, which turns the offer round. The paste then goes behind "tar", and
        // typing goes on from there.
        host.Click(Before(SelectableOf(editor), 2), PointerButton.Secondary);
        Assert.Equal("Cut, Copy, Select all", host.Menu);
        host.Click(host.Row("Cut"));
        host.Click(CenterOf(editor.Node), PointerButton.Secondary);
        Assert.Equal("Paste, Select all", host.Menu);
        host.Click(host.Row("Paste"));
        Type("!");

        Assert.Equal("tarsalt !|", Marked(editor));
    }

    [Fact]
    public void A_toolbar_follows_the_active_editor_and_a_paste_control_finds_its_own()
    {
        var (bold, paste) = (new Toggle(), new Button());
        host.Texts.Canvas.Add(new Node("Bold", rect: UiRect.Box(100, 100, y: 400)) { new Image(), bold, new TextCommandButton() });
        // With no active editor the command has no target, so the toggle can't be used.
        Assert.False(bold.IsInteractable);
        var editor = Open("salt tar");
        editor.Node.Add(new Node("Paste") { paste, new GlyphoraPasteControl() });
        editor.Select(5, 8);

        // The click on the toggle must leave the editor active with its selection, 5 to 8 or
        // "tar", or there would be nothing to make bold. Later the caret at 0 lies outside the
        // bold part, and the toggle goes off again.
        host.Click(CenterOf(bold.Node));
        Step();
        Assert.Equal(("salt <b>tar</b>", true), (editor.Text, bold.IsOn));

        editor.Select(0, 0);
        GlyphoraClipboard.SetText("Sea ");
        paste.Node.ActiveSelf = false;
        paste.Node.ActiveSelf = true;
        paste.Click();
        Step();
        Assert.Equal(("Sea salt <b>tar</b>", false), (editor.Text, bold.IsOn));

        // The editor is replaced by a new one on the same node. Once the control has been switched
        // off and on, its click must reach the new editor, whose whole text is then "Sea ".
        editor.DestroyNow();
        editor.Node.Add(editor = new());
        paste.Node.ActiveSelf = false;
        paste.Node.ActiveSelf = true;
        paste.Click();
        Assert.Equal("Sea ", editor.Text);
    }

    [Fact]
    public void Tab_and_what_a_toolbar_opens_lead_away_from_an_editor_though_the_pointer_rests_on_the_toolbar()
    {
        var (bold, link, insert, inserted) = (new Toggle(), new Button(), new Button(), 0);
        var dialog = new Node("Dialog", active: false, rect: UiRect.Box(100, 100, y: -400)) { new Image(), insert };
        host.Texts.Canvas.Add(new Node("Bold", rect: UiRect.Box(100, 100, y: 400)) { new Image(), bold, new TextCommandButton() });
        host.Texts.Canvas.Add(new Node("Link", rect: UiRect.Box(100, 100, 200, 400)) { new Image(), link, new FocusGuard() });
        host.Texts.Canvas.Add(dialog);
        insert.Clicked += () => inserted++;
        link.Clicked += () =>
        {
            dialog.ActiveSelf = true;
            insert.Select();
        };
        var editor = Open("tar");

        // The click leaves the pointer resting on the toolbar and turns bold on for what is typed
        // next, hence the bold "!". Shift+Tab must still lead to the link and end the editing,
        // wherever the pointer is.
        host.Click(CenterOf(bold.Node));
        Type("!");
        host.Press(Key.Tab, KeyModifiers.Shift);
        Step();
        Assert.Equal((false, link.Node), (editor.IsActive, EventSystem.Current!.SelectedNode));

        // The link's handler shows the dialog and selects its button. Return then has to press
        // that button once and not reach the editor, whose text stays as it was typed above.
        EventSystem.Current.Select(editor.Node);
        host.Click(CenterOf(link.Node));
        Step();
        host.Press(Key.Return);
        Assert.Equal((false, 1, "tar<b>!</b>"), (editor.IsActive, inserted, editor.Text));
    }

    [Fact]
    public void A_finger_places_the_caret_swipes_it_along_and_gets_the_menu_by_a_tap_on_it()
    {
        var editor = Add();
        editor.Text = "salt and tar";
        Step();
        var text = SelectableOf(editor);

        host.Tap(Before(text, 2));
        host.Wait(0.4f);
        Assert.True(TouchOverlayRegistry.Root.Node.FindName("SelectionHandle_Insertion")!.ActiveSelf);
        // Position 9 is the "t" of "tar". The swipe carries the caret there without opening a
        // menu. A tap where the caret already stands opens it, and typing closes it again.
        host.Swipe(Before(text, 1), Before(text, 4), Before(text, 9));
        Assert.Equal(("salt and |tar", ""), (Marked(editor), host.Menu));

        host.Tap(Before(text, 9));
        host.Wait(0.4f);
        Assert.Equal("Select all", host.Menu);
        Type("a");
        Assert.Equal(("salt and a|tar", ""), (Marked(editor), host.Menu));
    }

    [Fact]
    public void Enter_follows_a_link_once()
    {
        var (text, link, clicks) = (host.Texts.Add("See <a=https://harbour.example>the tides</a>"), new LinkModifier(), 0);
        text.Styles.Add(Style.Tag(link, "a"));
        link.LinkClicked += _ => clicks++;
        Step(2);
        text.GetComponent<GlyphoraFocusable>()!.Select();

        // The clicks are counted and not just noticed, so a single press that is handled along two
        // ways would show as 2.
        host.Press(Key.Return);

        Assert.Equal(1, clicks);
    }
}
