using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Tasks;

/// <summary>All waits for frames and game time, resumed in the order in which they began.</summary>
sealed class FrameWaits(GameTime time)
{
    readonly Stack<FrameWait> m_pool = new();
    readonly List<FrameWait> m_waits = [];
    readonly List<FrameWait> m_endOfFrame = [];

    public ValueTask Start(FrameWaitKind kind, CancellationToken token, double seconds = 0, Func<bool>? condition = null)
    {
        if (!GameHost.Current.IsMainThread) return StartFromElsewhere(kind, token, seconds, condition);
        if (token.IsCancellationRequested) return ValueTask.FromCanceled(token);
        var due = seconds + (kind == FrameWaitKind.UnscaledSeconds ? time.UnscaledNow : time.Now);
        var wait = m_pool.TryPop(out var used) ? used : new FrameWait(m_pool);
        (kind == FrameWaitKind.EndOfFrame ? m_endOfFrame : m_waits).Add(wait);
        return wait.Start(kind, time.Frame, due, condition, token);
    }

    public void ResumeFrame()
    {
        GameHost.Current.PumpPosts();
        Resume(m_waits);
    }

    public void ResumeEndOfFrame() => Resume(m_endOfFrame);

    void Resume(List<FrameWait> waits)
    {
        // Waits that begin while others resume go behind these and stay for the next time.
        var count = waits.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var wait = waits[i];
            if (IsOver(wait, out var error)) wait.Complete(error);
            else waits[kept++] = wait;
        }
        waits.RemoveRange(kept, count - kept);
    }

    bool IsOver(FrameWait wait, out Exception? error)
    {
        error = null;
        if (wait.Token.IsCancellationRequested)
        {
            error = new OperationCanceledException(wait.Token);
            return true;
        }
        try
        {
            return wait.Kind switch
            {
                FrameWaitKind.NextFrame => time.Frame > wait.Frame,
                FrameWaitKind.Seconds => time.Frame > wait.Frame && time.Now >= wait.Due,
                FrameWaitKind.UnscaledSeconds => time.Frame > wait.Frame && time.UnscaledNow >= wait.Due,
                FrameWaitKind.Until => wait.Condition!(),
                _ => true,
            };
        }
        catch (Exception e)
        {
            error = e;
            return true;
        }
    }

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
