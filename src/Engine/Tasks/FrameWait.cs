/*
 * Backs a ValueTask with an object that goes back to a pool after use. FrameWaits calls Start,
 * reads the properties on each run and calls Complete once; the awaiter then calls GetResult,
 * which empties the object and pools it, so a wait that nobody awaits doesn't come back. There are
 * no locks: all of this belongs on one thread.
 */
using System.Threading.Tasks.Sources;

namespace Zarnock.Engine.Tasks;

enum FrameWaitKind
{
    NextFrame,
    EndOfFrame,
    Seconds,
    UnscaledSeconds,
    Until,
}

/// <summary>One wait, used again for others after it was awaited.</summary>
sealed class FrameWait(Stack<FrameWait> pool) : IValueTaskSource
{
    static readonly Action<object?> s_done = _ => { };

    /// <summary>
    /// Tells the state as well: null while nobody awaits, then the awaiter's callback, and s_done
    /// once the wait is over.
    /// </summary>
    Action<object?>? m_continuation;
    object? m_state;
    Exception? m_error;
    short m_version;

    public FrameWaitKind Kind { get; private set; }
    /// <summary>The time of its clock at which the wait may end.</summary>
    public long Due { get; private set; }
    /// <summary>The frame in which the wait began.</summary>
    public int Frame { get; private set; }
    public Func<bool>? Condition { get; private set; }
    public CancellationToken Token { get; private set; }

    public ValueTask Start(FrameWaitKind kind, int frame, long due, Func<bool>? condition, CancellationToken token)
    {
        (Kind, Frame, Due, Condition, Token) = (kind, frame, due, condition, token);
        return new(this, m_version);
    }

    /// <summary>Resumes who awaits this, at once.</summary>
    public void Complete(Exception? error)
    {
        // All fields are set before the call, because the continuation may run GetResult at once,
        // which demands s_done and hands this object on for other use. Nothing may touch it after
        // the call.
        m_error = error;
        var continuation = m_continuation;
        m_continuation = s_done;
        continuation?.Invoke(m_state);
    }

    ValueTaskSourceStatus IValueTaskSource.GetStatus(short version)
    {
        Check(version);
        return m_continuation != s_done ? ValueTaskSourceStatus.Pending
            : m_error is null ? ValueTaskSourceStatus.Succeeded
            : m_error is OperationCanceledException ? ValueTaskSourceStatus.Canceled : ValueTaskSourceStatus.Faulted;
    }

    void IValueTaskSource.OnCompleted(Action<object?> continuation, object? state, short version, ValueTaskSourceOnCompletedFlags flags)
    {
        Check(version);
        if (m_continuation == s_done)
        {
            // Complete has already been here and won't call anyone later, so the continuation must
            // run now.
            continuation(state);
            return;
        }
        if (m_continuation is not null) throw new InvalidOperationException("A wait can be awaited only once.");
        (m_continuation, m_state) = (continuation, state);
    }

    void IValueTaskSource.GetResult(short version)
    {
        Check(version);
        if (m_continuation != s_done) throw new InvalidOperationException("The wait is not over.");
        var error = m_error;
        // The new version makes Check refuse older ValueTasks of this object. The error is thrown
        // last, from a local, so that failed waits are emptied and pooled too.
        m_version++;
        (m_continuation, m_state, m_error, Condition, Token) = (null, null, null, null, default);
        pool.Push(this);
        if (error is not null) System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(error);
    }

    void Check(short version)
    {
        if (version != m_version) throw new InvalidOperationException("A wait can be awaited only once.");
    }
}
