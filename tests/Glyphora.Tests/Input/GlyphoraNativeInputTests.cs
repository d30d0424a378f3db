/*
 * Checks the life of an input epoch: a reporter is created and opened, takes reports, is quiesced
 * or aborted, and may be inherited by the next. Every test has its own game host and a
 * ScriptedBackend of priority 0, which notes the calls that reach it. Reported keys pass through
 * the key context into the keys list. Steps out of order are expected to be refused with an
 * InvalidOperationException, while FailsAt makes the back end itself fail. The back end's Reporter
 * and Quiesced are null until an epoch has been opened or quiesced.
 */
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.Input;

public sealed class GlyphoraNativeInputTests : IDisposable
{
    readonly GameHost host = new();
    readonly List<NativeKeyCode> keys = [];
    readonly KeyInputContext context;
    readonly ScriptedBackend backend;

    public GlyphoraNativeInputTests()
    {
        host.Start(HalvaneStart.Hooks);
        NativeInputStart.Run();
        (context, backend) = (new(Note, _ => { }), ScriptedBackend.Register());
    }

    public void Dispose() => host.Dispose();

    void Note(NativeKeyCode key, NativeModifiers modifiers) => keys.Add(key);

    /// <summary>
    /// Without an inherited reporter the epoch begins afresh, which is refused while another is
    /// current. With one, the new epoch takes over from it, and the back end gets no close in
    /// between.
    /// </summary>
    NativeInputReporter Open(NativeInputReporter? inherited = null)
    {
        var reporter = GlyphoraNativeInput.CreateReporter(1, context, context, inherited);
        GlyphoraNativeInput.OpenInput(reporter, default);
        return reporter;
    }

    /// <summary>
    /// The back end runs the completion before this returns, unless IsSlow leaves it to the test.
    /// </summary>
    static void Quiesce(NativeInputReporter reporter) => GlyphoraNativeInput.QuiesceInput(reporter, NativeCompositionDisposition.Preserve, () => { });

    static string Refusal(Action call) => Assert.Throws<InvalidOperationException>(call).Message;

    [Fact]
    public void An_epoch_takes_reports_until_its_barrier_is_complete_and_is_then_inherited_without_closing_the_back_end()
    {
        var first = Open();
        Assert.Equal("The current input epoch must be closed or inherited.", Refusal(() => Open()));
        backend.IsSlow = true;

        // Until the barrier is complete the old epoch still takes keys, so A arrives, but it can't
        // be inherited yet. Completion turns both round: B is refused and the next epoch may open,
        // through which C arrives. The old one then counts as closed though no close was called.
        Quiesce(first);
        first.ReportKeyDown(NativeKeyCode.A, default);
        Assert.Equal("Only a quiesced input epoch can be inherited.", Refusal(() => Open(first)));
        backend.Quiesced!();
        Assert.Equal("The input epoch no longer accepts editing reports.", Refusal(() => first.ReportKeyDown(NativeKeyCode.B, default)));
        // This runs the same completion a second time, when no barrier is waiting for it.
        Assert.Equal("The quiescence completion does not belong to the pending barrier.", Refusal(backend.Quiesced));
        Open(first).ReportKeyDown(NativeKeyCode.C, default);

        Assert.Equal([NativeKeyCode.A, NativeKeyCode.C], keys);
        Assert.Equal(("open, quiesce Preserve, open", true), (backend.Calls(), first.IsClosed));
    }

    [Fact]
    public void A_back_end_serves_on_until_a_better_one_has_opened()
    {
        GlyphoraNativeInput.AbortInput(Open());
        var (worse, better) = (ScriptedBackend.Register(-1), ScriptedBackend.Register(1));
        better.FailsAt = "open";

        // The better back end is tried first, and its failure reaches the caller and disposes it.
        // The next attempt returns to the back end that served before, which had not been disposed
        // in the meantime.
        Assert.Throws<IOException>(() => Open());
        GlyphoraNativeInput.AbortInput(Open());
        Assert.Equal(("open, dispose", "open, abort, open, abort"), (better.Calls(), backend.Calls()));

        // Of two with equal priority the later one wins. The earlier is disposed only now that its
        // successor has opened, and the one with priority -1 is never asked for anything.
        var later = ScriptedBackend.Register();
        Open();
        Assert.Equal(("open", "dispose", ""), (later.Calls(), backend.Calls(), worse.Calls()));
    }

