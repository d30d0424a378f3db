/*
 * Starts waits and looks at them once per run of their list, with a separate list for the end of
 * the frame. KeepsWaiting decides by token, frame, clock or condition and completes a wait that is
 * over, which lets its awaiter go on inside the run. Lists and pool have no locks, so a call from
 * another thread is posted and started again on the main thread.
 */
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Tasks;

/// <summary>All waits for frames and game time, resumed in the order in which they began.</summary>
sealed class FrameWaits
{
    readonly GameTime m_time;
    readonly Stack<FrameWait> m_pool = new();
    readonly FrameList<FrameWait> m_waits;
    readonly FrameList<FrameWait> m_endOfFrame;
    readonly Func<FrameWait, long> m_left;

    public FrameWaits(GameTime time)
    {
        m_time = time;
        m_waits = new(KeepsWaiting);
        m_endOfFrame = new(KeepsWaiting);
        m_left = Left;
    }

    public ValueTask Start(FrameWaitKind kind, CancellationToken token, double seconds = 0, Func<bool>? condition = null)
    {
        if (!GameHost.Current.IsMainThread) return StartFromElsewhere(kind, token, seconds, condition);
        if (token.IsCancellationRequested) return ValueTask.FromCanceled(token);
        // Zero seconds are due at once, yet IsOver also demands a later frame.
        var due = GameTime.ToTicks(seconds) + ClockOf(kind).GetTimestamp();
        var wait = m_pool.TryPop(out var used) ? used : new FrameWait(m_pool);
        (kind == FrameWaitKind.EndOfFrame ? m_endOfFrame : m_waits).Add(wait);
        return wait.Start(kind, m_time.Frame, due, condition, token);
    }

    public void ResumeFrame() => m_waits.Run();
    public void ResumeEndOfFrame() => m_endOfFrame.Run();

    /// <summary>Ticks until the next wait is over, or the given most. Waits for a condition don't tell: they look again and again.</summary>
    public long UntilNext(long most) => m_endOfFrame.Least(m_left, m_waits.Least(m_left, most));

    /// <summary>
    /// With a most of 100 and a timed wait 40 ticks off, UntilNext answers 40; a wait for a frame
    /// makes it 0, and an overdue one less than 0.
    /// </summary>
    long Left(FrameWait wait) => wait.Kind switch
    {
        FrameWaitKind.Seconds or FrameWaitKind.UnscaledSeconds => wait.Due - ClockOf(wait.Kind).GetTimestamp(),
        FrameWaitKind.Until => long.MaxValue,
        _ => 0,
    };

    bool KeepsWaiting(FrameWait wait)
    {
        Exception? error = null;
        try
        {
            wait.Token.ThrowIfCancellationRequested();
            if (!IsOver(wait)) return true;
        }
        catch (Exception e)
        {
            // A condition that throws ends its wait, and the awaiter gets the error.
            error = e;
        }
        // The awaiter may begin a new wait in here and get this same object from the pool, added
        // behind the items of this run. So the answer is a plain false, and the wait isn't read
        // again.
        wait.Complete(error);
        return false;
    }

    bool IsOver(FrameWait wait) => wait.Kind switch
    {
        FrameWaitKind.NextFrame => m_time.Frame > wait.Frame,
        FrameWaitKind.Seconds or FrameWaitKind.UnscaledSeconds =>
            m_time.Frame > wait.Frame && ClockOf(wait.Kind).GetTimestamp() >= wait.Due,
        FrameWaitKind.Until => wait.Condition!(),
        _ => true,
    };

    FrameClock ClockOf(FrameWaitKind kind) => kind == FrameWaitKind.UnscaledSeconds ? m_time.UnscaledClock : m_time.GameClock;

    /// <summary>
    /// Frame and due time count from when the post runs, not from this call.
    /// </summary>
    ValueTask StartFromElsewhere(FrameWaitKind kind, CancellationToken token, double seconds, Func<bool>? condition)
    {
        var done = new TaskCompletionSource();
        GameHost.Current.Post(async () =>
        {
            try
            {
                await Start(kind, token, seconds, condition);
                done.SetResult();
            }
            catch (OperationCanceledException)
            {
                done.SetCanceled(token);
            }
            catch (Exception e)
            {
                done.SetException(e);
            }
        });
        return new(done.Task);
    }
}
