namespace Zarnock.Engine.Tasks;

/// <summary>Work for another thread that is done again and again. Beginning it takes no memory; whoever began it looks when it has ended.</summary>
public sealed class BackgroundJob(Action work) : IThreadPoolWorkItem
{
    volatile bool m_isRunning;

    public bool IsRunning => m_isRunning;

    /// <summary>What the last run threw, once it has ended.</summary>
    public Exception? Error { get; private set; }

    public void Start()
    {
        if (m_isRunning) throw new InvalidOperationException("The job is still running.");
        (m_isRunning, Error) = (true, null);
        Background.Begin();
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    /// <summary>Keeps the calling thread until the run has ended.</summary>
    public void Wait() => SpinWait.SpinUntil(() => !m_isRunning);

    void IThreadPoolWorkItem.Execute()
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            Error = e;
        }
        m_isRunning = false;
        Background.End();
    }
}
