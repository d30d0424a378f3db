/*
 * Drives a dropdown through a simulated host with clicks, pointer moves and keys, and checks its
 * value, its caption, whether it is open and which row is selected. The constructor builds it with
 * three options for each case, as xUnit makes a new instance every time, so a test may change it
 * freely. OptionList and Blocker are the templates for the list and for the layer that takes
 * clicks beside it. A list that a click closes counts as open until its fade is over, so a test
 * either sets FadeDuration to 0 or waits before it checks that.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Halvane.Tests.Selection;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Editor;

public sealed class DropdownTests : EditorFixture
{
    readonly GlyphoraDropdown dropdown;
    readonly List<int> heard = [];

    public DropdownTests()
    {
        dropdown = new() { Template = new OptionList(), BlockerTemplate = new Blocker(), CaptionText = host.Texts.Add("") };
        dropdown.AddOptions(["ebb", "flood", "slack"]);
        // Subscribed after the options are in, so that filling the dropdown can't put a value
        // among those heard.
        dropdown.OnValueChanged += heard.Add;
        host.Texts.Canvas.Add(new Node("Dropdown", rect: UiRect.Box(300, 60, 0, 500)) { new Shape(), dropdown });
        Step();
    }

    /// <summary>
    /// Searched anew at each use, as rows come and go with the list, which hangs below the
    /// dropdown's own node.
    /// </summary>
    List<GlyphoraDropdownItem> Items => dropdown.Node.FindAllBelow<GlyphoraDropdownItem>();

    [Fact]
    public void TheValueStaysAmongTheOptionsAndOnlyAChoiceIsTold()
    {
        // A value beyond the last option becomes the last, and one below the first becomes 0, or
        // -1 once a placeholder can stand for no choice. So 5, -3 and -3 again are heard as 2, 0
        // and -1.
        dropdown.Value = 5;
        dropdown.Value = -3;
        dropdown.Placeholder = host.Texts.Add("Choose");
        dropdown.Value = -3;
        Assert.Equal(("", true), (dropdown.CaptionText!.Text, dropdown.Placeholder.Enabled));
        dropdown.Placeholder = null;
        dropdown.SetValueWithoutNotify(2);
        // The value 2 loses its option and falls back to the last one left, 1. That is not told
        // either, so nothing follows the -1 in what was heard.
        dropdown.Options.RemoveAt(2);
        Assert.Equal([2, 0, -1], heard);
        Assert.Equal((1, "flood"), (dropdown.Value, dropdown.CaptionText.Text));
    }

    [Fact]
    public void AClickOpensTheListAndAnotherChoosesOrDismisses()
    {
        host.Click(SelectionHost.CenterOf(dropdown.Node));
        // Rows are 40 high and counted from the lower edge: the last begins at the margin of 4,
        // the others at 44 and 84.
        Assert.Equal([("ebb", 84), ("flood", 44), ("slack", 4)], Items.Select(item => (item.Text!.Text, (int)item.Node.Rect!.OffsetMin.Y)));
        // Three rows of 40 with the template's margins of 4 and 6 make 130, not the 400 that the
        // template itself is high.
        Assert.Equal(130, dropdown.Node.FindName("Dropdown List")!.Rect!.Height);
        host.Click(SelectionHost.CenterOf(Items[1].Node));
        Assert.True(dropdown.IsExpanded);
        host.Wait(0.2f);
        Assert.False(dropdown.IsExpanded);

        host.Click(SelectionHost.CenterOf(dropdown.Node));
        host.Click(new(10, 10));
        host.Wait(0.2f);
        // The one value heard is from the choice above: a click beside the list closes it and
        // tells nothing.
        Assert.Equal((false, 1), (dropdown.IsExpanded, Assert.Single(heard)));
        Assert.Null(host.Texts.Canvas.FindName("Blocker"));
    }

    [Fact]
    public void KeysOpenMoveChooseAndClose()
    {
        dropdown.FadeDuration = 0;
        dropdown.Select();
        // Return opens the list, the arrow goes to option 1 and Return chooses it. Then the list
        // is opened again and Escape leaves it on option 2 without choosing, so only 1 is heard.
        foreach (var key in (Key[])[Key.Return, Key.DownArrow, Key.Return, Key.Return, Key.DownArrow, Key.Escape]) host.Press(key);
        Assert.Equal((1, false, dropdown.Node), (Assert.Single(heard), dropdown.IsExpanded, EventSystem.Current!.SelectedNode));
    }

    [Theory, InlineData(Key.DownArrow), InlineData(Key.UpArrow)]
    public void AnArrowThatLeadsThroughTheListOpensIt(Key key)
    {
        dropdown.Select();
        host.Press(key);
        Assert.Equal((true, 0), (dropdown.IsExpanded, dropdown.Value));
        dropdown.Options.Clear();
        host.Press(key);
        Assert.False(dropdown.IsExpanded);
    }

    [Theory]
    [InlineData("s", "Samoa"), InlineData("sss", "South Korea"), InlineData("sp", "Spain"), InlineData("south k", "South Korea"), InlineData("é", "Équateur")]
    [InlineData("x", "Italy"), InlineData("2", "2nd home"), InlineData(" ", "Italy")]
    [InlineData("", "Yemen", Key.End), InlineData("", "2nd home", Key.End, Key.Home), InlineData("", "Wales", Key.PageDown), InlineData("", "Samoa", Key.End, Key.PageUp)]
    [InlineData("", "2nd home", Key.PageUp)]
    public void KeysLeadStraightToAnOptionOfALongList(string typed, string expected, params Key[] keys)
    {
        dropdown.FadeDuration = 0;
        var names = "2nd home,Équateur,Italy,Samoa,South Africa,South Korea,Spain,Sweden,Togo,Uganda,<i>Vanuatu</i>,Wales,Yemen".Split(',');
        dropdown.Options.ReplaceAll([.. names.Select(name => new GlyphoraDropdown.OptionData(name))]);
        // Starting at Italy, 2, makes the page keys countable: a page is nine rows, from 2 to
        // Wales at 11 and from Yemen at 12 back to Samoa at 3. From 2 backwards it stops at 0.
        dropdown.Value = 2;
        dropdown.Select();
        // A letter opens the list by itself.
        if (typed is "" or " " or "sp") dropdown.Show();
        // Letters all come as Key.A with a Label of their own, so a match has to come from the
        // label. A repeated s steps from Samoa over South Africa to South Korea, while sp narrows
        // the search to Spain. The space in "south k" belongs to the search, but alone it chooses
        // the current row.
        foreach (var letter in typed)
            host.Send(
                letter is ' ' ? InputEvent.KeyDown(Key.Space) : letter is '2' ? InputEvent.KeyDown(Key.Digit2) : InputEvent.KeyDown(Key.A) with { Label = $"{letter}" },
                InputEvent.KeyUp(Key.A), InputEvent.KeyUp(Key.Space));
        foreach (var key in keys) host.Press(key);
        // Return chooses only in an open list. After the single space the list is closed already,
        // and Return would open it again.
        if (dropdown.IsExpanded) host.Press(Key.Return);
        Assert.Equal((expected, false), (dropdown.CaptionText!.Text, dropdown.IsExpanded));
    }

    [Theory]
    [InlineData(1, Key.Return, Key.DownArrow), InlineData(0, Key.Return, Key.DownArrow, Key.UpArrow), InlineData(0, Key.DownArrow)]
    [InlineData(2, Key.S), InlineData(0, Key.E), InlineData(-1, Key.Return), InlineData(-1, Key.S, Key.Escape)]
    public void TabTakesTheOptionThatTheKeysHaveFoundAndLeaves(int expected, params Key[] keys)
    {
        dropdown.FadeDuration = 0;
        dropdown.Placeholder = host.Texts.Add("Choose");
        // Nothing is chosen at first, so that a 0 at the end shows that Tab took an option. Return
        // only opens the list and leaves -1, a first DownArrow finds option 0 as well, and Escape
        // gives up what S has found.
        dropdown.Value = -1;
        var next = new Button();
        host.Texts.Canvas.Add(new Node("Next", rect: UiRect.Box(300, 60, 0, -500)) { new Shape(), next });
        dropdown.Select();
        foreach (var key in keys)
            host.Send(key is Key.S or Key.E ? InputEvent.KeyDown(key) with { Label = $"{key}" } : InputEvent.KeyDown(key), InputEvent.KeyUp(key));
        host.Press(Key.Tab);
        Assert.Equal((expected, false, next.Node), (dropdown.Value, dropdown.IsExpanded, EventSystem.Current!.SelectedNode));
    }

    [Fact]
    public void AListThatOpensUnderAPointerAtRestBeginsWithTheChosenOption()
    {
        dropdown.FadeDuration = 0;
        dropdown.Show();
        // Measured while the list is open, so that the pointer can rest at this place before the
        // list opens again.
        var last = SelectionHost.CenterOf(Items[2].Node);
        dropdown.Hide();
        host.Send(InputEvent.MouseMove(last));
        dropdown.Show();
        host.Wait(0.1f);
        Assert.Equal(Items[0].Node, EventSystem.Current!.SelectedNode);
        host.Send(InputEvent.MouseMove(last + Vector2.One));
        Assert.Equal(Items[2].Node, EventSystem.Current.SelectedNode);
    }

    [Fact]
    public void AFormRestsUnderThePointerThatGoesThroughAList()
    {
        dropdown.FadeDuration = 0;
        var content = new Node("Content", rect: UiRect.Box(400, 2000));
        // The content is 2000 high in a view of 120, so the form has room to scroll if selecting a
        // row made it do so.
        host.Texts.Canvas.Add(new Node("Form", rect: UiRect.Box(400, 120, 0, 500)) { new ScrollRect { Content = content.Rect }, content });
        dropdown.Node.SetParent(content);
        Step();
        dropdown.Show();
        host.Wait(0.1f);
        var before = content.Rect!.AnchoredPosition;
        var last = SelectionHost.CenterOf(Items[2].Node);
        host.Send(InputEvent.MouseMove(last), InputEvent.MouseMove(last + Vector2.One));
        Assert.Equal((Items[2].Node, before), (EventSystem.Current!.SelectedNode, content.Rect.AnchoredPosition));
    }

    [Fact]
    public void AFormRestsWhileAListIsOpenAboveItAndWhenAClickClosesIt()
    {
        dropdown.FadeDuration = 0;
        dropdown.Value = 2;
        var content = new Node("Content", rect: UiRect.Row(2000));
        host.Texts.Canvas.Add(new Node("Form", rect: UiRect.Box(400, 600, 0, 500)) { new ScrollRect { Content = content.Rect }, content });
        // At the lower edge, so that the list hangs out of the view.
        dropdown.Node.SetParent(content, keepWorldPlacement: false);
        dropdown.Rect.AnchoredPosition = new(0, 430);
        Step();
        // Taken once, before the list opens: the last click closes the list only if the dropdown
        // is still at this place.
        var (place, before) = (SelectionHost.CenterOf(dropdown.Node), content.Rect!.AnchoredPosition);
        host.Click(place);
        Assert.Equal((Items[2].Node, before), (EventSystem.Current!.SelectedNode, content.Rect.AnchoredPosition));
        // The arrow moves the selection from row 2 to row 1 but chooses nothing, which is why the
        // value is still 2 after the click.
        host.Press(Key.UpArrow);
        Assert.Equal((Items[1].Node, before), (EventSystem.Current.SelectedNode, content.Rect.AnchoredPosition));
        host.Click(place);
        Assert.Equal((false, 2, before), (dropdown.IsExpanded, dropdown.Value, content.Rect.AnchoredPosition));
    }

    [Fact]
    public void AnOpenListFollowsTheOptionsAndOpensWhereThereIsRoom()
    {
        // So far down there is no room below, and the list has to open upwards. Y grows upwards,
        // so even the last row is then above the dropdown.
        dropdown.Rect.AnchoredPosition = new(0, -1100);
        dropdown.Show();
        dropdown.AddOptions(["spring"]);
        Assert.Equal(4, Items.Count);
        Assert.True(Items[3].Node.Position.Y > dropdown.Node.Position.Y);
        dropdown.ClearOptions();
        Assert.Equal((false, -1), (dropdown.IsExpanded, dropdown.Value));
    }

    [Fact]
    public void AListWithoutARowLeavesNothingBehind()
    {
        dropdown.Template = new OptionList(hasRow: false);
        Assert.Contains("requires a GlyphoraDropdownItem", Assert.Throws<InvalidOperationException>(dropdown.Show).Message);
        // The list would be a child of the dropdown's node, so a count of 0 shows that no
        // half-built one stays there.
        Assert.Equal((false, 0), (dropdown.IsExpanded, dropdown.Node.Children.Count));
    }

    /// <summary>
    /// Without a row it lacks the GlyphoraDropdownItem that Show insists on.
    /// </summary>
    sealed class OptionList(bool hasRow = true) : Template<Canvas>
    {
        protected override Node Build(Canvas canvas)
        {
            var (content, label) = (new Node("Content", rect: UiRect.Row(50)), new Glyphora { Font = TextHost.Regular });
            // Margins of 4 and 6 in a content of 50 leave 40 for a row; the offsets and the height
            // that the tests expect depend on these numbers.
            if (hasRow) content.Add(new Node("Item", rect: UiRect.Fill(0, 4, 0, 6)) { label, new Toggle(), new GlyphoraDropdownItem { Text = label } });
            canvas.SortingOrder = 10;
            // The pivot at the top and the anchor at the bottom hang the list from the dropdown's
            // lower edge.
            return new("List", rect: UiRect.Box(300, 400, anchor: new(0.5f, 0), pivot: new(0.5f, 1))) { canvas, new CanvasGroup(), new CanvasRaycaster(), content };
        }
    }

    /// <summary>
    /// Fills its parent, so that a click far from the list, as at (10, 10), lands here.
    /// </summary>
    sealed class Blocker : Template<Button>
    {
        protected override Node Build(Button button) => new("Blocker", rect: UiRect.Fill()) { button, new Canvas(), new CanvasRaycaster(), new Shape() };
    }
}
