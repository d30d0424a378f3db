using System.Collections;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Tasks;

/// <summary>
/// A procedure of a component that goes on frame by frame until it ends, is stopped, or its node is deactivated or destroyed. It yields
/// null for the next frame, a number for seconds of game time, or another routine, a task or an inner procedure to wait for.
/// </summary>
public sealed class Routine
{
    readonly Component m_owner;
    readonly int m_deactivations;
    readonly Stack<IEnumerator> m_steps = new();
    Task? m_task;
    Routine? m_inner;
    Routine? m_outer;
    long m_due;
    int m_frame = -1;

    internal Routine(Component owner, IEnumerator steps)
    {
        m_owner = owner;
        m_deactivations = owner.Node.Deactivations;
        m_steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    /// <summary>Ends the routine where it waits; nothing more of it runs.</summary>
    public void Stop() => IsDone = true;

    /// <summary>Goes on if what it waits for has come; false when the routine is over.</summary>
    internal bool Step()
    {
        if (m_owner.IsDestroyed || m_owner.Node.Deactivations != m_deactivations) Stop();
        if (!IsDone && !Waits) Continue();
        // Whoever waits for this one goes on in the same frame.
        if (IsDone) m_outer?.Step();
        return !IsDone;
    }

    bool Waits => m_inner is { IsDone: false } || m_task is { IsCompleted: false } || Time.Frame == m_frame || Time.GameClock.GetTimestamp() < m_due;

    static GameTime Time => GameHost.Current.Time;

    void Continue()
    {
        try
        {
            while (!MoveNext()) { }
        }
        catch (Exception e)
        {
            Log.Exception(e, m_owner);
            Stop();
        }
    }

    /// <summary>Runs to the next yield; true when there is something to wait for, or nothing left.</summary>
    bool MoveNext()
    {
        if (!m_steps.Peek().MoveNext())
        {
            m_steps.Pop();
            if (m_steps.Count == 0) Stop();
            return IsDone;
        }
        (m_inner, m_task, m_frame, m_due) = (null, null, -1, 0);
        switch (m_steps.Peek().Current)
        {
            case null:
                m_frame = Time.Frame;
                break;
            case float or double or int:
                m_frame = Time.Frame;
                m_due = Time.GameClock.GetTimestamp() + GameTime.ToTicks(Convert.ToDouble(m_steps.Peek().Current));
                break;
            case Routine inner:
                m_inner = inner;
                inner.m_outer = this;
                break;
            case Task task:
                m_task = task;
                break;
            case IEnumerator steps:
                m_steps.Push(steps);
                return false;
            case var other:
                throw new InvalidOperationException($"A routine can't wait for {other}.");
        }
        return IsDone || Waits;
    }
}
