/*
 * Runs real editors against ScriptedBackend in the part of a phone and checks both the editor's
 * text and the calls that the phone got. Reports go in through Reporter, and the calls come out
 * through Calls, which empties its list, so an assertion sees just what happened since the one
 * before. With IsSlow a test runs Quiesced itself and can look at what happens while a barrier is
 * pending. OpenField switches to fields of the platform, whose reports carry a running number and
 * the authority they are based on.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halvane.Tests.Editor;
using static Halvane.NativeFieldCompositionPhase;

namespace Halvane.Tests.Input;

/// <summary>Editors with a platform that takes its time, has a keyboard on the screen and fields of its own.</summary>
public sealed class NativeInputSessionTests : EditorFixture
{
    readonly ScriptedBackend phone;

    public NativeInputSessionTests() => phone = ScriptedBackend.Register();

    /// <summary>
    /// Read anew for each report, because opening gives the back end another reporter. One kept in
    /// a local would belong to an epoch that has ended.
    /// </summary>
    NativeInputReporter Reporter => phone.Reporter;

    /// <summary>
    /// The switch is set before the editor opens, as the kind of input is chosen then. The
    /// assertion also empties the list of calls, so a test starts with none noted.
    /// </summary>
    GlyphoraEditable OpenField(string text)
    {
        GlyphoraNativeInput.PresentsNativeFields = true;
        var editor = Open(text, new NativeFieldOverlayBehavior());
        Assert.StartsWith($"field {text}", phone.Calls());
        return editor;
    }

    [Fact]
    public void The_keyboard_goes_from_editor_to_editor_to_a_selection_and_is_closed_only_after_the_last()
    {
        phone.IsSlow = true;
        var (first, read) = (Open("one"), host.Add("three", y: 400));

        // The first editor's barrier is pending now, so " more" still belongs to it. Only after
        // the completion does the second get its epoch and the "!".
        var second = Open("two");
        Reporter.ReportTextInput(" more");
        phone.Quiesced!();
        Reporter.ReportTextInput("!");
        Assert.Equal(("one more", "two!"), (first.Text, second.Text));

        // A selection needs keys but no keyboard on the screen, hence the plain "open". When the
        // text is disabled nobody is left to inherit the epoch, and only then is there a close.
        read.GetComponent<GlyphoraFocusable>()!.Select();
        phone.Quiesced();
        read.Enabled = false;
        phone.Quiesced();
        Assert.Equal("open keyboard, quiesce Commit, open keyboard, quiesce Commit, open, quiesce Cancel, close", phone.Calls());
    }

    [Fact]
    public void What_is_typed_during_a_slow_paste_follows_it_but_places_from_before_it_are_dropped()
    {
        var clipboard = new SlowClipboard();
        GlyphoraClipboard.Provider = clipboard;
        var editor = Open("a");
        phone.IsSlow = true;

        // The paste puts up a barrier and waits for the clipboard. The replacement names offsets
        // in the text before the paste and is dropped, while the plain "c" is kept back.
        // Completing the barrier changes nothing yet. When "b" arrives it goes in first and "c"
        // follows, which makes "abc".
        Reporter.ReportEditorAction(NativeEditorAction.Paste);
        Reporter.ReportTextReplacement(0, 1, "stale");
        Reporter.ReportTextInput("c");
        phone.Quiesced!();
        Assert.Equal(("a", "open keyboard, quiesce Preserve"), (editor.Text, phone.Calls()));
        clipboard.Items.SetResult([new(ClipboardFormat.PlainText, "b")]);
        Step(2);

        Assert.Equal(("abc", "open keyboard"), (editor.Text, phone.Calls()));
    }

    [Fact]
    public void Only_a_change_that_the_platform_didnt_make_outdates_what_it_knows()
    {
        // The wave takes two UTF-16 units, so a replacement of one unit would split it and is
        // refused.
        var editor = Open("🌊");
        var version = Reporter.TextContextVersion;
        Assert.Equal("charLength", Assert.Throws<ArgumentException>(() => Reporter.ReportTextReplacement(0, 1, "")).ParamName);

        Reporter.ReportTextInput("a");
        // Backwards from 2 to 0, this selects the wave, and the context reports its start as 0.
        // The phone made both changes itself, so its version stays good and no restart is asked
        // for.
        Reporter.ReportSelectionChanged(2, 0);
        Step();
        Assert.Equal((true, ("🌊a", 0, 0, false)), (Reporter.AcceptsTextContextVersion(version), phone.Context));

        // The insertion replaces the selected wave and leaves "ba". As the phone knows nothing of
        // it, the old version is refused and the new context forces a restart.
        editor.InsertText("b");
        Step();
        Assert.Equal((false, ("ba", 0, 1, true)), (Reporter.AcceptsTextContextVersion(version), phone.Context));
    }

    [Fact]
    public void Of_a_long_text_the_platform_gets_a_window_that_splits_no_character_and_stays_while_it_has_room()
    {
        var editor = Open(string.Concat(Enumerable.Repeat("𝑥 ", 600)));

        // The editor counts code points and the window UTF-16 units, 3 for each "𝑥 ". Caret 601 is
        // unit 902; 256 units before it is 646, inside a 𝑥, so the window starts at 645 and ends
        // at 1158. Caret 650 is unit 975, well inside, and the window stays. Caret 760 is unit
        // 1140, just 18 from the end, so it moves to 884, and its end goes from 1396 to 1397 to
        // keep a 𝑥 whole.
        var windows = new[] { 601, 650, 760 }.Select(caret =>
        {
            editor.Select(caret, caret);
            Step();
            return (phone.Context.Start, phone.Context.Text.Length);
        });

        Assert.Equal([(645, 513), (645, 513), (884, 513)], windows.ToArray());
    }

    [Fact]
    public void The_producer_is_opened_again_only_for_a_real_change_and_told_where_the_field_is()
    {
        var editor = Open("one");
        Step();
        var (field, caret) = (phone.Field, phone.Caret);
        // Set and taken back within one frame, this leaves nothing to open again for. The move
        // still has to be told: 100 units of the canvas are 50 on the screen here.
        editor.ReadOnly = true;
        editor.ReadOnly = false;
        editor.Node.Rect!.AnchoredPosition += new Vector2(100, 0);
        Step();
        Assert.Equal(("open keyboard", field.X + 50, caret.X + 50), (phone.Calls(), phone.Field.X, phone.Caret.X));

        editor.ReadOnly = true;
        Step();
        Assert.Equal("quiesce Preserve, open keyboard", phone.Calls());
    }

    [Fact]
    public void A_composition_that_the_editor_ends_is_taken_from_the_platform_whose_reports_mean_nothing_until_then()
    {
        var editor = Open();
        Reporter.ReportCompositionChanged(new("ka", [], 2));
        phone.IsSlow = true;

        // Setting the text ends the composition, and the phone is told to cancel it. Until it
        // confirms, its "ka" refers to a composition that is gone; taken as typing, it would be
        // added to "new".
        editor.Text = "new";
        Reporter.ReportTextInput("ka");
        phone.Quiesced!();

        Assert.Equal(("new", "open keyboard, quiesce Cancel, open keyboard"), (editor.Text, phone.Calls()));
    }

    [Theory]
    [InlineData("open")]
    [InlineData("quiesce")]
    public void A_back_end_that_fails_ends_the_editing_and_the_next_one_begins_afresh(string call)
    {
        var editor = Open("one");
        phone.FailsAt = call;

        // The change makes the session quiesce and then open again, so either call can be the one
        // that fails. The name of the call is also the exception's message, which is what is
        // looked for in the log.
        editor.ReadOnly = true;
        Step();
        AssertLogged(call);
        Assert.False(editor.IsActive);

        phone.FailsAt = null;
        editor.ReadOnly = false;
        editor.Activate();
        Reporter.ReportTextInput("!");
        Assert.Equal("one!", editor.Text);
    }

    [Fact]
    public void A_native_field_that_leaves_as_soon_as_it_came_is_called_back_once_and_then_editing_ends()
    {
        var editor = OpenField("one");

        // The first time the keyboard leaves, the field is called back; the second time, editing
        // ends with a commit. While the keyboard is up, the field sits on its top edge at 300 and
        // spans its width of 540.
        foreach (var expected in (string[])["quiesce Preserve, update, focus", "quiesce Commit, close"])
        {
            Reporter.ReportKeyboardAreaChanged(true, new(0, 0, 540, 300));
            Step();
            Assert.Equal((0, 300, 540), (phone.Field.X, phone.Field.Y, phone.Field.Width));
            Reporter.ReportKeyboardAreaChanged(false, default);
            // Nothing may happen within 0.9 seconds, and the answer must have come after 1.1.
            host.Wait(0.9f);
            Assert.Equal("", phone.Calls());
            host.Wait(0.2f);
            Assert.Equal(expected, phone.Calls());
        }
        Assert.False(editor.IsActive);
    }

    [Fact]
    public void A_native_field_is_answered_with_the_text_only_when_it_hasnt_got_it()
    {
        var editor = OpenField("ab");

        // An answer is noted as number, text and caret, with a dash when the field already has the
        // text. Edit 1 turns "ab" into "axyz". The next report repeats the number 1 and is dropped
        // without an answer, and so is the text input, which doesn't come from the field.
        Reporter.ReportFieldEdit(1, phone.Authority, 1, 1, "xyz", 4, 4);
        Reporter.ReportFieldEdit(1, phone.Authority, 1, 1, "again", 6, 6);
        Reporter.ReportFieldSelection(2, phone.Authority, 1, 1);
        Reporter.ReportTextInput("not from the field");
        Assert.Equal("answer 1 - 4, answer 2 - 1", phone.Calls());

        // An old state, a gap in the count, and a caret inside a character.
        Reporter.ReportFieldEdit(3, phone.Authority - 1, 0, 0, "!", 1, 1);
        Reporter.ReportFieldEdit(5, phone.Authority, 0, 0, "!", 1, 1);
        Reporter.ReportFieldEdit(6, phone.Authority, 0, 0, "🌊", 1, 1);
        Assert.Equal("answer 3 axyz 1, answer 5 axyz 1, answer 6 axyz 1", phone.Calls());

        // Undo changes the text without the field knowing the result, so "ab" is sent in full. The
        // selection made by the editor answers no report and carries -1 for its number.
        Reporter.ReportFieldAction(7, phone.Authority, NativeEditorAction.Undo, default);
        editor.Select(0, 0);
        Step();
        Assert.Equal("answer 7 ab 1, answer -1 - 0", phone.Calls());
    }

    [Fact]
    public void A_native_field_composes_over_a_range_and_commits_by_an_edit_of_it()
    {
        var editor = OpenField("a cat!");
        var authority = phone.Authority;

        // Both updates quote the range of "cat", although only "do" stands there after the first.
        // The range means the text before the composition, or the second would swallow the "!".
        // The authority read at the start serves for all three, since the field's own changes
        // don't outdate it.
        Reporter.ReportFieldComposition(1, authority, Update, 2, 3, "do", 2);
        Reporter.ReportFieldComposition(2, authority, Update, 2, 3, "dog", 3);
        Reporter.ReportFieldEdit(3, authority, 2, 3, "dogs", 7, 7);

        Assert.Equal(("a dogs!|", "answer 1 - 4, answer 2 - 5, answer 3 - 7"), (Marked(editor), phone.Calls()));
    }

    [Fact]
    public void A_native_field_whose_composition_the_editor_ends_can_quote_that_at_its_barrier_and_gets_the_new_text_after_it()
    {
        var editor = OpenField("a");
        Reporter.ReportFieldComposition(1, phone.Authority, Update, 1, 0, "k", 1);
        phone.IsSlow = true;

        // The field is first set back to "a" without the composed "k", under a new authority, and
        // then quiesced. Its last report may quote that authority. The text "new" is sent only
        // after the barrier, and the field is focused again, so editing goes on.
        editor.Text = "new";
        Reporter.ReportFieldQuiesced(2, phone.Authority);
        phone.Quiesced!();

        Assert.Equal((true, "answer 1 - 2, answer -1 a 1, quiesce Cancel, answer -1 new 3, update, focus"), (editor.IsActive, phone.Calls()));
    }

    /// <summary>
    /// Holds a paste open until the test sets Items. The synchronous getters have nothing to give
    /// and the other asynchronous ones throw, so the text can arrive only through GetItemsAsync.
    /// </summary>
    sealed class SlowClipboard : IAsyncClipboardProvider
    {
        public TaskCompletionSource<IReadOnlyList<ClipboardItem>> Items { get; } = new();

        public Task<IReadOnlyList<ClipboardItem>> GetItemsAsync(IReadOnlyList<ClipboardFormat> formats) => Items.Task;
        public Task<string?> GetTextAsync(ClipboardFormat format) => throw new NotSupportedException();
        public Task<bool> HasFormatAsync(ClipboardFormat format) => throw new NotSupportedException();
        public bool HasContent() => true;
        public bool HasFormat(ClipboardFormat format) => false;
        public string? GetText(ClipboardFormat format) => null;
        /// <summary>
        /// Assigns null to the out parameter and returns false in one expression.
        /// </summary>
        public bool TryGetText(ClipboardFormat format, [NotNullWhen(true)] out string? text) => (text = null) is not null;
        public byte[]? GetData(ClipboardFormat format) => null;
        public void SetItems(IReadOnlyList<ClipboardItem> items) { }
    }
}
