using System.Buffers;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;

namespace Zarnock.Engine.Assets;

/// <summary>
/// Keeps one file as new as what it holds. Everything that must last is written by one of these: at the end of the frame, on another thread,
/// and again until nobody has asked for it meanwhile. What can't be written now is tried later, and quitting waits for it: nothing that was
/// saved is given up. A level saves its letters as they come, so writing takes no memory of the main thread.
/// </summary>
public sealed class FileWriter
{
    const double RetryDelay = 5;

    /// <summary>Whatever holds a file at the end, a virus scanner for one, mostly lets it go within a second.</summary>
    const double LastRetryDelay = 0.5;
    const int LastTries = 3;

    /// <summary>How long a request waits that may.</summary>
    const double Patience = 60;

    readonly GameHost m_host = GameHost.Current;
    readonly ArrayBufferWriter<byte> m_bytes = new();
    readonly IContent m_content;
    readonly BackgroundJob m_job;
    bool m_isRequested, m_isWriting, m_hasFailed;
    double m_retryAt, m_dueAt;
    int m_lastFailures;
    Task? m_detour;
    TaskCompletionSource? m_done;

    public FileWriter(IContent content)
    {
        m_content = content;
        m_job = new(() => content.Store(m_bytes.WrittenSpan));
        m_host.Loop.EndOfFrame.Add(Advance);
        m_host.Quitting.Add(() =>
        {
            m_retryAt = 0;
            HoldQuitting();
        });
        m_host.PauseChanged.Add(_ => m_dueAt = 0);
    }

    public interface IContent
    {
        /// <summary>Writes it down as it is now. Null, unless it has to go to the disk by a detour.</summary>
        Task? Serialize(ArrayBufferWriter<byte> bytes);

        /// <summary>Called on another thread.</summary>
        void Store(ReadOnlySpan<byte> bytes);

        /// <summary>Called for each try that fails: the first, and those that follow it until one succeeds.</summary>
        void OnFailed(Exception error, bool isFirst);
    }

    /// <summary>Goes first where both files are asked for, unless it can't be written.</summary>
    public FileWriter? First { get; init; }

    bool IsDue => m_isRequested && m_host.Time.RealNow >= Math.Max(m_dueAt, m_retryAt);

    /// <summary>Ends when all that was asked for is on the disk, and fails with the first try that does. The writer goes on trying then.</summary>
    public Task Done
    {
        get
        {
            if (!m_isRequested && !m_isWriting) return Task.CompletedTask;
            m_dueAt = 0;
            return (m_done ??= new()).Task;
        }
    }

    public void Request()
    {
        (m_isRequested, m_dueAt) = (true, 0);
        if (m_host.IsQuitting) HoldQuitting();
    }

    /// <summary>
    /// For what changes every second, and would keep the disk awake all day: it is written with the next request, when the game goes to the
    /// background or ends, or after a minute.
    /// </summary>
    public void RequestLater()
    {
        if (m_host.IsQuitting) Request();
        else if (!m_isRequested) (m_isRequested, m_dueAt) = (true, m_host.Time.RealNow + Patience);
    }

    /// <summary>Writes what was asked for before it returns, if it can be written.</summary>
    public void Flush()
    {
        m_job.Wait();
        m_retryAt = m_dueAt = 0;
        Advance();
        m_job.Wait();
        Advance();
    }

    /// <summary>Makes quitting wait for the file, unless the last tries failed: on a full disk a file that changes every second would be tried for ever.</summary>
    void HoldQuitting()
    {
        if (m_lastFailures < LastTries) m_host.FinishBeforeQuit(WriteLast());
    }

    async Task WriteLast()
    {
        while (Done is { IsCompleted: false } done)
        {
            try
            {
                await done;
            }
            catch when (m_lastFailures < LastTries)
            {
                // It is tried again.
            }
        }
    }

    void Advance()
    {
        if (m_isWriting)
        {
            if (m_job.IsRunning || m_detour is { IsCompleted: false }) return;
            End(m_detour is null ? m_job.Error : m_detour.Exception?.InnerException);
        }
        // What may still wait was asked for after somebody began to wait for the file: he need not.
        if (m_isRequested && m_host.Time.RealNow >= m_dueAt)
        {
            if (IsDue && First is not ({ IsDue: true } or { m_isWriting: true })) Begin();
        }
        else if (m_done is { } done)
        {
            m_done = null;
            done.SetResult();
        }
    }

    void Begin()
    {
        (m_isRequested, m_isWriting) = (false, true);
        m_bytes.ResetWrittenCount();
        try
        {
            m_detour = m_content.Serialize(m_bytes);
            if (m_detour is null) m_job.Start();
        }
        catch (Exception e)
        {
            End(e);
        }
    }

    void End(Exception? error)
    {
        var isFirst = !m_hasFailed;
        (m_isWriting, m_hasFailed) = (false, error is not null);
        if (error is null) return;
        (m_isRequested, m_dueAt) = (true, 0);
        if (m_host.IsQuitting) m_lastFailures++;
        m_retryAt = m_host.Time.RealNow + (m_host.IsQuitting ? LastRetryDelay : RetryDelay);
        m_content.OnFailed(error, isFirst);
        if (m_done is not { } done) return;
        m_done = null;
        done.SetException(error);
        // Looked at: nobody has to wait for it.
        _ = done.Task.Exception;
    }
}
