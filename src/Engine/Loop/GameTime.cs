namespace Zarnock.Engine.Loop;

/// <summary>
/// The game's clocks: scaled game time, unscaled time, both standing still within a frame, and the real time and wall clock of
/// <see cref="Clock"/>.
/// </summary>
public sealed class GameTime(TimeProvider clock)
{
    readonly long m_start = clock.GetTimestamp();
    // Counted in whole ticks: sums of fractions would drift, and a wait could end a frame late.
    long m_frameStart;
    long m_fixedNow;

    /// <summary>Where real time and dates come from. Tests set it by hand.</summary>
    public TimeProvider Clock { get; } = clock;

    /// <summary>Scaled time for library calls that take a clock: time-outs, timers, reactive delays.</summary>
    public FrameClock GameClock { get; } = new(clock);
    public FrameClock UnscaledClock { get; } = new(clock);

    /// <summary>1 in the first frame.</summary>
    public int Frame { get; private set; }

    /// <summary>The speed of game time: 0 stops it.</summary>
    public float Scale { get; set => field = float.IsFinite(value) ? Math.Max(value, 0) : throw new ArgumentOutOfRangeException(nameof(value)); } = 1;

    /// <summary>Scaled seconds since the last frame.</summary>
    public float Delta { get; private set; }
    public float UnscaledDelta { get; private set; }

    /// <summary>Scaled seconds since the start, at the start of this frame.</summary>
    public double Now => GameClock.Now;
    public double UnscaledNow => UnscaledClock.Now;

    /// <summary>Seconds since the start, right now.</summary>
    public double RealNow => Clock.GetElapsedTime(m_start).TotalSeconds;

    public DateTime UtcNow => Clock.GetUtcNow().UtcDateTime;
    public DateTime LocalNow => DateTime.SpecifyKind(Clock.GetLocalNow().DateTime, DateTimeKind.Local);

    /// <summary>How long it is until a date of the local clock, which may be put forward or back before then.</summary>
    public TimeSpan UntilLocal(DateTime date) => date - Clock.LocalTimeZone.GetUtcOffset(DateTime.SpecifyKind(date, DateTimeKind.Unspecified)) - UtcNow;

    /// <summary>Scaled seconds of one fixed step.</summary>
    public float FixedDelta { get; set; } = 0.02f;
    public float UnscaledFixedDelta => Scale > 0 ? FixedDelta / Scale : FixedDelta;

    /// <summary>The longest step of a frame, so that the game does not leap after a stall.</summary>
    public float MaximumDelta { get; set; } = float.PositiveInfinity;

    /// <summary>Seconds since the last frame that were meant to pass, since nothing was to happen in them: over those the game may leap.</summary>
    internal double Slept { get; set; }

    internal void BeginFrame()
    {
        var now = Clock.GetElapsedTime(m_start).Ticks;
        var step = Math.Min(now - m_frameStart, ToTicks(MaximumDelta + Slept));
        (m_frameStart, Slept) = (now, 0);
        Frame++;
        UnscaledDelta = (float)(step / (double)TimeSpan.TicksPerSecond);
        Delta = UnscaledDelta * Scale;
        UnscaledClock.Advance(step);
        GameClock.Advance((long)Math.Round(step * (double)Scale));
    }

    internal bool NextFixedStep()
    {
        var next = m_fixedNow + ToTicks(FixedDelta);
        if (next > GameClock.GetTimestamp()) return false;
        m_fixedNow = next;
        return true;
    }

    /// <summary>Seconds in ticks; more than fits means forever.</summary>
    internal static long ToTicks(double seconds) =>
        seconds * TimeSpan.TicksPerSecond >= long.MaxValue / 2 ? long.MaxValue / 2 : (long)Math.Round(seconds * TimeSpan.TicksPerSecond);
}
