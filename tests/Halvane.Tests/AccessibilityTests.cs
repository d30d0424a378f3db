/*
 * Checks the order in which a change of Accessibility.PrefersReducedMotion is offered, applied and
 * announced. The setting and its events are static, so the constructor subscribes three handlers
 * and Dispose takes them off again. Each handler writes to m_log and then calls a hook that the
 * test may set, to throw, to defer the announcement or to change the setting once more. The tests
 * read the sequence of events from the log.
 */
namespace Halvane.Tests;

public sealed class AccessibilityTests : IDisposable
{
    readonly List<string> m_log = [];
    /// <summary>
    /// Looked up at each event, so a test, or a hook itself, can exchange them between two events.
    /// Null does nothing.
    /// </summary>
    Action? m_before, m_after;
    Action<ulong>? m_apply;

    public AccessibilityTests()
    {
        Accessibility.PrefersReducedMotionChanging += Before;
        Accessibility.PrefersReducedMotionApplying += Apply;
        Accessibility.PrefersReducedMotionChanged += After;
    }

    /// <summary>
    /// The handlers go first, so that setting the value back neither writes to the log nor runs a
    /// hook that throws.
    /// </summary>
    public void Dispose()
    {
        Accessibility.PrefersReducedMotionChanging -= Before;
        Accessibility.PrefersReducedMotionApplying -= Apply;
        Accessibility.PrefersReducedMotionChanged -= After;
        Accessibility.PrefersReducedMotion = false;
    }

    void Before()
    {
        // Logged before the hook runs, so that a refused change leaves its entry too. The setting
        // still has its old value here.
        m_log.Add($"before {Accessibility.PrefersReducedMotion}");
        m_before?.Invoke();
    }

    void Apply(ulong revision)
    {
        m_log.Add($"apply {Accessibility.PrefersReducedMotion}");
        m_apply?.Invoke(revision);
    }

    void After()
    {
        m_log.Add("after");
        m_after?.Invoke();
    }

    [Fact]
    public void A_change_can_be_refused_is_applied_and_then_announced()
    {
        m_before = () => throw new FormatException();
        Assert.Throws<FormatException>(() => Accessibility.PrefersReducedMotion = true);
        Assert.False(Accessibility.PrefersReducedMotion);
        m_before = null;
        Accessibility.PrefersReducedMotion = true;
        Accessibility.PrefersReducedMotion = true;
        // The first "before" is the refused change and the second the accepted one. The third
        // assignment brings no new value and raises nothing.
        Assert.Equal(["before False", "before False", "apply True", "after"], m_log);
    }

    [Fact]
    public void An_announcement_waits_for_who_needs_longer_unless_it_is_outdated()
    {
        ulong revision = 0;
        // Keeps the revision while passing it on, since the announcement is later completed with
        // it.
        m_apply = current => Accessibility.DeferReducedMotionChanged(revision = current);
        Accessibility.PrefersReducedMotion = true;
        Assert.DoesNotContain("after", m_log);
        Accessibility.CompleteReducedMotionChange(revision);
        Assert.Equal("after", m_log[^1]);

        m_log.Clear();
        Accessibility.PrefersReducedMotion = false;
        // This change is still waiting when the next one replaces it. Completing it then adds no
        // "after" to the one of the newer change, and deferring it again throws.
        var outdated = revision;
        m_apply = null;
        Accessibility.PrefersReducedMotion = true;
        Accessibility.CompleteReducedMotionChange(outdated);
        Assert.Single(m_log, "after");
        Assert.Throws<InvalidOperationException>(() => Accessibility.DeferReducedMotionChanged(outdated));
    }

    [Fact]
    public void Of_changes_inside_each_other_the_last_is_announced()
    {
        // The first "after" belongs to the outer change to true. It starts a change to false, and
        // while that is applied the value goes back to true. The change to false is thereby
        // outdated and stays unannounced, so the second "after" is that of the innermost change.
        // The hooks clear themselves first, or they would run again.
        m_after = () =>
        {
            m_after = null;
            m_apply = _ =>
            {
                m_apply = null;
                Accessibility.PrefersReducedMotion = true;
            };
            Accessibility.PrefersReducedMotion = false;
        };
        Accessibility.PrefersReducedMotion = true;
        Assert.Equal(2, m_log.Count(entry => entry == "after"));
    }

    [Fact]
    public void Failing_listeners_stop_nobody_and_endless_changes_end()
    {
        using var log = new LogCatcher();
        m_apply = _ => throw new FormatException("first");
        m_after = () => throw new FormatException("second");
        // The caller gets the first exception and the log gets the second, which also shows that
        // After ran although Apply had failed.
        Assert.Equal("first", Assert.Throws<FormatException>(() => Accessibility.PrefersReducedMotion = true).Message);
        Assert.Equal("second", Assert.Single(log.Entries).Exception!.Message);

        m_apply = null;
        // Each announcement flips the value and so causes the next one. After 32 of them the
        // setter throws.
        m_after = () => Accessibility.PrefersReducedMotion = !Accessibility.PrefersReducedMotion;
        m_log.Clear();
        Assert.Throws<InvalidOperationException>(() => Accessibility.PrefersReducedMotion = false);
        Assert.Equal(32, m_log.Count(entry => entry == "after"));
    }
}
