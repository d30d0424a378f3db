/*
 * Checks that missing fonts, throwing modifiers and observers, changes in the middle of a frame
 * and odd input neither stop the host nor disturb other texts. The usual path is to add texts,
 * bring about the trouble, step some frames, then look at host.Messages and at the vertices drawn.
 * Broken is the modifier that fails on demand, and VerticesOf measures what is visible. Stepping
 * several frames matters: it shows that a failure is not logged again in each of them and gives
 * postponed work time to finish.
 */
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Loop;

namespace Halvane.Tests.Components;

/// <summary>Whatever a text is given, the game goes on, and so do the other texts.</summary>
public sealed class TextFailureTests : IDisposable
{
    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Throws whenever it is applied, until Mend is called. The text then has to recover through
    /// the modifier's own notice, without a change to its content or styles.
    /// </summary>
    sealed class Broken : BaseModifier
    {
        bool isMended;

        public void Mend()
        {
            // Set before the mesh is marked dirty, so that applying it again finds it mended.
            isMended = true;
            MarkMeshDirty(default);
        }

        protected override void OnApply(in RangeApplyContext context)
        {
            if (!isMended) throw new InvalidOperationException("Broken.");
        }
    }

    /// <summary>
    /// Each visible letter takes four vertices, so "Hello" counts 20 and "Worlds" 24. Zero means
    /// that nothing is shown.
    /// </summary>
    static int VerticesOf(Glyphora text) => text.CanvasRenderers.Sum(renderer => renderer.Mesh.VertexCount);

    [Fact]
    public void Without_any_font_nothing_is_shown_and_the_log_says_so_at_most_once()
    {
        Glyphora[] texts = [host.Add("one"), host.Add("two")];
        foreach (var text in texts) text.Font = null;
        host.Step(3);
        texts[0].SetText("three");
        host.Step();
        // Another test may have been told already.
        Assert.InRange(host.Messages.Count, 0, 1);
        // Without a font the text does not even get a processor.
        Assert.All(texts, text => Assert.Equal((0, null), (VerticesOf(text), text.TextProcessor)));

        texts[0].Font = TextHost.Regular;
        host.Step();
        Assert.Equal(20, VerticesOf(texts[0]));
    }

    [Fact]
    public void A_text_that_fails_is_left_out_until_it_changes()
    {
        var (failing, other) = (host.Add("Hello"), host.Add("World"));
        host.Step();
        // The failure comes in the same frame as the other text's change, which must still go
        // through. Three frames but a single message show that the failed text is not tried again
        // until it changes.
        failing.Styles.Add(Style.WholeText(new Broken()));
        other.SetText("Worlds");
        host.Step(3);
        Assert.Contains("Broken.", Assert.Single(host.Messages).ToString());
        Assert.Equal((0, 24), (VerticesOf(failing), VerticesOf(other)));
        // Selecting in a failed text must be refused, not throw.
        Assert.False(failing.Node.AddComponent<GlyphoraSelectable>().SelectAll());

        failing.Styles.Clear();
        host.Step();
        Assert.Equal(20, VerticesOf(failing));
    }

    [Fact]
    public void A_text_that_fails_returns_when_its_modifier_is_mended()
    {
        // Four ways for a modifier to fail: on the text itself, as a graph without a preset,
        // inside a composite, and through a style preset. The last two share one graph preset
        // without a root, so a single assignment mends both.
        var (broken, unset, empty) = (new Broken(), new ModifierGraphModifier(), new ModifierGraphPreset());
        var (styles, composite) = (new StylePreset(), new CompositeModifier());
        styles.Styles.Add(Style.WholeText(new ModifierGraphModifier { Preset = empty }));
        composite.Modifiers.Add(new ModifierGraphModifier { Preset = empty });
        Glyphora[] texts = [host.Add("Hello"), host.Add("Hello"), host.Add("Hello"), host.Add("Hello")];
        texts[0].Styles.Add(Style.WholeText(broken));
        texts[1].Styles.Add(Style.WholeText(unset));
        texts[2].Styles.Add(Style.WholeText(composite));
        texts[3].StylePresets.Add(styles);
        host.Step(2);
        Assert.Equal(4, host.Messages.Count);
        Assert.All(texts, text => Assert.Equal(0, VerticesOf(text)));

        broken.Mend();
        unset.Preset = new() { Root = new BoldModifier() };
        empty.Root = new BoldModifier();
        host.Step();
        // No text is touched: the mended objects alone must bring all four back, without a further
        // message.
        Assert.Equal(4, host.Messages.Count);
        Assert.All(texts, text => Assert.Equal(20, VerticesOf(text)));
    }

