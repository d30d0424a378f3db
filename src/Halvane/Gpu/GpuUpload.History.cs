/*
 * Keeps the last known status of submissions by serial and asks the plug-in for news of them.
 * TryGetStatus, for a caller with a ticket, and PollSubmission, for Pump, both go through
 * TryRefreshStatus, which stores an answer only after IsBelievable has accepted it and frees a
 * builder once its retirement shows. An entry can outlive its builder: it goes when its end has
 * been read and DetachHistory has been called, in either order, or when the device changes.
 */
namespace Halvane;

// Following submissions. What became of one stays known until its ticket has asked, also when its builder is back in the pool.
public static partial class GpuUpload
{
    /// <summary>
    /// What Pump walks. TryRefreshStatus takes a builder off once its submission is terminal and
    /// its source consumed, but leaves a closing one on, so that it is polled until its retirement
    /// shows.
    /// </summary>
    static readonly List<BatchBuilder> submittedBuilders = [];
    /// <summary>By the submissions' serials.</summary>
    static readonly Dictionary<ulong, HistoryEntry> history = [];

    sealed class HistoryEntry
    {
        public GpuUploadStatus status = new(GpuUploadSubmissionState.Pending, GpuUploadGpuState.Pending, GpuUploadContentState.Unchanged, GpuUploadError.None, -1, 0,
            false, false, false);
        /// <summary>
        /// Two halves of a handshake: the entry is removed when both hold, by whichever of
        /// TryGetStatus and DetachHistory comes second.
        /// </summary>
        public bool wasRead, isDetached;
    }

    /// <summary>How far a submission is. False when it was lost, or when its end was told before.</summary>
    public static bool TryGetStatus(in GpuUploadTicket ticket, out GpuUploadStatus status)
    {
        status = default;
        if (!ticket.IsValid || !IsCurrent(ticket) || !history.TryGetValue(ticket.Serial, out var entry)) return false;
        var builder = Find(ticket.builder, ticket.builderGeneration, BuilderState.Submitted);
        // A stored end is answered without asking the plug-in, save for a closing builder whose
        // retirement hasn't shown yet. When the plug-in can't be called, the last stored status is
        // given as it stands.
        if (!(entry.status.IsTerminal && (entry.status.RetireObserved || builder is not { closing: true })) && CanCallNative)
        {
            // The device may be found changed here, so the ticket and the builder's state are
            // tested again before the plug-in is asked.
            CheckDeviceEpoch();
            if (!IsCurrent(ticket)) return false;
            if (builder is { state: BuilderState.Submitted } && CanCallNative && !TryRefreshStatus(builder, out _)) return false;
        }
        // The refresh wrote into this same entry, so this is the newest status.
        status = entry.status;
        // Only a terminal status counts as read: after Pending a ticket can ask again, but a
        // detached entry is gone once its end was told.
        entry.wasRead = status.IsTerminal;
        if (entry.wasRead && entry.isDetached) history.Remove(ticket.Serial);
        return true;
    }

    /// <summary>Whether a ticket is of this session and device.</summary>
    internal static bool IsCurrent(in GpuUploadTicket ticket) =>
        ticket.sessionGeneration == sessionGeneration && ticket.epoch == deviceInfo.GraphicsDeviceEpoch;

    /// <summary>True while the card is at work on it.</summary>
    static bool PollSubmission(BatchBuilder builder)
    {
        // A retirement that isn't queued yet is tried again with each poll.
        if (builder is { closing: true, retireQueued: false }) TryQueueCloseAndRetire(builder);
        return CanCallNative && builder.state == BuilderState.Submitted && TryRefreshStatus(builder, out var status) && status.GpuState == GpuUploadGpuState.Pending;
    }

    /// <summary>
    /// False leaves the stored status as it was. True can come with the builder already freed by
    /// this call, so look at its state before using it further.
    /// </summary>
    static bool TryRefreshStatus(BatchBuilder builder, out GpuUploadStatus status)
    {
        status = default;
        GpuUploadAbi.SubmissionStatus answer = default;
        var error = GpuUploadAbi.GetSubmissionStatus(builder.serial, ref answer);
        if (error == GpuUploadError.SubmissionNotFound)
        {
            // The plug-in lost what it must know.
            DisableCorruptedSession(error);
            return false;
        }
        if (error == GpuUploadError.None && !IsBelievable(answer, builder)) error = GpuUploadError.AbiMismatch;
        // An answer that failed its checks stops here and never reaches history.
        if (ObserveBackendError(error) != GpuUploadError.None) return false;
        status = new GpuUploadStatus(answer);
        history[builder.serial].status = status;
        // The submission's own error is passed to the session too. That may end the session or
        // change the builder's state, hence the test right after.
        ObserveBackendError(status.Error);
        if (!CanCallNative || builder.state != BuilderState.Submitted) return true;
        // A recording that its caller has yet to close comes back on the list then.
        if (!builder.closing && status is { IsTerminal: true, SourceConsumed: true }) submittedBuilders.Remove(builder);
        // Both conditions are needed: while the card is still at work, even a retired submission
        // keeps its builder until a later poll.
        if (status.RetireObserved && status.GpuState != GpuUploadGpuState.Pending) FreeBuilder(builder);
        return true;
    }

