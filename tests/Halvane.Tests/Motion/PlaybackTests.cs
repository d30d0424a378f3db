/*
 * Checks how a playback weight moves through transitions and pulses, with the test class as the
 * host that receives it. Weights and releases are noted in m_seen, and Seen() returns and clears
 * them, so an assertion covers what happened since the previous one. Tick returns whether more
 * ticks are needed.
 */
namespace Halvane.Tests.Motion;

public sealed class PlaybackTests : IPlaybackHost
{
    static readonly Ease s_linear = Ease.Of(EasingType.Linear);
    readonly List<string> m_seen = [];
    /// <summary>
    /// Used without being assigned, so it is a struct. It must not become readonly, or calls would
    /// change a copy and lose their progress.
    /// </summary>
    Playback m_playback;

    void IPlaybackHost.ApplyWeight(float weight) => m_seen.Add(weight.ToString());
    void IPlaybackHost.ReleaseOutputs() => m_seen.Add("released");

    string Seen()
    {
        var seen = string.Join(" ", m_seen);
        m_seen.Clear();
        return seen;
    }

    bool Tick(float step, PlaybackClock clock = PlaybackClock.Scaled) => m_playback.Tick(this, step, clock);

    [Fact]
    public void A_transition_moves_on_its_own_clock_and_lands_exactly()
    {
        m_playback.TransitionTo(this, 1, 0.5f, s_linear, PlaybackClock.Scaled, release: false);
        Assert.True(Tick(-1));
        // A tick from another clock is ignored and writes nothing. The negative step before it
        // wrote 0 without moving back, and the last tick writes the curve's value and then the
        // exact target, hence 1 twice.
        Assert.True(Tick(9, PlaybackClock.Unscaled));
        Assert.True(Tick(0.25f));
        Assert.False(Tick(0.25f));
        Assert.Equal("0 0.5 1 1", Seen());

        m_playback.TransitionTo(this, 0, 0, s_linear, PlaybackClock.Scaled, release: true);
        Assert.Equal(("0 released", false), (Seen(), m_playback.NeedsTick));
    }

    [Fact]
    public void A_pulse_rises_and_falls()
    {
        // The weight is 1 at once, holds for 0.5, then falls over 1: the ticks give 1, 0.5 and 0,
        // followed by the final 0 and the release.
        m_playback.TriggerPulse(this, 0.5f, 1, s_linear, PlaybackClock.Manual);
        Assert.True(m_playback.UsesManualClock);
        Assert.True(Tick(0.5f, PlaybackClock.Manual));
        Assert.True(Tick(0.5f, PlaybackClock.Manual));
        Assert.False(Tick(0.5f, PlaybackClock.Manual));
        Assert.Equal("1 1 0.5 0 0 released", Seen());

        m_playback.TriggerPulse(this, 0, 0.5f, s_linear, PlaybackClock.Scaled);
        Tick(0.5f);
        Assert.Equal("1 0 0 released", Seen());

        m_playback.TriggerPulse(this, 0, 0, s_linear, PlaybackClock.Unscaled);
        // Even a pulse of no length stays at 1 until a tick of its own clock arrives.
        Assert.True(Tick(1));
        Assert.False(Tick(1, PlaybackClock.Unscaled));
        Assert.Equal("1 0 released", Seen());
    }

    [Fact]
    public void Reduced_motion_skips_to_the_end()
    {
        m_playback.CompleteForReducedMotion(this);
        m_playback.TriggerPulse(this, 1, 1, s_linear, PlaybackClock.Scaled);
        // Reduced motion keeps the pulse at 1 but moves it to the unscaled clock, where the next
        // tick ends it even with a step of 0. The call on an idle playback above wrote nothing.
        m_playback.CompleteForReducedMotion(this);
        Assert.Equal(("1", PlaybackClock.Unscaled), (Seen(), m_playback.Clock));
        Assert.False(Tick(0, PlaybackClock.Unscaled));
        Assert.Equal("0 released", Seen());

        m_playback.TransitionTo(this, 0.7f, 1, s_linear, PlaybackClock.Scaled, release: true);
        m_playback.CompleteForReducedMotion(this);
        m_playback.TransitionTo(this, 0, 1, s_linear, PlaybackClock.Scaled, release: true);
        // Reset drops the pending transition without telling the host, so 0.7 is the last weight
        // it saw. Landing there brought no release although one was requested.
        m_playback.Reset();
        Assert.Equal(("0.7", false, 0f), (Seen(), m_playback.NeedsTick, m_playback.Weight));
    }

    /// <summary>
    /// Zero counts as one cycle, positive counts stay, and a negative one such as -7 becomes -1.
    /// </summary>
    [Fact]
    public void Counts_cycles() => Assert.Equal([1, 3, -1], [MotionCycles.Normalize(0), MotionCycles.Normalize(3), MotionCycles.Normalize(-7)]);
}