    [Fact]
    public void A_text_that_changes_because_another_has_failed_waits_for_the_next_frame()
    {
        var (failing, other) = (host.Add("Hello"), host.Add("World"));
        host.Step();
        // Runs while the failure is being logged, so the other text changes while texts are being
        // processed.
        Action<LogEntry> mend = _ => other.SetText("Worlds");
        Log.Written += mend;
        failing.Styles.Add(Style.WholeText(new Broken()));
        host.Step(3);
        // Log.Written is static, so a handler left on it would go on running in later tests.
        Log.Written -= mend;
        Assert.Single(host.Messages);
        Assert.Equal(24, VerticesOf(other));
    }

    [Fact]
    public void A_text_that_goes_and_comes_back_in_the_middle_of_a_frame_is_shown()
    {
        var (emptied, disabled) = (host.Add("Hello"), host.Add("World"));
        var loop = GameHost.Current.Loop;
        loop.CanvasPreRendering.Add(Change);
        host.Step(2);
        Assert.Equal((24, 20), (VerticesOf(emptied), VerticesOf(disabled)));

        void Change()
        {
            // Removing itself first makes the change happen in one frame only; otherwise the texts
            // would be reset in each.
            loop.CanvasPreRendering.Remove(Change);
            // Emptying and refilling, like disabling and enabling, happens within one callback, so
            // the text must end up shown although it was gone for a moment. "Worlds" gives 24 and
            // "World" 20.
            emptied.SetText("");
            emptied.SetText("Worlds");
            disabled.Enabled = false;
            disabled.Enabled = true;
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_text_that_gets_another_font_in_the_middle_of_a_frame_is_shown(bool isSameAsset)
    {
        var text = host.Add("Hello");
        SystemFont.Disabled = false;
        var font = new GlyphoraSystemFont();
        font.Enable();
        if (isSameAsset) text.Font = font;
        var loop = GameHost.Current.Loop;
        loop.CanvasPreRendering.Add(Change);
        host.Step(2);
        Assert.Empty(host.Messages);
        Assert.Equal(20, VerticesOf(text));

        void Change()
        {
            loop.CanvasPreRendering.Remove(Change);
            // Either the font in use is invalidated and stays assigned, or another asset replaces
            // it. The new word has five letters too, so 20 is expected both ways.
            if (isSameAsset) font.Invalidate();
            else text.Font = TextHost.Bold;
            text.SetText("Party");
        }
    }

    [Theory]
    [InlineData(1, 0), InlineData(2, 0), InlineData(1, 3)]
    public void A_text_that_goes_may_take_another_along_in_the_middle_of_a_frame(int going, int other)
    {
        var texts = Enumerable.Range(0, 4).Select(i => host.Add("text")).ToArray();
        host.Step();
        // Taking away the font makes this text deinitialize, and its handler disables another one.
        // The cases place that other text before or after it in the order of creation.
        texts[going].Deinitializing += () => texts[other].Enabled = false;
        texts[going].Font = null;
        // All four texts have work when one leaves and takes another along. The two that remain
        // must show "texts", 20 vertices each.
        foreach (var text in texts) text.Text = "texts";
        host.Step(2);
        Assert.Equal(texts.Select((_, i) => i == going || i == other ? 0 : 20), texts.Select(VerticesOf));
        // The missing font may be logged here, or may have been logged by an earlier test.
        Assert.InRange(host.Messages.Count, 0, 1);
        texts[other].Enabled = true;
    }

    [Fact]
    public void Observers_that_fail_do_no_harm()
    {
        var (first, second) = (host.Add("one"), host.Add("two"));
        var committed = 0;
        first.CommitFinalizing += _ => throw new InvalidOperationException("First.");
        first.QueuePostCommit(() => throw new InvalidOperationException("Queued."));
        first.QueuePostCommit(Requeue);
        second.Committed += _ => committed++;
        host.Step(2);
        // The two messages are those of the throwing observer and the throwing queued action. The
        // second text commits once although the first one's observers failed.
        Assert.Equal((2, 1), (host.Messages.Count, committed));
        Assert.Equal((12, 12), (VerticesOf(first), VerticesOf(second)));

        // Puts itself back in the queue whenever it runs, so working through the queue until it is
        // empty would never end.
        void Requeue() => first.QueuePostCommit(() => Requeue());
    }

    /// <summary>
    /// The cases hold halves of surrogate pairs, control and direction marks, bare line breaks, and
    /// crossed or unfinished tags.
    /// </summary>
    [Theory]
    [InlineData("\uD83D lone \uDE00 halves\uD83D")]
    [InlineData("\0\u0001\u200D\uFEFF\uFFFF\u202E\u2066 controls \u2069\u202C")]
    [InlineData("\n\n\r\u2028\u2029\t \u00AD")]
    [InlineData("<b>open <i>crossed</b> closed</i></x> <b=\"</b> <<b>> </b")]
    public void Odd_characters_and_broken_markup_are_shown_as_well_as_can_be(string content)
    {
        var text = host.Add(content);
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        text.Styles.Add(Style.Tag(new ItalicModifier(), "i"));
        host.Step(2);
        // Doubling lets the end of the content run into its beginning, so that an unfinished "</b"
        // meets "<b>". Fitting the size then lays it out in another way.
        text.SetText(content + content);
        text.AutoSize = true;
        host.Step(2);
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void Of_a_very_long_text_the_beginning_is_shown_and_the_log_says_why()
    {
        var long_ = new StringBuilder();
        while (long_.Length < 300_000) long_.Append("A word after the other. ");
        var text = host.Add(long_.ToString());
        host.Step(4);
        Assert.Contains("Declare a viewport", Assert.Single(host.Messages).Message);
        // At four vertices a letter, the limit of 20,000 allows at most 5,000 letters out of some
        // 300,000 characters.
        Assert.InRange(VerticesOf(text), 1, 20_000);
    }

    [Fact]
    public void Characters_that_take_no_room_are_not_all_worked_on()
    {
        // U+202B only sets the writing direction and has no width. An end of line judged by width
        // alone would therefore not be reached.
        var row = host.Add("a" + new string('\u202B', 10_000) + "z");
        var endless = host.Add("a" + new string('\u202B', 1_000_000));
        host.Step(20);
        // The z after 10,000 marks must still appear, which gives 8 vertices with the a. The
        // limits below prove that most marks were dropped before shaping and that the million was
        // not taken in whole.
        Assert.Equal((8, 4), (VerticesOf(row), VerticesOf(endless)));
        Assert.InRange(row.Buffers!.shapedRuns.Span.ToArray().Sum(run => run.range.length), 2, 500);
        Assert.InRange(endless.Buffers!.codepoints.count, 1, 300_000);
    }

    [Fact]
    public void A_font_whose_outlines_are_all_broken_is_reported_once()
    {
        var text = host.Add("Hello world");
        text.Font = GlyphoraFont.CreateFontAsset(PaintedFont.WithRuinedOutlines(File.ReadAllBytes(TestFonts.Regular)));
        host.Step(5);
        // Ten letters fail over five frames, but the font is reported a single time.
        Assert.Contains("no readable outline", Assert.Single(host.Messages).Message);
    }

    [Theory]
    [InlineData(float.NaN), InlineData(float.PositiveInfinity), InlineData(float.NegativeInfinity), InlineData(1e30f)]
    public void No_number_is_too_odd(float number)
    {
        var text = host.Add("Hello world");
        (text.FontSize, text.MaxFontSize, text.Padding, text.Color) = (number, number, new(number, 0, 0, number), new Color(number, 0, 0));
        // The odd values are laid out at a fixed size first, then with fitting in a box of odd
        // size, and finally measured. What is drawn is left open; nothing may throw or be logged.
        host.Step();
        text.AutoSize = true;
        text.Rect.SizeDelta = new(number, number);
        host.Step();
        text.MeasureText(new() { maxWidth = number, maxHeight = number });
        Assert.Empty(host.Messages);
    }
}
