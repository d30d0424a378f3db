using System.Buffers;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Save;

/// <summary>
/// Writes one record to its file at the end of the frame, and again until nobody has asked for it meanwhile. What can't be written now is
/// tried later: nothing that was saved is given up. A level saves its time each second, so writing takes no memory of the main thread.
/// </summary>
sealed class RecordWriter
{
    const double RetryDelay = 5;

    readonly GameHost m_host = GameHost.Current;
    readonly ArrayBufferWriter<byte> m_content = new();
    readonly IRecord m_record;
    readonly BackgroundJob m_job;
    bool m_isRequested, m_isWriting, m_hasFailed;
    double m_retryAt;
    Task? m_detour;
    TaskCompletionSource? m_done;

    public RecordWriter(IRecord record)
    {
        m_record = record;
        m_job = new(() => record.Store(m_content.WrittenSpan));
        m_host.Loop.EndOfFrame.Add(Advance);
        m_host.Quitting.Add(HoldQuitting);
    }

    public interface IRecord
    {
        /// <summary>Null, unless the record has no binary form and goes to the disk by a detour.</summary>
        Task? Serialize(IBufferWriter<byte> content);

        /// <summary>Called on another thread.</summary>
        void Store(ReadOnlySpan<byte> content);

        void OnFailed(Exception error, bool isFirst);
    }

    /// <summary>Ends when all that was asked for is on the disk.</summary>
    public Task Done => m_isRequested || m_isWriting ? (m_done ??= new()).Task : Task.CompletedTask;

    public void Request()
    {
        m_isRequested = true;
        if (m_host.IsQuitting) HoldQuitting();
    }

    void HoldQuitting() => m_host.FinishBeforeQuit(Done);

    void Advance()
    {
        if (m_isWriting)
        {
            if (m_job.IsRunning || m_detour is { IsCompleted: false }) return;
            End(m_detour is null ? m_job.Error : m_detour.Exception?.InnerException);
        }
        if (m_isRequested)
        {
            if (m_host.Time.RealNow >= m_retryAt || m_host.IsQuitting) Begin();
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
        m_content.ResetWrittenCount();
        try
        {
            m_detour = m_record.Serialize(m_content);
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
        m_isRequested = !m_host.IsQuitting;
        m_retryAt = m_host.Time.RealNow + RetryDelay;
        m_record.OnFailed(error, isFirst);
    }
}
