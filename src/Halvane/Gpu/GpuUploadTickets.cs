/*
 * Keeps a fixed number of upload tickets and finds out which have finished. TryTrack appends a
 * ticket, and TryAudit asks Audit about each one, drops those that arrived and gives up all of
 * them at the first failure. GpuUploadDelivery checks IsFull before it submits, because an upload
 * whose ticket finds no room can't be followed.
 */
namespace Halvane;

/// <summary>The uploads that somebody has under way, as many as fit.</summary>
public sealed class GpuUploadTickets(int capacity)
{
    readonly GpuUploadTicket[] tickets = new GpuUploadTicket[capacity];

    public int Count { get; private set; }
    public bool IsFull => Count >= tickets.Length;

    public bool TryTrack(in GpuUploadTicket ticket)
    {
        if (!ticket.IsValid || IsFull) return false;
        tickets[Count++] = ticket;
        return true;
    }

    /// <summary>Drops what has arrived. A single failure drops everything: the texture can't be trusted any more.</summary>
    public bool TryAudit(out GpuUploadError failure, out GpuUploadStatus status)
    {
        // Runs backwards so that the last ticket, which fills a gap, has already been checked.
        // With A, B, C and B arrived, C moves to index 1, Count becomes 2 and A is next. Order
        // isn't kept.
        for (var i = Count - 1; i >= 0; i--)
        {
            failure = Audit(tickets[i], out status, out var hasArrived);
            if (failure != GpuUploadError.None)
            {
                Clear();
                return false;
            }
            if (!hasArrived) continue;
            tickets[i] = tickets[--Count];
            tickets[Count] = default;
        }
        (failure, status) = (GpuUploadError.None, default);
        return true;
    }

    public void Clear()
    {
        tickets.AsSpan(0, Count).Clear();
        Count = 0;
    }

    static GpuUploadError Audit(in GpuUploadTicket ticket, out GpuUploadStatus status, out bool hasArrived)
    {
        hasArrived = false;
        if (!ticket.TryGetStatus(out status)) return GpuUpload.IsCurrent(ticket) ? GpuUploadError.SubmissionNotFound : GpuUploadError.DeviceLost;
        if (status.Error != GpuUploadError.None) return status.Error;
        // Arrival needs Encoded or Retired, a GPU state past Pending and Changed content. A
        // finished upload with Unchanged content falls through to BackendFailed.
        if (status.ContentState != GpuUploadContentState.MayHaveChanged && status.GpuState != GpuUploadGpuState.Failed)
        {
            if (status.State == GpuUploadSubmissionState.Pending) return GpuUploadError.None;
            if (status.State is GpuUploadSubmissionState.Encoded or GpuUploadSubmissionState.Retired)
            {
                if (status.GpuState == GpuUploadGpuState.Pending) return GpuUploadError.None;
                hasArrived = status.ContentState == GpuUploadContentState.Changed;
                if (hasArrived) return GpuUploadError.None;
            }
        }
        return status.State == GpuUploadSubmissionState.DeviceLost ? GpuUploadError.DeviceLost : GpuUploadError.BackendFailed;
    }
}