    /// <summary>
    /// Checks an answer against itself and its builder before anything acts on it. With 3 regions,
    /// failedRegion may be -1 for none or 0 to 2. Retirement must come with the other two flags, so
    /// a retired answer without SourceConsumed is refused.
    /// </summary>
    static bool IsBelievable(in GpuUploadAbi.SubmissionStatus s, BatchBuilder builder)
    {
        const GpuUploadAbi.StatusFlags all = GpuUploadAbi.StatusFlags.SourceConsumed | GpuUploadAbi.StatusFlags.CloseRequested | GpuUploadAbi.StatusFlags.RetireObserved;
        var isConsumed = (s.flags & GpuUploadAbi.StatusFlags.SourceConsumed) != 0;
        var isRetired = (s.flags & GpuUploadAbi.StatusFlags.RetireObserved) != 0;
        if (s.structSize != GpuUploadAbi.SubmissionStatusSize || s.serial != builder.serial || s.graphicsDeviceEpoch != deviceInfo.GraphicsDeviceEpoch
            || !GpuUploadAbi.IsKnown(s.resultCode) || s.failedRegion < -1 || s.failedRegion >= builder.regionCount
            || s.gpuState is < GpuUploadGpuState.Unsupported or > GpuUploadGpuState.Failed
            || s.contentState is < GpuUploadContentState.Unchanged or > GpuUploadContentState.MayHaveChanged
            || (s.flags & ~all) != 0 || isRetired && s.flags != all)
            return false;

        var isClean = s is { resultCode: GpuUploadError.None, failedRegion: -1 };
        // Each state allows only certain companions. Encoded needs a clean result, a consumed
        // source and changed content; Cancelled must be retired and carry SubmissionClosing. A
        // state without a row is refused.
        return s.state switch
        {
            GpuUploadSubmissionState.Pending => isClean && !isConsumed && !isRetired && s.contentState == GpuUploadContentState.Unchanged
                && s.gpuState is GpuUploadGpuState.Unsupported or GpuUploadGpuState.Pending,
            GpuUploadSubmissionState.Encoded => isClean && isConsumed && s.contentState == GpuUploadContentState.Changed && s.gpuState != GpuUploadGpuState.Failed,
            GpuUploadSubmissionState.Rejected => s.resultCode != GpuUploadError.None && isConsumed && s.contentState == GpuUploadContentState.Unchanged
                && s.gpuState == GpuUploadGpuState.Unsupported,
            GpuUploadSubmissionState.BackendFailed => s.resultCode is not (GpuUploadError.None or GpuUploadError.DeviceLost) && isConsumed
                && s.contentState != GpuUploadContentState.Changed,
            GpuUploadSubmissionState.DeviceLost => s.resultCode == GpuUploadError.DeviceLost && isConsumed && s.contentState != GpuUploadContentState.Changed
                && s.gpuState != GpuUploadGpuState.Complete,
            GpuUploadSubmissionState.Cancelled => s is { resultCode: GpuUploadError.SubmissionClosing, failedRegion: -1 } && isRetired
                && s.contentState != GpuUploadContentState.Changed && s.gpuState != GpuUploadGpuState.Complete,
            GpuUploadSubmissionState.Retired => isClean && isRetired && s.contentState == GpuUploadContentState.Changed
                && s.gpuState is GpuUploadGpuState.Unsupported or GpuUploadGpuState.Complete,
            _ => false,
        };
    }

    static void DetachHistory(ulong serial)
    {
        // An end that nobody has read stays for its ticket, marked so that reading it removes it.
        if (!history.TryGetValue(serial, out var entry)) return;
        if (entry.wasRead) history.Remove(serial);
        else entry.isDetached = true;
    }

    /// <summary>A new device knows nothing of what was under way.</summary>
    static void PrepareSessionForDeviceEpoch()
    {
        // Entries that were detached unread may have no builder leading to them any more, so the
        // table is cleared as a whole.
        foreach (var builder in builders) FreeBuilder(builder);
        history.Clear();
    }
}
