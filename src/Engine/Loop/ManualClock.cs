namespace Zarnock.Engine.Loop;

/// <summary>A clock that stands until somebody moves it.</summary>
public sealed class ManualClock(DateTimeOffset? start = null, TimeZoneInfo? zone = null) : TimeProvider
{
    long m_ticks;

    /// <summary>The wall clock. Setting it leaves real time alone, as when a player changes the date.</summary>
    public DateTimeOffset UtcNow { get; set; } = start ?? new DateTimeOffset(2024, 6, 3, 12, 0, 0, TimeSpan.Zero);

    public TimeZoneInfo Zone { get; set; } = zone ?? TimeZoneInfo.Utc;

    public void Advance(TimeSpan time)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(time, TimeSpan.Zero);
        m_ticks += time.Ticks;
        UtcNow += time;
    }

    public override DateTimeOffset GetUtcNow() => UtcNow;
    public override TimeZoneInfo LocalTimeZone => Zone;
    public override long GetTimestamp() => m_ticks;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
}
