/*
 * Drives the context menu, the touch handles and the command buttons of a selectable text with
 * simulated mouse, touch and key input. The constructor puts a text into a new SelectionHost, and
 * Dispose tears the host down. A test sends input through the host and then reads the outcome:
 * host.Menu gives the titles of the shown rows, joined by commas and empty while no menu is open,
 * and Copied gives the clipboard. Wait lets time or a frame pass where the outcome depends on it.
 * The nested Phone stands in for a system's own menu and records what it is told.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using static Halvane.Tests.Selection.SelectionHost;

namespace Halvane.Tests.Selection;

public sealed class SelectionMenuTests : IDisposable
{
    readonly SelectionHost host = new();
    readonly GlyphoraSelectable text;

    /// <summary>
    /// Offsets in the tests count into this text: "Salt" is 0 to 4, "tar" 7 to 10, "rope" 12 to 16,
    /// and the line break is at 25. Changing a word before these moves the expected selections of
    /// many tests.
    /// </summary>
    public SelectionMenuTests() => text = host.Add("Salt & tar, rope and oars\nand a bucket");

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Both are looked up on each read, so they follow a menu that was built in the meantime. The
    /// menu has to exist before Menu is read, or the null-forgiving operator only delays the
    /// failure.
    /// </summary>
    static Node Overlay => TouchOverlayRegistry.Root.Node;
    static GlyphoraContextMenu Menu => Overlay.FindBelow<GlyphoraContextMenu>()!;

    /// <summary>
    /// A context request inside a link takes the link's whole text, "Tides, at noon", and not just
    /// one word. With a ContextRequested listener on the link neither a selection nor a menu may
    /// appear, for mouse and finger alike.
    /// </summary>
    [Theory]
    [InlineData(false, false), InlineData(false, true), InlineData(true, false), InlineData(true, true)]
    public void The_words_of_a_link_are_copied_like_others_unless_somebody_else_has_a_menu_for_them(bool isFinger, bool hasListener)
    {
        var (text, link, heard) = (host.Add("<a=https://harbour.example>Tides, at noon</a> today"), new LinkModifier { AutoOpenUrl = false }, new List<string>());
        text.TextComponent!.Styles.Add(Style.Tag(link, "a"));
        host.Wait(0.1f);
        link.LinkClicked += heard.Add;
        if (hasListener) link.Events.ContextRequested += asked => heard.Add($"{asked.Kind}");

        Ask();
        // LinkClicked writes to the same list, so an empty list also proves that the request
        // didn't count as a click on the link.
        Assert.Equal(hasListener ? ["ContextRequested"] : [], heard);
        Assert.Equal((hasListener ? "" : "Tides, at noon", !hasListener), (text.GetSelectedText(), text.IsContextMenuVisible));
        if (hasListener) return;
        host.Click(host.Row("Copy"));
        Assert.Equal("Tides, at noon", SelectionHost.Copied);

        // Inside an existing selection the request must keep that selection. Taking the link again
        // would cut "Tides, at noon today" down to "Tides, at noon".
        text.SelectAll();
        Ask();
        Assert.Equal(("Tides, at noon today", true), (text.GetSelectedText(), text.IsContextMenuVisible));

        void Ask()
        {
            var at = SelectionHost.Before(text, 2);
            if (!isFinger)
            {
                host.Click(at, PointerButton.Secondary);
                return;
            }
            // Waiting 0.6 between down and up makes this a long press and not a tap.
            host.Touch(InputEventKind.TouchDown, at);
            host.Wait(0.6f);
            host.Touch(InputEventKind.TouchUp, at);
        }
    }

    [Fact]
    public void The_second_button_takes_the_word_and_offers_what_can_be_done_with_it()
    {
        // It isn't about what was selected before.
        host.Drag(Before(text, 0), Before(text, 4));
        // An unsteady hand.
        host.Send(InputEvent.MouseDown(Before(text, 13), PointerButton.Secondary), InputEvent.MouseMove(Before(text, 13) + Vector2.One));
        // The pointer moved by one unit in each direction while the button was down, and this must
        // still count as a click and not as a drag. Offset 13 lies inside "rope", which replaces
        // the dragged "Salt".
        host.Send(InputEvent.MouseUp(Before(text, 13) + Vector2.One, PointerButton.Secondary));
        Assert.Equal("Copy, Select all", host.Menu);

        host.Click(host.Row("Copy"));

        // Running Copy closes the menu, keeps the selection and gives the focus back to the text's
        // node.
        Assert.Equal(("rope", "rope", ""), (Copied, text.GetSelectedText(), host.Menu));
        Assert.Same(text.Node, EventSystem.Current!.SelectedNode);
    }

    /// <summary>
    /// While the menu is open it owns the keys. Down goes to "Copy", and Return runs it or Escape
    /// drops it, without the focused link below hearing either.
    /// </summary>
    [Theory, InlineData(Key.Return), InlineData(Key.Escape)]
    public void The_keys_of_a_menu_are_not_those_of_the_links_below_it(Key last)
    {
        var (read, link, heard) = (host.Add("<a=https://harbour.example>Tides</a> at noon"), new LinkModifier { AutoOpenUrl = false }, new List<string>());
        read.TextComponent!.Styles.Add(Style.Tag(link, "a"));
        host.Wait(0.1f);
        link.LinkClicked += heard.Add;
        host.Click(Before(read, 1));
        // Offset 9 is the start of "noon", outside the link, so this takes a plain word while the
        // link clicked just before keeps its place as the focused one.
        host.Click(Before(read, 9), PointerButton.Secondary);
        foreach (var key in (Key[])[Key.DownArrow, last]) host.Press(key);
        // The single entry comes from the first click on the link. A second one here would mean
        // that the menu let Return through.
        Assert.Equal(("", 1), (host.Menu, heard.Count));
        Assert.Equal(last == Key.Return ? "noon" : "", Copied ?? "");

        // The next one is for the link that had the focus.
        host.Press(Key.Return);
        Assert.Equal(2, heard.Count);
    }

    [Fact]
    public void A_press_beside_the_menu_or_Escape_only_closes_it()
    {
        host.Click(Before(text, 1), PointerButton.Secondary);
        // This press lands on the text itself, where it would normally drop the selection. With a
        // menu open it is used up by closing the menu, so "Salt" stays selected.
        host.Click(Before(text, 10));
        Assert.Equal(("Salt", ""), (text.GetSelectedText(), host.Menu));

        // The menu key opens the menu for the selection that is already there, without a pointer
        // position.
        host.Press(Key.ContextMenu);
        Assert.NotEmpty(host.Menu);
        host.Press(Key.Escape);
        Assert.Equal(("Salt", ""), (text.GetSelectedText(), host.Menu));
    }

    [Fact]
    public void A_window_that_changes_its_size_closes_the_menu_and_not_the_selection()
    {
        var size = UiScreen.PixelSize;
        host.Click(Before(text, 1), PointerButton.Secondary);
        Assert.NotEmpty(host.Menu);
        // One frame at half the size is enough to close the menu. The size is put back before the
        // assertion, so a failing assertion doesn't leave the static setting changed.
        UiScreen.PixelSize = size / 2;
        host.Wait(0);
        UiScreen.PixelSize = size;
        Assert.Equal(("Salt", ""), (text.GetSelectedText(), host.Menu));
    }

    [Fact]
    public void The_keys_go_round_the_menu()
    {
        host.Drag(Before(text, 0), Before(text, 4));

        // Up from a freshly opened menu wraps to the last row. Return then runs "Select all", so
        // the selection becomes as long as the text.
        foreach (var key in (Key[])[Key.ContextMenu, Key.UpArrow, Key.Return]) host.Press(key);

        Assert.Equal((text.CodepointCount, ""), (text.Selection.Length, host.Menu));
    }

    [Fact]
    public void The_keys_go_on_from_the_row_under_the_pointer()
    {
        host.Click(Before(text, 1), PointerButton.Secondary);
        host.Send(InputEvent.MouseMove(host.Row("Select all")));

        // The pointer rests on the second row, so Up leads to the first. Had the keys kept a
        // position of their own, Up would have wrapped to "Select all" as it does in a fresh menu.
        host.Press(Key.UpArrow);
        // Only one row may be highlighted, so the one under the pointer has to give up its
        // highlight although the pointer hasn't left it.
        Assert.Equal([ControlState.Highlighted, ControlState.Normal], Menu.Node.FindAllBelow<Button>().Select(row => row.CurrentState));

        host.Press(Key.Return);
        Assert.Equal("Salt", Copied);
    }

    [Fact]
    public void An_open_menu_follows_the_commands_and_their_titles()
    {
        host.Click(Before(text, 1), PointerButton.Secondary);
        var search = new SearchWebCommand("Look up", "https://words.test/{0}?q={0}");
        var title = new FixedCommandTitle("Take");

        GlyphoraSettings.Commands.Add(search);
        Assert.Equal("Copy, Select all, Look up", host.Menu);
        // Commands of the text itself come after those of the settings, which is why this second
        // copy command ends up behind "Look up". Its title changes once more while the menu is
        // open, and the row has to show "Keep".
        text.Commands.Add(new CopyCommand { CustomTitle = title });
        title.Text = "Keep";
        // Offsets 4 to 11 hold " & tar," with a leading space. The address opened below begins
        // with %26, so the command trims the selection before it escapes it and fills both places
        // of {0}.
        text.SetSelection(4, 11);
        host.Wait(0);
        Assert.Equal("Copy, Select all, Look up, Keep", host.Menu);

        host.Click(host.Row("Look up"));
        Assert.Equal("https://words.test/%26%20tar%2C?q=%26%20tar%2C", Assert.Single(Platform.Opener.Opened));
    }

    /// <summary>
    /// A hand-made item is tied to its own button and label, and the menu decides from
    /// WhenUnavailable what becomes of them while the command can't run. By default such an item
    /// isn't listed.
    /// </summary>
    [Fact]
    public void A_command_may_have_a_control_of_its_own_that_stays_while_it_cant_run()
    {
        host.Click(Before(text, 1), PointerButton.Secondary);
        var (label, button) = (new Glyphora { Font = TextHost.Regular }, new Button());
        Menu.Node.Add(new Node("Cut") { button, new Node("Title") { label } });
        var item = new ContextMenuItem { Target = button.Node, Label = label, Command = new CutCommand() };
        Menu.Items.Add(item);
        Assert.Equal("Copy, Select all", host.Menu);

        item.WhenUnavailable = UnavailableMenuItem.Disable;

        Assert.Equal(("Copy, Select all, Cut", false), (host.Menu, button.IsInteractable));
        item.WhenUnavailable = UnavailableMenuItem.Hide;
        // Hiding has to undo what Disable did to the button, otherwise it would come back dead
        // once the command can run.
        Assert.Equal(("Copy, Select all", true), (host.Menu, button.IsInteractable));
    }

    /// <summary>
    /// The last two numbers say on which side of the point the menu lies, with y growing upwards.
    /// At (100, 500) it opens right and down, near the right edge at 530 it turns left, and near
    /// the bottom at 20 it turns up.
    /// </summary>
    [Theory]
    [InlineData(100, 500, 1, -1)]
    [InlineData(530, 500, -1, -1)]
    [InlineData(100, 20, 1, 1)]
    public void The_menu_opens_to_the_side_where_there_is_room(float x, float y, int right, int up)
    {
        text.SelectWord(0);

        text.RequestContextMenu(new(x, y));

        var bounds = Menu.Rect.GetBounds();
        // A corner of the menu sits on the requested point, so its centre is half its size away. A
        // menu of 120 by 80 pixels asked for at (100, 500) would have its centre at (160, 460).
        var expected = new Vector2(x, y) + new Vector2(right, up) * bounds.Size * UiScreen.Scale / 2;
        // Without a sensible width the next check would prove little: for a menu of no size the
        // expected centre is the point itself.
        Assert.InRange(bounds.Width * UiScreen.Scale, 60, 200);
        Assert.True(Vector2.Distance(expected, CenterOf(Menu.Node)) < 0.1f);
    }

    /// <summary>
    /// The suffix is cut off, the words are split at capitals, and only the first keeps its
    /// capital, while a run of capitals such as HTML or URL stays whole. A name that is nothing but
    /// the suffix is kept, so a title is never empty here.
    /// </summary>
    [Theory]
    [InlineData("SelectAllCommand", "Select all")]
    [InlineData("HTMLExportCommand", "HTML export")]
    [InlineData("CopyURLCommand", "Copy URL")]
    [InlineData("Command", "Command")]
    public void A_command_is_called_after_its_class(string name, string title) => Assert.Equal(title, TextCommand.SentenceCase(name, "Command"));

    [Fact]
    public void A_toolbar_button_works_while_its_command_applies_and_leaves_the_selection_alone()
    {
        var button = new Button();
        host.Texts.Canvas.Add(new Node("Copy", rect: UiRect.Box(100, 100, y: 400))
        {
            new Image(), button, new TextCommandButton { Command = new CopyCommand(), Target = text },
        });
        // Nothing is selected yet, so Copy doesn't apply and the button is off. The drag below has
        // to switch it on with no further call.
        Assert.False(button.IsInteractable);

        host.Drag(Before(text, 7), Before(text, 10));
        host.Click(CenterOf(button.Node));

        // Clicking the button must not take the selection away from the text, or there would be
        // nothing left to copy.
        Assert.Equal(("tar", "tar"), (Copied, text.GetSelectedText()));
    }

    [Fact]
    public void A_toolbar_above_its_field_works_as_soon_as_the_field_does()
    {
        var (button, field, editor) = (new Button(), new GlyphoraSelectable(), new GlyphoraEditable());
        // The button's node stands before the field's, so the button meets its target before the
        // editor next to it is ready. It has to look again when the editor starts, both on adding
        // the panel and on switching it off and on.
        var panel = new Node("Panel")
        {
            new Node("Clear") { new Image(), button, new TextCommandButton { Command = new ClearFormattingCommand(), Target = field } },
            new Node("Field") { new Glyphora { Font = TextHost.Regular }, field, editor },
        };
        host.Texts.Canvas.Add(panel);
        Assert.True(button.IsInteractable);

        panel.ActiveSelf = false;
        panel.ActiveSelf = true;
        Assert.True(button.IsInteractable);

        // Clearing the formatting needs a working editor, so disabling the editor alone must turn
        // the button off.
        editor.Enabled = false;
        Assert.False(button.IsInteractable);
    }

    [Fact]
    public void A_long_press_takes_a_word_whose_handles_widen_it_and_the_menu_keeps_clear_of_all_that()
    {
        host.Touch(InputEventKind.TouchDown, Before(text, 8));
        host.Wait(0.5f);
        // The word is taken while the finger is still down, but the menu waits until it is lifted.
        Assert.Equal(("tar", ""), (text.GetSelectedText(), host.Menu));
        host.Touch(InputEventKind.TouchUp, Before(text, 8));
        Assert.Equal("Copy, Select all", host.Menu);

        var handle = Overlay.FindName("SelectionHandle_Focus")!;
        // The two handles face away from each other: the one at the focus is mirrored by a
        // negative scale.
        Assert.Equal((1, -1), (Overlay.FindName("SelectionHandle_Anchor")!.LocalScale.X, handle.LocalScale.X));
        // The focus handle stands at offset 10, after "tar". The way leads to offset 16, after
        // "rope", and 5 units lower, so the finger needn't follow the line exactly.
        var (grip, way) = (CenterOf(handle), Before(text, 16) - Before(text, 10) - new Vector2(0, 5));
        host.Touch(InputEventKind.TouchDown, grip);
        host.Touch(InputEventKind.TouchMove, grip + way);
        Assert.Equal(("tar, rope", ""), (text.GetSelectedText(), host.Menu));
        host.Touch(InputEventKind.TouchUp, grip + way);

        Assert.True(text.TryGetSelectionScreenRect(out var selected));
        // The menu's lower edge rests on the upper edge of the selection. Menu bounds are in
        // canvas units and need the scale, while the selection rect is already in pixels.
        Assert.Equal(selected.YMax, Menu.Rect.GetBounds().YMin * UiScreen.Scale, tolerance: 0.1f);
        host.Tap(host.Row("Select all"));
        // With the whole text selected "Select all" has nothing left to do and leaves the menu.
        Assert.Equal("Copy", host.Menu);

        host.Click(Before(text, 2));
        Assert.Equal(("", false), (host.Menu, handle.ActiveSelf));
    }

    [Fact]
    public void A_handle_stays_under_its_finger_whatever_is_selected_and_however_far_away_the_other_is()
    {
        // Each line is "Wave " with three digits and a line break, which makes 9 characters. The
        // first break is at offset 8 and the second line starts at 9.
        text.TextComponent!.Text = string.Concat(Enumerable.Range(100, 900).Select(i => $"Wave {i}\n"));
        text.TextComponent.DeclareVisibleWindow(text.Node.Rect!.Rect);
        host.Wait(0);
        host.Tap(Before(text, 1));
        host.Tap(Before(text, 1));
        // Two taps brought up the handles. The range 8 to 11 is the break and "Wa", so dragging
        // its end back by two characters leaves only the break, which has nothing visible to hang
        // a handle on.
        text.SetSelection(8, 11);
        host.Wait(0);

        var handle = Overlay.FindName("SelectionHandle_Focus")!;
        var (grip, toLineStart) = (CenterOf(handle), Before(text, 9) - Before(text, 11));
        host.Touch(InputEventKind.TouchDown, grip);
        host.Touch(InputEventKind.TouchMove, grip + toLineStart);
        host.Wait(0);
        Assert.Equal(("\n", true), (text.GetSelectedText(), handle.ActiveSelf));

        // The finger rests 300 units further down without moving, so only scrolling on by itself
        // can widen the selection. More than 200 characters are over 22 lines, and the dragged
        // handle must survive while its counterpart is left far behind.
        host.Touch(InputEventKind.TouchMove, grip - new Vector2(0, 300));
        host.Wait(1);
        Assert.True(text.Selection.Length > 200 && handle.ActiveSelf);
        host.Touch(InputEventKind.TouchUp, grip - new Vector2(0, 300));
        host.Wait(0);
        Assert.Equal((false, "Copy, Select all"), (text.IsDragging, host.Menu));
    }

    [Fact]
    public void A_selection_keeps_its_handles_when_they_get_another_look()
    {
        host.Tap(Before(text, 1));
        host.Tap(Before(text, 1));
        GlyphoraSettings.SelectionHandlesTemplate = new DropHandlesTemplate();
        // The handles are swapped while they are in use. Two active draggers mean that the new
        // pair is shown and that none of the old pair stayed on beside it.
        Assert.Equal(2, Overlay.FindAllBelow<SelectionHandleDragger>().Count(static handle => handle.Node.ActiveInHierarchy));
    }

    [Fact]
    public void The_touch_menu_stays_away_while_the_text_moves()
    {
        host.Tap(Before(text, 1));
        host.Tap(Before(text, 1));
        Assert.Equal(("Salt", true), (text.GetSelectedText(), text.IsContextMenuVisible));

        text.Node.Rect!.AnchoredPosition += new Vector2(0, 50);
        // The first frame sees the text at a new place and hides the menu. The second sees it at
        // rest and brings the menu back, so a menu doesn't trail behind a moving text.
        host.Wait(0);
        Assert.False(text.IsContextMenuVisible);
        host.Wait(0);
        Assert.True(text.IsContextMenuVisible);
    }

    [Fact]
    public void A_phones_own_menu_gets_the_entries_that_can_run_and_is_heard_only_for_the_last_of_them()
    {
        var phone = new Phone();
        NativeSelectionUI.Bridge = phone;
        text.AndroidMenu = TextMenuOverride.SystemMenu;
        text.Commands.Add(new SystemTextActions());
        host.Touch(InputEventKind.TouchDown, Before(text, 1));
        host.Wait(0.5f);
        // The magnifier shows while the finger holds the word, and lifting it swaps the magnifier
        // for the menu.
        Assert.True(phone.Magnifies);
        host.Touch(InputEventKind.TouchUp, Before(text, 1));

        Assert.Equal(("", false), (host.Menu, phone.Magnifies));
        Assert.Equal(
            """{"Entries":[{"Standard":1,"Own":false,"Keep":false,"Title":"Copy"},{"Standard":3,"Own":false,"Keep":true,"Title":"Select all"},"""
            + """{"Standard":-1,"Own":false,"Keep":false,"Title":"Translate"}],"System":-1,"Text":""}""", phone.Payload);
        // Neither report may copy: the first carries the token of another menu with a valid index,
        // the second the right token with an index past the three entries 0 to 2.
        NativeSelectionUI.ReportAction(phone.Token - 1, 0);
        NativeSelectionUI.ReportAction(phone.Token, 3);
        Assert.Equal("", Copied);

        // A choice that arrives after the menu's dismissal still counts under the same token.
        // Entry 2 is "Translate", which hands the text on and leaves "Salt" selected until the
        // answer comes.
        NativeSelectionUI.ReportDismissed(phone.Token);
        NativeSelectionUI.ReportAction(phone.Token, 2);
        Assert.Equal("Salt", text.GetSelectedText());
        // A null answer brings no new text but ends the request, and the selection collapses.
        NativeSelectionUI.ReportProcessedText(phone.Request, null);
        Assert.True(text.Selection.IsCollapsed);
    }

    /// <summary>
    /// Keeps only the latest call of each kind. A null Payload means that the menu was taken away,
    /// so the payload compared in the test also shows that the menu is still up.
    /// </summary>
    sealed class Phone : INativeSelectionBridge
    {
        public int Token, Request;
        public string? Payload;
        public bool Magnifies;

        public PlatformKind Platform => PlatformKind.Android;
        public bool IsMenuSupported => true;
        public bool IsMagnifierSupported => true;
        public bool AreSystemActionsSupported => false;

        public void ShowMenu(int token, Rect selection, string payload) => (Token, Payload) = (token, payload);
        public void HideMenu(int token) => Payload = null;
        /// <summary>
        /// A caret without height doesn't count, so the test also notices a magnifier that was
        /// asked for without a real caret.
        /// </summary>
        public void ShowMagnifier(Vector2 focus, Rect caret) => Magnifies = caret.Height > 0;
        public void HideMagnifier() => Magnifies = false;
        public void ShareText(string text, Rect anchor) { }
        public IReadOnlyList<PlatformTextProcessor> QueryTextProcessors() => [new("Translate", "translate")];
        public void ProcessText(int request, string component, string text, bool readOnly) => Request = request;
    }
}
