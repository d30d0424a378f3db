/*
 * Drives ranges of interactive text with simulated mouse, touch and key input in a headless host,
 * and checks the interactions reported, the opacity of letters, the focus, the cursor and the
 * scrolling. Many tests begin with Show, which tags ranges with the modifier under test and a
 * shared alpha modifier, and logs what the ranges tell. Send and the helpers built on it deliver
 * input and step the host, so effects are in place when they return. Told and Opacity then read
 * the outcome, and Told empties the log, so an assertion covers what came after the previous one.
 * Dispose ends a test by failing it if errors were logged.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Interaction;

public sealed partial class InteractionTests : IDisposable
{
    sealed partial class Draggable : InteractiveModifier
    {
        /// <summary>
        /// Empty unless a test sets it, and then the modifier offers no gesture of its own.
        /// </summary>
        public RangeGestureRecognizer[] Recognizers { get; init; } = [];

        protected internal override ReadOnlySpan<RangeGestureRecognizer?> GetGestureRecognizers() => Recognizers;
    }

    readonly TextHost host = new();
    /// <summary>
    /// Holds entries such as "Entered:x", in the order in which they were told. Some tests add
    /// words of their own.
    /// </summary>
    readonly List<string> told = [];
    /// <summary>
    /// Shared on purpose: Show puts this instance into the style and Rule names the same instance
    /// as its target. It starts at 1, so a lower opacity comes from a rule.
    /// </summary>
    readonly AlphaModifier alpha = new() { Alpha = 1 };
    /// <summary>
    /// Has to be set, by Show or by the test itself, before Interactions, Ranges, On or Opacity are
    /// used.
    /// </summary>
    Glyphora text = null!;

    /// <summary>
    /// xUnit creates a new instance for each test case, so the host and the log start fresh. The
    /// raycaster and the event system are in place before a test adds its text.
    /// </summary>
    public InteractionTests()
    {
        NativeInputStart.Run();
        host.Canvas.Add(new CanvasRaycaster());
        host.Canvas.Add(new Node("Events") { new EventSystem(), new StandaloneInputModule() });
    }

    public void Dispose()
    {
        // The list is made before the host is disposed, as a lazy query would otherwise run
        // afterwards. The assertion comes last so that the host is released even when it fails.
        var errors = host.Messages.Where(entry => entry.Severity is LogSeverity.Error or LogSeverity.Exception).ToList();
        host.Dispose();
        Assert.Empty(errors);
    }

    /// <summary>
    /// Looked up anew on each use, so a test that assigns another text gets the interactions of
    /// that one.
    /// </summary>
    GlyphoraInteractions Interactions => GlyphoraInteractions.For(text);
    GlyphoraRanges Ranges => GlyphoraRanges.For(text);

    /// <summary>Ranges tagged "a" get the modifier, and with it the alpha that rules may change.</summary>
    T Show<T>(string markup, T modifier, params BaseModifier[] others) where T : InteractiveModifierBase
    {
        text = host.Add(markup, 400, 300);
        var composite = new CompositeModifier();
        // The order matters to tests: the modifier is at index 0, the alpha at index 1, and the
        // others follow. Parameters in a tag are handed out in the same order, parted by
        // semicolons.
        foreach (var part in (BaseModifier[])[modifier, alpha, .. others]) composite.Modifiers.Add(part);
        text.Styles.Add(Style.Tag(composite, "a"));
        host.Step();
        // Subscribed after the first step, so the log starts once the ranges exist. A test that
        // needs earlier events has to listen by itself.
        modifier.Events.Interaction += interaction =>
        {
            // State changes are left out because they would come between the events that tests
            // compare. A range without a value would leave "Entered:", so the colon at the end is
            // cut off.
            if (interaction.Kind != RangeInteractionKind.StateChanged) told.Add($"{interaction.Kind}:{interaction.Range.PrimaryValue}".TrimEnd(':'));
        };
        return modifier;
    }

    /// <summary>
    /// The selector stays as a new rule has it, and tests that hover rely on that; others replace
    /// it. The target is the shared alpha, so the rule shows an effect where that alpha is part of
    /// the style.
    /// </summary>
    RangeStateRule Rule(float to, RangeStatePlayback? playback = null)
    {
        var (rule, change) = (new RangeStateRule { Playback = playback ?? new InstantPlayback() }, new ParameterChange());
        change.SetTarget(alpha, AlphaModifier.Param.Alpha, to);
        rule.Changes.Add(change);
        return rule;
    }

    /// <summary>Of a character, in percent, as the mesh has it now.</summary>
    int Opacity(int character)
    {
        var values = text.Buffers!.GetAttributeData<PooledArrayAttribute<byte>>("alpha")!;
        // The attribute stores what is missing from full opacity: 0 reads as 100 percent, 255 as
        // 0, and 128 as 127 / 2.55, rounded to 50. The index is a character of the text without
        // its tags, not a glyph.
        return (int)MathF.Round((255 - values[character]) / 2.55f);
    }

    Vector2 On(int character)
    {
        // Throws when no glyph starts at the character, so tests have to name one that is drawn.
        var glyph = text.ResultGlyphs.ToArray().First(one => one.cluster == character);
        // The middle of the glyph's width, 10 units above its y. Glyph positions count downwards
        // from the top of the rect, while the rect's own y grows upwards, hence YMax minus y.
        return UiScreen.ToScreen(text.Node.TransformPoint(new(text.Rect.Rect.XMin + (glyph.left + glyph.right) / 2, text.Rect.Rect.YMax - glyph.y + 10, 0)));
    }

    void Send(InputEvent input)
    {
        // The step after the event lets the host handle it, so callers can assert at once. Several
        // events sent in a row therefore fall into separate frames.
        InputState.Current.Send(input);
        host.Step();
    }

    void Hover(int character) => Send(InputEvent.MouseMove(On(character)));

    void Click(int character, PointerButton button = PointerButton.Primary)
    {
        // The pointer moves there first, so a range is entered before it is pressed. The place is
        // worked out again for each event, since what a listener does may move the letters.
        Hover(character);
        Send(InputEvent.MouseDown(On(character), button));
        Send(InputEvent.MouseUp(On(character), button));
    }

    void Press(Key key)
    {
        Send(InputEvent.KeyDown(key));
        Send(InputEvent.KeyUp(key));
    }

    /// <summary>The source's only range has these.</summary>
    void SetPieces(MutableRangeSource source, params RangeSegment[] pieces)
    {
        // The update starts from the current snapshot and is cleared, so the pieces replace the
        // earlier ones. The range keeps the id 1 from call to call, and by that the tests can
        // change its pieces while it stays the same range.
        using (var update = source.BeginUpdate(source.Snapshot))
        {
            update.Clear();
            update.Add(new RangeId(1), pieces);
            update.Commit();
        }
        host.Step();
    }

    string Told()
    {
        var all = string.Join(' ', told);
        told.Clear();
        return all;
    }

    /// <summary>A number behind a comma is the priority.</summary>
    [Theory]
    [InlineData("\"A bell, cast in Bergen\"", "A bell, cast in Bergen", 0)]
    [InlineData("A bell, cast, they say, in Bergen", "A bell, cast, they say, in Bergen", 0)]
    [InlineData("'\"A bell\", they say, \"cast\"'", "\"A bell\", they say, \"cast\"", 0)]
    [InlineData("Bergen\\, 1902", "Bergen, 1902", 0)]
    [InlineData("Cast in Bergen, 1902", "Cast in Bergen, 1902", 0)]
    [InlineData("'\"A bell, cast\",5'", "A bell, cast", 5)]
    [InlineData("bell,5;0.5", "bell", 5)]
    [InlineData("bell,,Segment", "bell", 0)]
    public void What_a_tag_tells_of_a_word_has_its_commas(string written, string told, int priority)
    {
        // Both kinds of modifier have to read a tag alike. In "bell,5;0.5" the semicolon ends
        // their part: the value is "bell", the priority 5, and 0.5 goes to the alpha behind them.
        // In "Cast in Bergen, 1902" a space follows the comma, and the number stays in the value.
        foreach (var modifier in (InteractiveModifierBase[])[new InteractiveModifier(), new LinkModifier()])
        {
            host.Add($"<a={written}>bell</a>").Styles.Add(Style.Tag(new CompositeModifier(modifier, new AlphaModifier()), "a"));
            host.Step();
            Assert.Equal((told, priority), (modifier.InteractiveRanges[0].PrimaryValue, modifier.InteractiveRanges[0].Settings.Priority));
        }
    }

    [Fact]
    public void A_comma_between_two_numbers_belongs_to_the_address()
    {
        // Here a digit stands before the comma too, so "1,2" stays whole, while "bell,5" in the
        // test above gives a priority of 5.
        var link = Show("<a=https://a.example/?day=1,2>day</a>", new LinkModifier());
        Assert.Equal("https://a.example/?day=1,2", link.InteractiveRanges[0].PrimaryValue);
    }

    [Fact]
    public void A_link_is_entered_clicked_and_opened_unless_a_listener_says_otherwise()
    {
        var link = Show("go <a=https://harbour.example>there</a> <a>not</a>", new LinkModifier());
        var opened = ((HeadlessPlatform)GameHost.Current.Platform).Opener.Opened;
        var clicks = 0;
        link.LinkClicked += _ => clicks++;
        // Character 0 is plain text and 10 lies in "not", which is tagged but has no address.
        // Neither may tell anything.
        Click(0);
        Click(10);
        Assert.Equal("", Told());

        Click(4);
        Assert.Equal("Entered Focused Pressed Released Activated", Told().Replace(":https://harbour.example", ""));
        Assert.Equal((1, "https://harbour.example", CursorType.Link), (clicks, opened.Single(), Cursors.Current));

        // The listener captures these two variables, not their values, so assigning them later
        // changes what it answers to the next click.
        var (handles, prevents) = (true, false);
        Interactions.Capturing += interaction => (interaction.Handled, interaction.DefaultPrevented) = (handles, prevents);
        Click(4);
        // Handled keeps the click from LinkClicked, yet the address is opened: clicks stay at 1
        // and openings rise to 2.
        Assert.Equal((1, 2), (clicks, opened.Count));
        (handles, prevents) = (false, true);
        Click(4);
        // With the default prevented it is the other way round: the listener counts 2 clicks and
        // nothing more is opened.
        Assert.Equal((2, 2), (clicks, opened.Count));
        Hover(0);
        Assert.Equal(CursorType.Default, Cursors.Current);
    }

    [Fact]
    public void Whoever_hears_of_all_clicks_is_told_which_of_them_a_word_has_taken()
    {
        // Added by hand rather than with Show, whose log of interactions would mix with the words
        // written here.
        text = host.Add("go <a=x>there</a>", 400, 300);
        text.TextClicked += click => told.Add(click.Consumed ? "taken" : "free");
        var word = new InteractiveModifier();
        word.Events.Activated += _ => told.Add("word");
        text.Styles.Add(Style.Tag(word, "a"));
        host.Step();
        Click(0);
        Click(4);
        // The first click hits no range and is free. For the second the word is told first and the
        // text afterwards, by then with the click marked as consumed.
        Assert.Equal("free word taken", Told());
    }

    [Theory]
    [InlineData("nobody", true)]
    [InlineData("link")]
    [InlineData("event")]
    [InlineData("channel")]
    [InlineData("text")]
    [InlineData("handled")]
    public void An_address_that_only_listeners_understand_is_no_error_where_there_are_some(string listener, bool isRefused = false)
    {
        // The value "start" is no address that the opener takes. It ends up among the refused ones
        // if nobody listens, and one listener of whatever kind in the rows is enough to keep it
        // out.
        var (link, channel) = (new LinkModifier(), new RangeChannel());
        text = host.Add("<a=start>there</a>", 400, 300);
        text.Styles.Add(Style.Tag(link, "a"));
        if (listener == "link") link.LinkClicked += told.Add;
        else if (listener == "event") link.Events.Activated += _ => told.Add("event");
        else if (listener == "text") Interactions.Bubbling += _ => told.Add("text");
        else if (listener == "handled") Interactions.Capturing += interaction => interaction.Handled = true;
        else if (listener == "channel")
        {
            // Set before the first step, so the range already belongs to the channel when it is
            // clicked.
            link.Channel = channel;
            Interactions.Get(channel).Activated += _ => told.Add("channel");
        }
        host.Step();
        Click(1);
        Assert.Equal(isRefused ? ["start"] : [], ((HeadlessPlatform)GameHost.Current.Platform).Opener.Refused);
    }

    [Fact]
    public void A_link_whose_name_is_an_address_leads_where_it_says()
    {
        Show("<a=https://harbour.example>see www.a.b</a> www.c.d", new LinkModifier());
        text.Styles.Add(Style.FromSource(new RawUrlParseRule(), new LinkModifier()));
        host.Step();
        Click(6);
        Click(14);
        Assert.Equal(["https://harbour.example", "https://www.c.d"], ((HeadlessPlatform)GameHost.Current.Platform).Opener.Opened);
    }

    [Theory, InlineData(0), InlineData(30)]
    public void A_press_on_a_link_does_not_scroll_its_list_and_keys_do_only_where_that_shows_more(int linesAbove)
    {
        // Line breaks count as characters, so the link's first letter has the index linesAbove,
        // which is used for the click below.
        Show($"{new string('\n', linesAbove)}<a=x>link</a>\nend", new InteractiveModifier());
        var content = new Node("Content", rect: UiRect.Box(400, 4000)) { text.Node };
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 200)) { new ScrollRect { Content = content.Rect }, content });
        text.Rect.SizeDelta = text.ResultSize;
        host.Step();
        Assert.True(Interactions.TryGetBounds(Interactions.GetEntity(0).Identity, out var link));
        // The view is 200 high around its centre, from -100 to 100. This offset brings the middle
        // of the link to -70, close to the lower edge, where a needless scroll would show.
        var place = -70 - link.Center.Y;
        content.Rect!.AnchoredPosition = new(0, place);
        host.Step();
        Click(linesAbove);
        Assert.EndsWith("Activated:x", Told());
        Assert.Equal(place, content.Rect.AnchoredPosition.Y);

        // The click has already selected the text. Clearing the selection first makes the next
        // call a real change, as it would be when keys arrive at the text.
        EventSystem.Current!.Select(null);
        EventSystem.Current.Select(text.Node);
        // Without lines above, selecting the text moves the list. With 30 of them the list has to
        // stay at its place.
        Assert.Equal(linesAbove > 0, content.Rect.AnchoredPosition.Y == place);
    }

    [Fact]
    public void A_range_that_leaves_the_text_ends_its_hover_press_focus_and_cursor()
    {
        Show("<a=x>one</a>", new InteractiveModifier());
        Hover(1);
        Send(InputEvent.MouseDown(On(1)));
        Told();
        // The button is still down when the range goes, so hover, press and focus have to end
        // without input from the pointer.
        text.Text = "none";
        host.Step();
        Send(InputEvent.MouseUp(On(1)));
        // Sorted, because the test does not fix the order of the three. The button released after
        // the change must add neither Released nor Activated.
        Assert.Equal(["Blurred:x", "Canceled:x", "Exited:x"], Told().Split(' ').Order());
        Assert.Equal((CursorType.Default, false), (Cursors.Current, Interactions.HasTargets));
    }

    [Fact]
    public void A_listener_may_take_the_text_away_in_the_middle_of_what_it_is_told()
    {
        Show("<a=1>one</a> <a=2>two</a>", new InteractiveModifier());
        // Once an Exited or Focused has switched the text off, the &= keeps later events from
        // switching it on again.
        Interactions.Bubbling += interaction => text.Enabled &= interaction.Kind is not (RangeInteractionKind.Exited or RangeInteractionKind.Focused);
        Hover(0);
        Hover(4);
        // Moving to the second range first leaves the first one, which disables the text. The
        // second range must then not be entered at all.
        Assert.Equal("Entered:1 Exited:1", Told());
        text.Enabled = true;
        host.Step();
        // Selecting the text gives the focus to a range, and the listener disables the text in the
        // middle of that.
        EventSystem.Current!.Select(text.Node);
        Assert.False(text.Enabled);

        // The listener hangs on the interactions of the first text, so this one stays enabled. It
        // shows that the interrupted selection has not spoiled the event system for others.
        text = host.Add("<a>six</a>");
        text.Styles.Add(Style.Tag(new InteractiveModifier(), "a"));
        host.Step();
        EventSystem.Current.Select(text.Node);
        Assert.True(Interactions.FocusedEntity.IsValid);
    }

    [Theory]
    [InlineData("<a=outer>o<a=inner>i</a>o</a>", 1, "inner")]
    [InlineData("<a=outer,1>o<a=inner>i</a>o</a>", 1, "outer")]
    [InlineData("<a=near,0,entity,30px>i</a>o o", 1, "near")]
    [InlineData("<a=wide,0,entity,0,90px>i</a>o o", 1, "wide")]
    [InlineData("o<a=apart>i\ni</a>ooo", 4, "")]
    [InlineData("o<a=block,0,entity,0,0,BoundingBlock>i\ni</a>ooo", 0, "block")]
    [InlineData("<a=x>HH  HH</a>", 2, "x")]
    [InlineData("<a=x,0,entity,0,0,Separate,VisibleGlyphs>HH  HH</a>", 2, "")]
    public void What_is_hit_goes_by_priority_length_and_the_room_around_a_range(string markup, int character, string hit)
    {
        // In "oio" character 1 lies in both ranges: the shorter inner one wins, until the outer
        // one gets priority 1. With "i\ni" a break follows the first letter. Character 4, beside
        // the second line's letter, is outside the range, but as a bounding block the range also
        // covers character 0 on the line above. In "HH  HH" character 2 is a space, which counts
        // unless the range takes visible glyphs alone.
        Show(markup, new InteractiveModifier());
        Hover(character);
        Assert.Equal(hit, Told().Replace("Entered:", ""));
    }

    [Fact]
    public void A_link_in_enlarged_text_ends_where_its_letters_do()
    {
        Show("<a=x>Big</a> and", new InteractiveModifier(), new SizeModifier { Size = UnitValue.Percent(200) });
        Assert.True(Interactions.TryGetBounds(Interactions.GetEntity(0).Identity, out var bounds));
        var last = text.ResultGlyphs.ToArray().Single(glyph => glyph.cluster == 2);
        // Compares the right edge of the bounds with that of the "g", character 2, which is drawn
        // at twice the size. The glyph's edge counts from the left of the rect.
        Assert.Equal(text.Rect.Rect.XMin + last.right, bounds.XMax, 0.5f);
    }

    [Fact]
    public void The_texts_of_a_preset_follow_what_changes_inside_its_rules()
    {
        // The preset has a graph of its own, so this test builds its alpha and rule itself instead
        // of using the shared ones.
        var (authored, opacity, change) = (new InteractiveModifier(), new AlphaModifier { Alpha = 1 }, new ParameterChange());
        var rule = new RangeStateRule { Playback = new InstantPlayback(), Selector = new RangeSignalSelector<bool>(RangeSignals.Visited, visited => visited) };
        change.SetTarget(opacity, AlphaModifier.Param.Alpha, 0.5f);
        rule.Changes.Add(change);
        authored.Rules.Add(rule);
        var root = new CompositeModifier();
        root.Modifiers.Add(authored);
        root.Modifiers.Add(opacity);
        var preset = new ModifierGraphPreset { Root = root };
        preset.Enable();
        text = host.Add("<a>one</a>");
        text.Styles.Add(Style.Tag(new ModifierGraphModifier { Preset = preset }, "a"));
        host.Step();
        Assert.Equal(100, Opacity(0));
        Ranges.SetSignalForAll(RangeSignals.Visited, true);
        host.Step();
        Assert.Equal(50, Opacity(0));
        // Changed on the rule inside the preset, with nothing said to the text. Its letters still
        // have to go from 50 to 20 percent.
        change.SetTarget(opacity, AlphaModifier.Param.Alpha, 0.2f);
        host.Step(2);
        Assert.Equal(20, Opacity(0));
    }

    [Theory]
    [InlineData(1, "Gesture Gesture Gesture Released")]
    [InlineData(0, "Canceled")]
    public void A_drag_is_a_gesture_for_who_claims_it_and_never_a_click(int priority, string rest)
    {
        // Not focusable, so that no Focused comes between the expected entries.
        Show("<a>a long range</a>", new Draggable { Focusable = false, Recognizers = [new DragRangeGestureRecognizer { Priority = priority }] });
        Send(InputEvent.Touch(InputEventKind.TouchDown, 0, On(0)));
        Send(InputEvent.Touch(InputEventKind.TouchMove, 0, On(5)));
        Send(InputEvent.Touch(InputEventKind.TouchMove, 0, On(9)));
        Send(InputEvent.Touch(InputEventKind.TouchUp, 0, On(9)));
        // With priority 1 the drag claims the touch, and a Gesture comes for each of the two moves
        // and for the lift. With 0 it does not, and the press is canceled. Neither row has an
        // Activated.
        Assert.Equal($"Pressed LongPressProgress {rest}", Told());
        // The finger is up, so pointer 0 has nothing left to cancel.
        Assert.False(Interactions.CancelPointer(0));
    }

    [Fact]
    public void A_gesture_on_a_text_in_the_world_goes_on_over_the_interface()
    {
        var (camera, sign, places) = (new Camera(), new GlyphoraWorld { Text = "<a>drag</a>", Font = TextHost.Regular, FontSize = 40 }, new List<float>());
        sign.Styles.Add(Style.Tag(new Draggable { Recognizers = [new DragRangeGestureRecognizer()] }, "a"));
        host.Scene.Add(new Node("Camera") { camera, new WorldPointerRaycaster() });
        host.Scene.Add(new Node("Sign", rect: UiRect.Box(200, 60)) { sign });
        sign.Node.Position = new(0, 0, 600);
        var panel = new Node("Panel", rect: UiRect.Box(200, 200)) { new Image() };
        host.Canvas.Add(panel);
        // Puts the panel over the place where the drag ends, so the pointer is on the interface by
        // then and no longer on the sign.
        panel.Rect!.AnchoredPosition = new(300, 0);
        host.Step();
        GlyphoraInteractions.For(sign).Bubbling += interaction =>
        {
            if (interaction.Kind == RangeInteractionKind.Gesture) places.Add(MathF.Round(interaction.LocalPosition.X));
        };

        // The sign is 200 wide around 0, so -80 lies on its text and 300 well outside it.
        var (link, over) = (Seen(-80), Seen(300));
        foreach (var input in (InputEvent[])[InputEvent.MouseMove(link), InputEvent.MouseDown(link), InputEvent.MouseMove(over), InputEvent.MouseUp(over)]) Send(input);
        // One gesture for the move and one for the release, both in the sign's own coordinates,
        // although the panel lies under the pointer.
        Assert.Equal([300, 300], places);

        Vector2 Seen(float x) => camera.WorldToScreen(sign.Node.TransformPoint(new(x, 0, 0))).AsVector2();
    }

    [Fact]
    public void A_press_that_ends_on_another_piece_of_its_range_leaves_no_progress_behind()
    {
        // The rule's weight follows a signal instead of a clock. With the scope set to segments
        // below, the two pieces of the range get weights of their own.
        var (modifier, progress, source) = (new InteractiveModifier(), Rule(0, new SignalProgressPlayback()), new MutableRangeSource());
        (progress.Scope, progress.Selector) = (RangeRuleScope.Segment, new ScalarRangeStateSelector());
        modifier.Rules.Add(progress);
        Show("one two", modifier);
        // The markup has no tags; the ranges come from this source. Replacing the source of the
        // style that Show has made keeps its modifier and alpha.
        text.Styles[0].Source = source;
        host.Step();
        // The pieces meet without a gap: "one " is 4 characters from 0 and "two" 3 characters from
        // 4.
        SetPieces(source, new(new(1), new(0, 4)), new(new(2), new(4, 3)));

        Assert.Equal([0, 4], Assert.Single(GlyphoraRangeDebugSnapshot.Capture(text).Entities).Segments.Select(segment => segment.Range.start));
        var border = (On(3) + On(4)) / 2;
        // Pressed 2 pixels left of the border and released 2 pixels right of it: a tiny move, but
        // on to the other piece.
        Send(InputEvent.Touch(InputEventKind.TouchDown, 0, border - new Vector2(2, 0)));
        host.Step(10);
        // After ten steps of holding, the press is under way but not complete, so the first piece
        // is partly faded. Without this check the 100 below would prove nothing.
        Assert.InRange(Opacity(0), 1, 99);
        Send(InputEvent.Touch(InputEventKind.TouchUp, 0, border + new Vector2(2, 0)));
        host.Step();
        Assert.Equal(100, Opacity(0));
        // Both pieces belong to one range, so the press still counts as a click on it.
        Assert.EndsWith("Released Activated", Told());
    }

    [Fact]
    public void A_range_loses_the_focus_as_a_whole_whatever_became_of_its_pieces()
    {
        var (modifier, lit, source) = (new InteractiveModifier(), Rule(0), new MutableRangeSource());
        lit.Selector = new InteractionRangeStateSelector { Required = InteractionSignalMask.Focused };
        modifier.Rules.Add(lit);
        Show("one two", modifier);
        text.Styles[0].Source = source;
        host.Step();
        SetPieces(source, new(new(1), new(0, 3)), new(new(2), new(4, 3)));
        Interactions.FocusFirst();
        // The piece at the start goes while the range has the focus. The range keeps its id, so
        // the rule must still hold on the piece that is left.
        SetPieces(source, new RangeSegment(new(2), new(4, 3)));
        Assert.Equal(0, Opacity(4));
        Interactions.Blur();
        host.Step();
        // The focus was given when there were two pieces, and its end has to reach the one that
        // remains.
        Assert.Equal(100, Opacity(4));
    }

    [Fact]
    public void Rules_go_on_when_they_or_what_they_change_are_replaced()
    {
        var modifier = new InteractiveModifier();
        modifier.Rules.Add(Rule(0.5f));
        Show("<a>one</a>", modifier);
        Hover(0);
        // The pointer does not move from here on. The new rule has to take effect on a range that
        // is already hovered.
        modifier.Rules.Clear();
        modifier.Rules.Add(Rule(0.3f));
        host.Step();
        Assert.Equal(30, Opacity(0));
        ((CompositeModifier)text.Styles[0].Modifier!).Modifiers.Replace(1, StateCopy.Copy(alpha));
        // Index 1 was the shared alpha, as Show adds it. The rule still names the old instance as
        // its target, and its 30 percent must show through the copy all the same.
        host.Step(2);
        Assert.Equal(30, Opacity(0));
    }

    [Fact]
    public void Keys_move_the_focus_and_activate_and_a_lost_focus_passes_on()
    {
        var modifier = Show("<a=1>one</a> <a=2>two</a>\n<a=3>six</a>", new InteractiveModifier());
        // When no range has the focus, the search gives a default value, whose PrimaryValue is
        // null.
        string? Focused() => Enumerable.Range(0, Interactions.EntityCount).Select(Interactions.GetEntity)
            .FirstOrDefault(range => range.Identity == Interactions.FocusedEntity).PrimaryValue;
        // Selecting the text focuses its first range, which is why the log begins with "Focused:1"
        // before a key is pressed.
        EventSystem.Current!.Select(text.Node);
        Press(Key.Tab);
        Press(Key.Return);
        Assert.Equal("Focused:1 Blurred:1 Focused:2 Activated:2", Told());

        // In visual order the arrows go by lines: down from "two" to "six", then up to "one",
        // which stands right above it.
        modifier.NavigationOrder = RangeNavigationOrder.Visual;
        Press(Key.DownArrow);
        Assert.Equal("3", Focused());
        Press(Key.UpArrow);
        Assert.Equal("1", Focused());
        // The first range has none before it, so the move fails and the focus stays. With wrap it
        // goes round to the last.
        Assert.False(Interactions.MoveFocus(RangeNavigationDirection.Previous));
        Assert.True(Interactions.MoveFocus(RangeNavigationDirection.Previous, wrap: true));
        Assert.Equal("3", Focused());

        // Range 3 had the focus and is gone, so the focus passes to range 2, now the last.
        text.Text = "<a=1>one</a> <a=2>two</a>\nsix";
        host.Step();
        Assert.Equal("2", Focused());

        // A click that brings another text leads to none of its links.
        Click(4);
        // Range 2 goes as range 3 did before, but its focus came from a click, so range 1 must not
        // inherit it.
        text.Text = "<a=1>one</a> two";
        host.Step();
        Assert.Null(Focused());
    }

    [Fact]
    public void A_rule_eases_in_and_out_on_the_range_under_the_pointer_only()
    {
        var modifier = new InteractiveModifier();
        // With the manual clock, time passes by AdvanceManual alone, and linear easing makes the
        // weight equal to the part of the duration that has passed. The opacities below can thus
        // be worked out exactly.
        modifier.Rules.Add(Rule(0, new TransitionPlayback { Clock = PlaybackClock.Manual, Easing = Ease.Of(EasingType.Linear), EnterDuration = 1, ExitDuration = 1 }));
        Show("<a>one</a> <a>two</a>", modifier);
        (int, int) After(float seconds)
        {
            Ranges.AdvanceManual(seconds);
            host.Step();
            return (Opacity(0), Opacity(4));
        }

        Hover(0);
        // The weight is 0.4 after 0.4 of 1 second, and the rule leads to 0, which leaves 60
        // percent.
        Assert.Equal((60, 100), After(0.4f));
        Hover(4);
        // The first range leaves from the 0.4 it had reached: half the exit time halves that to
        // 0.2, so 80 percent. The second has entered for half a second and is at 50.
        Assert.Equal((80, 50), After(0.5f));
        Ranges.PrefersReducedMotion = true;
        // No time passes here; with reduced motion both transitions jump to their ends.
        Assert.Equal((100, 0), After(0));
        Assert.Equal([0, 1], GlyphoraRangeDebugSnapshot.Capture(text).Rules.Select(rule => rule.Weight).Order());
    }

    [Fact]
    public void Rules_follow_signals_triggers_and_their_own_changes()
    {
        // The signal is mapped from 0.2 to 0.8 on to 0 to 1, so a progress of 0.5 gives (0.5 -
        // 0.2) / 0.6, half the way to an opacity of 0.
        var loading = Rule(0, new SignalProgressPlayback { Signal = BuiltInScalarSignal.LoadingProgress, InputMin = 0.2f, InputMax = 0.8f });
        var scalar = new ScalarRangeStateSelector { Signal = BuiltInScalarSignal.LoadingProgress };
        var all = new AllRangeStateSelector();
        all.Selectors.Add(scalar);
        all.Selectors.Add(new NotRangeStateSelector { Selector = new RangeSignalSelector<bool>(RangeSignals.Visited, visited => visited) });
        loading.Selector = all;
        // This rule has no state to follow: its selector becomes null, and the event alone starts
        // it. It is there at once and fades within 0.2 seconds.
        var flash = Rule(0.2f, new TransitionPlayback { EnterDuration = 0, ExitDuration = 0.2f });
        (flash.Selector, flash.Trigger) = (null, RangeRuleEvent.ContextRequested);
        var modifier = Show("<a>one</a>", new InteractiveModifier());
        // Added after the text has been shown, so the rules have to be picked up by a modifier
        // already in use.
        modifier.Rules.Add(loading);
        modifier.Rules.Add(flash);
        int After(Action change)
        {
            change();
            host.Step();
            return Opacity(0);
        }

        Assert.Equal(50, After(() => Ranges.SetSignalForAll(RangeSignals.LoadingProgress, 0.5f)));
        // The value of 0.5 no longer reaches the threshold. With the comparison turned to Less,
        // the same 0.5 is under 0.6 and the rule holds again. The visited signal then ends it
        // through the negated selector.
        Assert.Equal(100, After(() => scalar.Threshold = 0.6f));
        Assert.Equal(50, After(() => scalar.Comparison = ScalarSignalComparison.Less));
        Assert.Equal(100, After(() => Ranges.SetSignalForAll(RangeSignals.Visited, true)));
        // The selector is null, so without a trigger nothing could start the rule, and the
        // assignment is refused.
        Assert.Throws<InvalidOperationException>(() => flash.Trigger = RangeRuleEvent.None);

        Click(0, PointerButton.Secondary);
        // The loading rule is off by now, so the value comes from the flash: at 20 percent or
        // already some way back.
        Assert.InRange(Opacity(0), 20, 50);
        Assert.Equal(100, After(() => host.Step(15)));
    }

    [Fact]
    public void A_long_press_flashes_its_range_for_a_frame()
    {
        var (modifier, flash, seen) = (new InteractiveModifier(), Rule(0.2f), new List<int>());
        (flash.Selector, flash.Trigger) = (null, RangeRuleEvent.ContextRequested);
        modifier.Rules.Add(flash);
        Show("<a>one</a>", modifier);
        // The finger stays down and still. The loop below steps the host until the long press is
        // reported.
        Send(InputEvent.Touch(InputEventKind.TouchDown, 0, On(0)));
        while (!Told().Contains("ContextRequested")) host.Step();
        // The opacity is read before the step, so the first value belongs to the frame of the
        // event and the second to the one after it.
        for (var frame = 0; frame < 2; frame++, host.Step()) seen.Add(Opacity(0));
        Assert.Equal([20, 100], seen);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Rules_may_be_ended_by_who_hears_of_what_one_of_them_changes(bool isSetByCode)
    {
        var modifier = new InteractiveModifier();
        modifier.Rules.Add(Rule(0, new TransitionPlayback { Clock = PlaybackClock.Manual, EnterDuration = 1 }));
        Show("<a>one</a> <a>two</a> <a>six</a>", modifier);
        RangeRuleInstance? entered = null;
        Ranges.RuleEntered += (RangeRuleInstance instance, in RangeRuleContext _) => entered = instance;
        // Sets the state for all three ranges without a pointer, so that the rule has more than
        // one instance when it is ended from within.
        Ranges.SetSignalForAll(RangeSignals.Hovered, true);
        var opacity = entered!.GetParameter(new(alpha), AlphaModifier.Param.Alpha);
        // Unregisters the modifier while one of its own changes is being reported, brought about
        // by code in one row and by the clock in the other.
        text.DirtyFlagsChanged += _ => Ranges.Unregister(modifier);
        if (isSetByCode) opacity.Value = 0.3f;
        else Ranges.AdvanceManual(1);
        host.Step();
        // The first letters of the three words. None may keep a value from the rule that was cut
        // short.
        Assert.Equal([100, 100, 100], new[] { 0, 4, 8 }.Select(Opacity));
    }

    [Fact]
    public void Code_sets_the_value_of_a_manual_rule()
    {
        var modifier = new InteractiveModifier();
        modifier.Rules.Add(Rule(0, new ManualPlayback()));
        Show("<a>one</a>", modifier);
        RangeRuleInstance? entered = null;
        Ranges.RuleEntered += (RangeRuleInstance instance, in RangeRuleContext _) => entered = instance;
        Hover(0);
        // The rule has been entered, but its playback does nothing by itself, so the target of 0
        // does not show until code writes a value.
        Assert.Equal(100, Opacity(0));
        entered!.GetParameter(new(alpha), AlphaModifier.Param.Alpha).Value = 0.3f;
        host.Step();
        Assert.Equal(30, Opacity(0));
        modifier.Rules.Clear();
        host.Step();
        Assert.Equal(100, Opacity(0));
        // Removing the rule has ended its instance. Code that still holds it gets an exception
        // instead of a write without effect.
        Assert.Throws<ObjectDisposedException>(() => entered.Weight = 1);
    }

    [Fact]
    public void A_pointer_that_rests_is_over_what_comes_under_it()
    {
        var link = new InteractiveModifier();
        link.Rules.Add(Rule(0.5f));
        Show("<a>one</a> two", link);
        Hover(1);
        Assert.Equal(50, Opacity(1));
        var style = text.Styles[0];
        // Two ways to take the style away and bring it back: switching it off, and removing it
        // from the list. No input is sent in between, so the hover has to return by itself.
        foreach (var change in (Action<bool>[])[on => style.Enabled = on, on => text.Styles.ReplaceAll(on ? [style] : [])])
        {
            change(false);
            host.Step(2);
            change(true);
            host.Step(2);
            Assert.Equal(50, Opacity(1));
        }
        Hover(5);
        Assert.Equal(100, Opacity(1));
    }

    [Fact]
    public void A_spoiler_is_never_seen_before_its_click_and_stays_revealed_while_things_change()
    {
        var (spoiler, cover) = (new SpoilerModifier(), Rule(0));
        cover.Selector = new SpoilerConcealedRangeStateSelector();
        spoiler.Rules.Add(cover);
        Show("<a>one</a> <a>two</a>", spoiler);
        // Checked right after the single step in Show, so the cover has to be there from the first
        // mesh on.
        Assert.Equal((0, 0), (Opacity(0), Opacity(4)));

        Click(0);
        Assert.Equal((100, 0), (Opacity(0), Opacity(4)));
        // A changed rule and a changed text both make the text work out its ranges again, and
        // neither may close the spoiler that was opened.
        cover.Priority = 3;
        text.Text += " more";
        host.Step();
        Assert.Equal((100, 0), (Opacity(0), Opacity(4)));
        spoiler.ConcealAll();
        host.Step();
        Assert.Equal(0, Opacity(0));
        // Nothing steps between the two, so the text is off and on again within one frame. The
        // spoiler must not come back open.
        text.Enabled = false;
        text.Enabled = true;
        host.Step();
        Assert.Equal(0, Opacity(0));
    }

    [Fact]
    public void In_a_long_text_of_like_lines_only_the_spoiler_that_was_clicked_is_open()
    {
        var spoiler = new SpoilerModifier();
        // The lines are equal, so neither the words of a range nor those around it can tell one
        // spoiler from another.
        Show(string.Join('\n', Enumerable.Repeat("<a>one</a> and the same", 3000)), spoiler);
        text.DeclareVisibleWindow(text.Rect.Rect);
        text.ScrollToParagraph(500);
        host.Step(3);
        spoiler.SetRevealed(spoiler.InteractiveRanges[3], true);
        // Moves every later character by one, so the opened spoiler no longer stands at its old
        // position when the text scrolls on.
        text.Document!.Insert(0, "x");
        text.ScrollToParagraph(1500);
        host.Step(3);
        // These are the ranges around paragraph 1500 by now. None of them was opened, however much
        // it looks like the one that was.
        Assert.DoesNotContain(spoiler.InteractiveRanges.ToArray(), range => spoiler.IsRevealed(range));
    }

    [Fact]
    public void Focus_and_revealed_spoilers_stay_with_their_ranges_when_a_text_changes_on_both_sides()
    {
        var spoiler = new SpoilerModifier();
        Show("Round 1: <a>Anna leads</a>, 10 seconds left", spoiler);
        var range = spoiler.InteractiveRanges[0];
        spoiler.SetRevealed(range, true);
        Assert.True(Interactions.Focus(range.Identity));
        // The text changes before the range and after it, from 1 to 2 and from 10 to 9, while the
        // range and its place stay as they were.
        text.Text = "Round 2: <a>Anna leads</a>, 9 seconds left";
        host.Step(2);
        Assert.True(spoiler.IsRevealed(spoiler.InteractiveRanges[0]));
        Assert.Equal(range.Identity, Interactions.FocusedEntity);
    }

    [Fact]
    public void In_a_long_text_focus_and_revealed_spoilers_stay_with_their_ranges()
    {
        var (spoiler, lit) = (new SpoilerModifier(), Rule(0.5f));
        lit.Selector = new InteractionRangeStateSelector { Required = InteractionSignalMask.Focused };
        spoiler.Rules.Add(lit);
        // The lines are numbered, so a range can be found again by its text, whatever its index in
        // the list.
        Show(string.Join('\n', Enumerable.Range(0, 3000).Select(static i => $"<a>line {i}</a>")), spoiler);
        text.DeclareVisibleWindow(text.Rect.Rect);
        text.ScrollToParagraph(500);
        host.Step(3);
        var range = spoiler.InteractiveRanges.ToArray().Single(range => text.GetRangeText(new(range.Start, range.End - range.Start)) == "line 503");
        spoiler.SetRevealed(range, true);
        Assert.True(Interactions.Focus(range.Identity));
        // Drops what focusing has told, so that the check below sees an event raised by the
        // scrolling alone.
        told.Clear();
        for (var top = 490; top < 900; top += 5) Scroll(top);
        text.Document!.Insert(0, "<a>line abc</a>\n");
        Scroll(900);
        Scroll(501);

        // The empty log shows that the range was not blurred and focused again on its way out of
        // view and back.
        Assert.Equal((range.Identity, ""), (Interactions.FocusedEntity, string.Join(' ', told)));
        var again = spoiler.InteractiveRanges.ToArray().Single(range => text.GetRangeText(new(range.Start, range.End - range.Start)) == "line 503");
        Assert.True(again.Identity == range.Identity && spoiler.IsRevealed(again));
        Assert.Equal(range.Identity, GlyphoraRangeDebugSnapshot.Capture(text).Rules.Single(static rule => rule.SelectorMatched).Entity);
        Scroll(2000);
        // The focused range is out of sight, and its style goes. The focus kept for it has to end
        // too.
        text.Styles.Clear();
        host.Step(3);
        Assert.False(Interactions.FocusedEntity.IsValid);

        void Scroll(int top)
        {
            text.ScrollToParagraph(top);
            host.Step(2);
        }
    }

    [Fact]
    public void Ranges_are_described_in_the_order_of_the_text_and_can_be_activated_by_their_description()
    {
        var (plain, button) = (new SemanticModifier(), new SemanticModifier { Role = TextSemanticRole.Button, Actions = TextSemanticActions.Activate, Priority = 1 });
        // The semicolons part the values for the modifier, the alpha, plain and button, so
        // "Second" reaches the fourth as a label. The first range gives none and is described by
        // its own text.
        Show("<a=1>one</a> <a=2;;;Second>two</a>", new InteractiveModifier(), plain, button);
        var semantics = GlyphoraSemantics.For(text);
        var (changes, second) = (new List<string>(), semantics.Nodes[1]);
        semantics.Changed += change => changes.Add($"{change.Kind} {change.Node.Label}");
        // Both semantic modifiers cover both ranges; the button wins by its priority of 1.
        Assert.Equal([("one", TextSemanticRole.Button), ("Second", TextSemanticRole.Button)], semantics.Nodes.Select(node => (node.Label!, node.Role)));
        Assert.True(Interactions.TryGetBounds(second.Identity, out var bounds));
        Assert.Equal(bounds.Center, second.Bounds.Center);

        // Copy is not among the actions of the button, so it is declined and nothing is told.
        Assert.False(semantics.PerformAction(second.Identity, TextSemanticActions.Copy));
        Assert.True(semantics.PerformAction(second.Identity, TextSemanticActions.Activate));
        Assert.Equal(("Focused:2 Activated:2", TextSemanticStates.Focused), (Told(), second.States));
        text.Enabled = false;
        Assert.Equal(["Updated Second", "Updated Second", "Removed one", "Removed Second"], changes);

        changes.Clear();
        semantics.Changed += _ => text.Enabled = false;
        text.Enabled = true;
        host.Step();
        // The listener that records was added first, so it still notes the change on which the
        // other disables the text. The second range is not announced at all, and the first is
        // taken back.
        Assert.Equal(["Added one", "Updated one", "Removed one"], changes);
    }

    [Fact]
    public void A_scroll_view_shows_the_range_that_gets_the_focus()
    {
        Show($"<a=top>top</a>{new string('\n', 20)}<a=end>end</a>", new InteractiveModifier());
        var scroll = new ScrollRect { Content = text.Rect };
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 200)) { scroll, text.Node });
        text.Rect.SizeDelta = new(400, 1400);
        text.Node.Add(new ScrollRectRangeViewport { ScrollRect = scroll, Padding = new(10) });
        host.Step();
        // The last range comes first because the view starts at the top, where focusing the first
        // range would need no scrolling.
        foreach (var index in (int[])[1, 0])
        {
            Interactions.Focus(Interactions.GetEntity(index).Identity);
            host.Step();
            Interactions.TryGetBounds(Interactions.FocusedEntity, out var bounds);
            var seen = text.VisibleWindow!.Value;
            // Measured from the lower edge of the window. The end range stops at the padding of
            // 10. The top one has its lower edge at 144 of 200, which leaves 56 for its height and
            // the padding above.
            Assert.Equal(index == 1 ? 10 : 144, bounds.YMin - seen.YMin, 5f);
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_text_that_scrolls_shows_the_range_that_gets_the_focus(bool isDocument)
    {
        Show($"<a=top>top</a>{new string('\n', 20)}<a=end>end</a>", new InteractiveModifier());
        // No range viewport is added here, so either kind of view has to follow the focus by
        // itself.
        UiComponent scroll = isDocument ? new GlyphoraDocumentView { Text = text } : new ScrollRect { Content = text.Rect };
        var view = new Node("View", rect: UiRect.Box(400, 200)) { scroll, text.Node };
        host.Canvas.Add(view);
        if (!isDocument) text.Rect.SizeDelta = new(400, 1400);
        host.Step(2);
        foreach (var index in (int[])[1, 0])
        {
            Interactions.Focus(Interactions.GetEntity(index).Identity);
            host.Step();
            Interactions.TryGetBounds(Interactions.FocusedEntity, out var bounds);
            // The view's rect in the coordinates of the text, which are those of the bounds. A
            // slack of 1 allows for rounding.
            var seen = ImageBounds.Transform(view, view.Rect!.Rect, text.Node);
            Assert.True(seen.YMin <= bounds.YMin + 1 && bounds.YMax <= seen.YMax + 1, $"{index}: {bounds} in {seen}");
        }
    }

    [Theory]
    [InlineData(15, Key.Tab, "20", false), InlineData(15, Key.DownArrow, "", true), InlineData(18, Key.RightArrow, "20", true), InlineData(18, Key.UpArrow, "20", true)]
    [InlineData(35, Key.Tab, "", true), InlineData(0, Key.Tab, "10", false)]
    [InlineData(28, Key.Tab, "30", true, true), InlineData(28, Key.DownArrow, "30", true, true), InlineData(9, Key.Tab, "20", false, true)]
    public void Who_has_scrolled_on_goes_on_from_there_by_keys(int line, Key key, string expected, bool staysInPlace, bool hasFocus = false)
    {
        Show(string.Join('\n', Enumerable.Range(0, 50).Select(static i => i is 10 or 20 or 30 ? $"<a={i}>{i}</a>" : $"{i}")), new InteractiveModifier());
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 200)) { new GlyphoraDocumentView { Text = text }, text.Node });
        host.Step(2);
        if (hasFocus) Interactions.FocusFirst();
        else GlyphoraFocusable.SelectPressed(text.Node);
        text.ScrollToParagraph(line);
        host.Step(2);
        var top = text.DocumentTop;
        Press(key);
        host.Step();
        // Takes what follows the last colon, the value of the range told of last. An empty log
        // gives an empty string.
        Assert.Equal(expected, Told().Split(':')[^1]);
        Assert.Equal(staysInPlace, text.DocumentTop == top);
    }

    [Fact]
    public void A_text_is_seen_where_it_stands_in_a_list_also_when_the_others_change_places()
    {
        Show("text", new InteractiveModifier());
        var (above, content) = (new Node("Above", rect: UiRect.Box(400, 600, 0, 300)), new Node("Content", rect: UiRect.Box(400, 1200)) { text.Node });
        content.Add(above);
        var scroll = new ScrollRect { Content = content.Rect };
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 200)) { scroll, content });
        (text.Rect.SizeDelta, text.Rect.AnchoredPosition) = (new(400, 600), new(0, -300));
        text.Node.Add(new ScrollRectRangeViewport { ScrollRect = scroll });
        scroll.VerticalPosition = 1;
        host.Step(2);
        // The content is 1200 high around 0, and at the top the view shows 400 to 600 of it. The
        // centre of the text is at -300, so in its own coordinates the window begins at 700, above
        // its upper edge.
        Assert.Equal(700, text.VisibleWindow!.Value.YMin, 1f);
        (text.Rect.AnchoredPosition, above.Rect!.AnchoredPosition) = (above.Rect.AnchoredPosition, text.Rect.AnchoredPosition);
        host.Step();
        // After the swap the centre of the text is at 300, and the same window begins at 400 -
        // 300. The list has not scrolled, so the change of place alone has to be noticed.
        Assert.Equal(100, text.VisibleWindow!.Value.YMin, 1f);
    }

    [Fact]
    public void A_camera_moves_just_far_enough_to_show_the_range_that_gets_the_focus()
    {
        var (camera, sign) = (new Camera { OrthographicSize = 300 }, new GlyphoraWorld { Text = "<a>left</a> and a long way to the <a>right</a>" });
        (sign.Font, sign.FontSize, sign.WordWrap) = (TextHost.Regular, 40, false);
        sign.Styles.Add(Style.Tag(new InteractiveModifier(), "a"));
        host.Scene.Add(new Node("Camera") { camera, new WorldPointerRaycaster() });
        host.Scene.Add(new Node("Sign", rect: UiRect.Box(800, 60)) { sign });
        sign.Node.Position = new(0, 0, 600);
        host.Step();
        var (viewport, interactions) = (new CameraRangeViewport { TargetCamera = camera }, GlyphoraInteractions.For(sign));
        sign.Node.Add(viewport);
        // An orthographic size of 300 is half the height seen, so 600 units fill the camera's
        // pixel height, and the scale is pixels per unit.
        Assert.Equal(camera.PixelRect.Height / 600, sign.ProjectedScaleOverride, 0.001f);

        // The camera stops when the range is 16 pixels inside the edge: the left edge for the
        // first range, the right one for the last.
        Assert.Equal(16, OnScreen(Focus(0).XMin), 0.1f);
        Assert.Equal(camera.PixelRect.Width - 16, OnScreen(Focus(1).XMax), 0.1f);
        Assert.Equal(camera.Node.Position.X, sign.VisibleWindow!.Value.Center.X, 0.1f);
        viewport.Enabled = false;
        // Once disabled, the viewport gives back both values it had set. NaN stands for no
        // override, and the comparison works because Equals, unlike ==, takes NaN as equal to NaN.
        Assert.Equal((null, float.NaN), (sign.VisibleWindow, sign.ProjectedScaleOverride));

        Rect Focus(int index)
        {
            Assert.True(interactions.Focus(interactions.GetEntity(index).Identity));
            Assert.True(interactions.TryGetBounds(interactions.FocusedEntity, out var bounds));
            return bounds;
        }

        // Counted from the left edge of the camera's own picture, which need not begin at pixel 0.
        float OnScreen(float x) => camera.WorldToScreen(sign.Node.TransformPoint(new(x, 0, 0))).X - camera.PixelRect.X;
    }
}