    [Fact]
    public void A_back_end_that_cant_even_abort_is_given_up_for_the_next_best()
    {
        var reporter = Open();
        // Both names stand in one string because FailsAt is searched for the name of the call. The
        // caller gets the first failure, that of quiesce. The failed abort after it leads to
        // disposal, so the next epoch falls to the managed back end.
        backend.FailsAt = "quiesce abort";

        Assert.Equal("quiesce", Assert.Throws<IOException>(() => Quiesce(reporter)).Message);

        Assert.Equal("open, quiesce Preserve, abort, dispose", backend.Calls());
        Assert.Equal("The owning backend generation has been disposed.", Refusal(() => reporter.ReportKeyboardAreaChanged(false, default)));
        Assert.IsType<ManagedInputBackend>(Open().Generation.Backend);
    }

    [Fact]
    public void Malformed_reports_and_those_of_other_threads_go_no_further()
    {
        var reporter = Open();
        Exception? fromOtherThread = null;
        // The exception is caught on the thread that raises it, as an unhandled one would end the
        // process. Join makes sure that it has been stored before it is checked.
        var thread = new Thread(() => fromOtherThread = Record.Exception(() => reporter.ReportKeyDown(NativeKeyCode.A, default)));
        thread.Start();
        thread.Join();
        (string Parameter, Action Report)[] cases =
        [
            ("key", () => reporter.ReportKeyDown(NativeKeyCode.None, default)),
            ("modifiers", () => reporter.ReportKeyDown(NativeKeyCode.A, (NativeModifiers)16)),
            ("action", () => reporter.ReportEditorAction("Submit")),
            ("charLength", () => reporter.ReportTextReplacement(0, 1, "")),
            ("data", () => reporter.ReportCompositionChanged(new("ab", [], 3))),
            ("data", () => reporter.ReportCompositionChanged(new("abcde", [new(0, 3, default), new(2, 5, default)], -1))),
            ("authorityRevision", () => reporter.ReportFieldQuiesced(1, 0)),
            ("value", () => reporter.ReportKeyboardEvent(new() { animationFraction = float.NaN })),
            ("area", () => reporter.ReportKeyboardAreaChanged(false, new(0, 0, -1, 0))),
        ];

        // Each report must name the parameter at fault, such as a caret at 3 in the two letters of
        // "ab", a fraction that is no number or a width of -1. The empty key list shows that a bad
        // report is stopped before it reaches the context.
        Assert.All(cases, each => Assert.Equal(each.Parameter, Assert.ThrowsAny<ArgumentException>(each.Report).ParamName));
        Assert.IsType<InvalidOperationException>(fromOtherThread);
        Assert.Empty(keys);
    }

    [Fact]
    public void A_keyboard_has_its_area_before_it_is_visible_and_is_still_reported_after_the_epoch()
    {
        var reporter = Open();
        GlyphoraNativeInput.AbortInput(reporter);

        // Select is lazy, so the phases are reported one by one when ToArray runs in the
        // assertion. The area is taken at WillShow, is kept at 50 during the animation though 51
        // is reported, and becomes 52 at DidShow. It is 0 from WillHide on, while the keyboard
        // counts as visible until DidHide.
        var states = new[]
        {
            KeyboardEventPhase.WillShow, KeyboardEventPhase.AnimationProgress, KeyboardEventPhase.DidShow, KeyboardEventPhase.WillHide, KeyboardEventPhase.DidHide,
        }
            .Select((phase, step) =>
            {
                reporter.ReportKeyboardEvent(new() { phase = phase, area = new Rect(0, 0, 100, 50 + step) });
                return (GlyphoraNativeInput.KeyboardArea.Height, GlyphoraNativeInput.IsKeyboardVisible);
            });

        Assert.Equal([(50, false), (50, false), (52, true), (0, true), (0, false)], states.ToArray());
    }

    [Fact]
    public void The_keys_have_one_owner_and_the_next_inherits_a_producer_that_is_still_stopping()
    {
        Node first = new(), second = new();
        NativeKeyInputSession.Subscribe(first, Note);
        Assert.Throws<InvalidOperationException>(() => NativeKeyInputSession.Subscribe(second, Note));
        backend.IsSlow = true;

        // The first owner's barrier is still pending when the second subscribes, so the second has
        // to wait for it. Completion then opens the next epoch with no close between. Subscribing
        // twice with the same node and handler still delivers a key once.
        NativeKeyInputSession.Unsubscribe(first, Note);
        NativeKeyInputSession.Subscribe(second, Note);
        NativeKeyInputSession.Subscribe(second, Note);
        backend.Quiesced!();
        backend.Reporter.ReportKeyDown(NativeKeyCode.End, default);
        Assert.Equal(("open, quiesce Cancel, open", NativeKeyCode.End), (backend.Calls(), Assert.Single(keys)));

        // A fault ends the epoch but not the subscription, so Ensure aborts what is left and opens
        // again for the same owner.
        backend.Reporter.ReportFault(new IOException("The keyboard is gone."));
        NativeKeyInputSession.Ensure(second);
        Assert.Equal("abort, open", backend.Calls());
    }
}
