/*
 * Keeps a count of ticks that moves only through Advance, which GameTime calls at the start of a
 * frame. Later in the frame GameHost calls RunTimers, which fires what has come due by that count.
 */
using Zarnock.Engine.Tasks;

namespace Zarnock.Engine.Loop;

/// <summary>
/// A clock that moves from frame to frame, for library calls that take one: <c>task.WaitAsync(timeout, time.GameClock)</c>. Its timers fire
/// on the main thread, at most once a frame. Dates are those of the wall clock.
/// </summary>
public sealed class FrameClock : TimeProvider
{
    readonly TimeProvider m_wall;
    readonly FrameList<Timer> m_timers = new(static t => t.Run());
    long m_now;

    internal FrameClock(TimeProvider wall) => m_wall = wall;

    public override DateTimeOffset GetUtcNow() => m_wall.GetUtcNow();
    public override TimeZoneInfo LocalTimeZone => m_wall.LocalTimeZone;
    public override long GetTimestamp() => m_now;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        // The list is changed on the main thread only. A timer made elsewhere joins it later, yet
        // its due time already counts from its creation.
        if (GameHost.Current.IsMainThread) m_timers.Add(timer);
        else GameHost.Current.Post(() => m_timers.Add(timer));
        return timer;
    }

    internal double Now => m_now / (double)TimeSpan.TicksPerSecond;

    internal void Advance(long ticks) => m_now += ticks;
    /// <summary>Ticks until the next timer is due, or the given most.</summary>
    internal long UntilNext(long most) => m_timers.Least(static timer => timer.Left, most);

    internal void RunTimers() => m_timers.Run();

    sealed class Timer(FrameClock clock, TimerCallback callback, object? state) : ITimer
    {
        const long Never = long.MaxValue;

        long m_due = Never;
        TimeSpan m_period;
        bool m_isDisposed;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            if (m_isDisposed) return false;
            // A due time of zero fires at the next RunTimers, not in here.
            m_due = dueTime == Timeout.InfiniteTimeSpan ? Never : clock.m_now + dueTime.Ticks;
            m_period = period;
            return true;
        }

        public long Left => m_isDisposed || m_due == Never ? Never : m_due - clock.m_now;

        public bool Run()
        {
            if (m_isDisposed || clock.m_now < m_due) return !m_isDisposed;
            // Set before the callback, so that a Change made in there stays in force. Missed
            // periods are dropped: due at 100 ms with a period of 10 ms but run at 150 ms, it is
            // next due one tick after 150.
            m_due = m_period > TimeSpan.Zero ? Math.Max(m_due + m_period.Ticks, clock.m_now + 1) : Never;
            try
            {
                callback(state);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
            // A timer that has fired for the last time stays in the list, since Change may set it
            // again; only Dispose takes it out.
            return !m_isDisposed;
        }

        public void Dispose() => m_isDisposed = true;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
