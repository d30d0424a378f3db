namespace Halvane;

/// <summary>
/// Moves one weight, usually between 0 and 1, by eased transitions, pulses and single frames. It lives in a field of its host, which ticks
/// it with the step of <see cref="Clock"/> for as long as <see cref="NeedsTick"/> holds.
/// </summary>
public struct Playback
{
    float transitionFrom;
    float transitionTo;
    float transitionDuration;
    float transitionElapsed;
    Ease transitionEasing;

    // Tells the host when the transition ends at 0.
    bool releaseOnComplete;

    // The transition is the rising half of a pulse.
    bool pulseEntering;
    float pulseExitDuration;

    // Drops to 0 at the next tick of the clock.
    bool releaseNextTick;

    /// <summary>As the host saw it last.</summary>
    public float Weight { get; private set; }
    public bool Transitioning { get; private set; }
    public PlaybackClock Clock { get; private set; }

    public readonly bool NeedsTick => releaseNextTick || Transitioning;
    public readonly bool UsesFrameClock => NeedsTick && Clock != PlaybackClock.Manual;
    public readonly bool UsesManualClock => NeedsTick && Clock == PlaybackClock.Manual;

    public void SetWeight<THost>(THost host, float value) where THost : IPlaybackHost
    {
        Weight = value;
        host.ApplyWeight(value);
    }

    /// <summary>Moves from the current weight to another one, at once without a duration.</summary>
    public void TransitionTo<THost>(THost host, float target, float duration, in Ease easing, PlaybackClock clock, bool release)
        where THost : IPlaybackHost
    {
        Begin(target, duration, easing, clock);
        releaseOnComplete = release;
        pulseEntering = false;
        Transitioning = transitionDuration > 0;
        if (!Transitioning) Arrive(host);
    }

    /// <summary>Rises to 1, falls back to 0 and releases. Without any duration it shows 1 until the next tick.</summary>
    public void TriggerPulse<THost>(THost host, float enterDuration, float exitDuration, in Ease easing, PlaybackClock clock)
        where THost : IPlaybackHost
    {
        if (enterDuration <= 0 && exitDuration <= 0)
        {
            Clock = clock;
            HoldOneFrame(host);
            return;
        }
        Begin(1, enterDuration, easing, clock);
        releaseOnComplete = false;
        pulseEntering = true;
        pulseExitDuration = Math.Max(exitDuration, 0);
        Transitioning = transitionDuration > 0;
        if (Transitioning) return;
        SetWeight(host, 1);
        StartPulseExit(host);
    }

    /// <summary>Shows 1 until the next tick of the clock.</summary>
    public void HoldOneFrame<THost>(THost host) where THost : IPlaybackHost
    {
        SetWeight(host, 1);
        releaseNextTick = true;
    }

    /// <summary>Ends a transition at once. A pulse still shows its full weight for one frame.</summary>
    public void CompleteForReducedMotion<THost>(THost host) where THost : IPlaybackHost
    {
        if (!Transitioning) return;
        Transitioning = false;
        if (!pulseEntering)
        {
            Arrive(host);
            return;
        }
        pulseEntering = false;
        Clock = PlaybackClock.Unscaled;
        HoldOneFrame(host);
    }

    /// <summary>Moves on by a step of one clock; steps of other clocks are ignored. Answers whether more ticks are needed.</summary>
    public bool Tick<THost>(THost host, float deltaTime, PlaybackClock clock) where THost : IPlaybackHost
    {
        if (releaseNextTick && clock == Clock)
        {
            releaseNextTick = false;
            SetWeight(host, 0);
            host.ReleaseOutputs();
        }
        if (Transitioning && clock == Clock) Advance(host, Math.Max(deltaTime, 0));
        return NeedsTick;
    }

    /// <summary>Back to 0 and idle, without telling the host.</summary>
    public void Reset()
    {
        Weight = 0;
        Transitioning = pulseEntering = releaseNextTick = false;
    }

    void Begin(float target, float duration, in Ease easing, PlaybackClock clock)
    {
        transitionElapsed = 0;
        transitionFrom = Weight;
        transitionTo = target;
        transitionDuration = Math.Max(duration, 0);
        transitionEasing = easing;
        Clock = clock;
    }

    void Advance<THost>(THost host, float step) where THost : IPlaybackHost
    {
        transitionElapsed += step;
        var progress = Math.Min(transitionElapsed / transitionDuration, 1);
        SetWeight(host, transitionFrom + (transitionTo - transitionFrom) * transitionEasing.Evaluate(progress));
        if (progress < 1) return;

        Transitioning = false;
        if (!pulseEntering)
        {
            Arrive(host);
            return;
        }
        SetWeight(host, transitionTo);
        pulseEntering = false;
        StartPulseExit(host);
    }

    void StartPulseExit<THost>(THost host) where THost : IPlaybackHost =>
        TransitionTo(host, 0, pulseExitDuration, transitionEasing, Clock, release: true);

    /// <summary>Sets the exact target: an easing need not end at 1.</summary>
    void Arrive<THost>(THost host) where THost : IPlaybackHost
    {
        SetWeight(host, transitionTo);
        if (releaseOnComplete && transitionTo <= 0) host.ReleaseOutputs();
    }
}
