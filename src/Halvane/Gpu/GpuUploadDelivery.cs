using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Uploads many small pieces into one texture, as many at a time as fit into a batch.</summary>
public static class GpuUploadDelivery
{
    public const int MaxRegionsPerItem = 16;

    /// <summary>What a delivery did, also when it failed.</summary>
    public struct Report
    {
        public int batches, regions;
        public long bytes;
        /// <summary>How often it had to wait for the card.</summary>
        public int drains;
        /// <summary>The texture may hold a part of the items.</summary>
        public bool contentMayHaveChanged;
        /// <summary>An earlier upload turned out to have failed.</summary>
        public bool auditFailed;
        public GpuUploadStatus auditStatus;
    }

    /// <summary>Worth another try in a later frame.</summary>
    public static bool IsTransient(GpuUploadError error) =>
        error is GpuUploadError.NotInitialized or GpuUploadError.TargetBusy or GpuUploadError.Backpressure;

    /// <summary>What was on the graphics card is gone and has to be made anew.</summary>
    public static bool IsGraphicsRecovery(GpuUploadError error) => error is GpuUploadError.DeviceLost or GpuUploadError.ContextLost;

    public static bool IsTerminal(GpuUploadError error) => error != GpuUploadError.None && !IsTransient(error) && !IsGraphicsRecovery(error);

    /// <summary>Submits every item, without waiting for them to arrive. False when one can't be: those before it stay submitted.</summary>
    public static bool TryDeliver<TItems>(GpuUploadTarget target, GpuUploadTickets tickets, ref TItems items, ref Report report, out GpuUploadError error)
        where TItems : IGpuUploadItems
    {
        error = GpuUploadError.None;
        for (var start = 0; start < items.Count;)
            if (!TryReserveTicket(tickets, ref report, out error) || !TryBeginBatch(tickets, ref report, out var batch, out error)
                || !TrySubmit(target, tickets, ref items, ref start, batch, ref report, out error))
                return false;
        return true;
    }

    static bool TrySubmit<TItems>(GpuUploadTarget target, GpuUploadTickets tickets, ref TItems items, ref int start, GpuUploadBatch batch,
        ref Report report, out GpuUploadError error) where TItems : IGpuUploadItems
    {
        GpuUploadSlot slot = default;
        try
        {
            var (count, regionCount, bytes) = Fill(target, ref items, start, batch, out error);
            if (error != GpuUploadError.None || !GpuUpload.TryAcquireSlot(bytes, out slot, out error)) return false;
            items.Write(start, count, slot.View[..bytes]);

            var hadChanged = report.contentMayHaveChanged;
            report.contentMayHaveChanged = true;
            var result = batch.Submit(ref slot, bytes);
            if (result.ContentState == GpuUploadContentState.Unchanged) report.contentMayHaveChanged = hadChanged;
            if (!result.Succeeded) error = result.Error == GpuUploadError.None ? GpuUploadError.BackendFailed : result.Error;
            else if (!tickets.TryTrack(result.Ticket)) error = GpuUploadError.InternalError;
            if (error != GpuUploadError.None) return false;

            report.batches++;
            report.regions += regionCount;
            report.bytes += bytes;
            items.Submitted(start, count);
            start += count;
            return true;
        }
        finally
        {
            batch.Dispose();
            GpuUpload.ReleaseSlot(ref slot);
        }
    }

    /// <summary>Adds items until the batch or the slot is full.</summary>
    static (int Items, int Regions, int Bytes) Fill<TItems>(GpuUploadTarget target, ref TItems items, int start, GpuUploadBatch batch, out GpuUploadError error)
        where TItems : IGpuUploadItems
    {
        var limit = Math.Min(GpuUpload.Info.MaxStagingBytes, int.MaxValue);
        Span<GpuUploadRegion> regions = stackalloc GpuUploadRegion[MaxRegionsPerItem];
        var (count, regionCount, bytes) = (0, 0, 0L);
        for (error = GpuUploadError.None; start + count < items.Count; count++)
        {
            var added = items.GetRegions(start + count, bytes, regions, out var itemBytes);
            if ((ulong)(bytes + itemBytes) > limit) error = GpuUploadError.Backpressure;
            else GpuUpload.TryAddRegions(batch, target, regions[..added], out error);
            if (error != GpuUploadError.None) break;
            regionCount += added;
            bytes += itemBytes;
        }
        // Full is as good as done, unless a single item is too much.
        if (error == GpuUploadError.Backpressure) error = count > 0 ? GpuUploadError.None : GpuUploadError.InvalidArgument;
        return (count, regionCount, (int)bytes);
    }

    static bool TryReserveTicket(GpuUploadTickets tickets, ref Report report, out GpuUploadError error)
    {
        error = GpuUploadError.None;
        if (!tickets.IsFull) return true;
        if (!TryDrain(tickets, ref report, out error)) return false;
        if (tickets.IsFull) error = GpuUploadError.Backpressure;
        return error == GpuUploadError.None;
    }

    static bool TryBeginBatch(GpuUploadTickets tickets, ref Report report, out GpuUploadBatch batch, out GpuUploadError error)
    {
        var before = int.MaxValue;
        while (!GpuUpload.TryBeginBatch(GpuUploadOverlapPolicy.AssumeNonOverlapping, GpuUploadBatchOptions.None, out batch, out error))
        {
            // The second refusal counts unless the wait finished one of our own.
            if (error != GpuUploadError.Backpressure || tickets.Count >= before) return false;
            before = tickets.Count;
            if (!TryDrain(tickets, ref report, out error)) return false;
        }
        return true;
    }

    static bool TryDrain(GpuUploadTickets tickets, ref Report report, out GpuUploadError error)
    {
        report.drains++;
        if (!TryDrain(out error)) return false;
        if (tickets.TryAudit(out error, out report.auditStatus)) return true;
        report.auditFailed = true;
        return false;
    }

    /// <summary>Waits until the card has done everything so far.</summary>
    static bool TryDrain(out GpuUploadError error)
    {
        if (!GpuUpload.TryRequestProgress(out error)) return false;
        using var fence = Gpu.Current.CreateFence();
        fence.Wait();
        GpuUpload.Pump();
        return true;
    }
}
