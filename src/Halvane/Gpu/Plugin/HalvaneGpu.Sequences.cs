/*
 * Groups submissions so that their progress can be asked for as one. CreateSubmission adds each
 * admitted batch to its sequence, in the order of the ordinals, until a marker in the last region
 * or SealSequence seals it, or AbortSequence ends it. After that it takes no more batches. The
 * sequence stores no progress of its own: GetSequenceStatus passes the fences and then works the
 * state out from the members.
 */
using static Halvane.GpuUploadAbi;

namespace Halvane;

partial class HalvaneGpu
{
    readonly Dictionary<ulong, Sequence> sequences = [];

    /// <summary>Batches that belong together. How far they are is read off the batches.</summary>
    sealed class Sequence(GpuUploadSequenceOptions options)
    {
        public readonly GpuUploadSequenceOptions options = options;
        /// <summary>
        /// In order of admission. The list keeps a submission readable after GetSubmissionStatus
        /// has dropped it from the submissions, so the counts don't shrink.
        /// </summary>
        public readonly List<Submission> members = [];
        /// <summary>
        /// Neither is ever reset, and as both close the sequence to further changes, at most one of
        /// them is true.
        /// </summary>
        public bool isSealed, isAborted;

        public void Admit(Submission submission, bool endsHere)
        {
            members.Add(submission);
            isSealed |= endsHere;
        }
    }

    public GpuUploadError CreateSequence(in SequenceDesc descriptor, out ulong serial)
    {
        serial = 0;
        if (descriptor.graphicsDeviceEpoch != Epoch) return GpuUploadError.DeviceLost;
        sequences[serial = ++lastId] = new Sequence(descriptor.flags);
        return GpuUploadError.None;
    }

    /// <summary>
    /// The count must match what was admitted, or the sequence stays open. A negative one turns
    /// into a uint far above any list length and gives SequenceOrder.
    /// </summary>
    public GpuUploadError SealSequence(ulong serial, int expectedBatchCount)
    {
        var error = FindOpenSequence(serial, (uint)expectedBatchCount, out var sequence);
        if (error == GpuUploadError.None) sequence!.isSealed = true;
        return error;
    }

    /// <summary>
    /// Only keeps further batches out. Those already admitted still upload, and their leases end as
    /// usual.
    /// </summary>
    public GpuUploadError AbortSequence(ulong serial)
    {
        if (!sequences.TryGetValue(serial, out var sequence)) return Unknown(serial, GpuUploadError.SequenceNotFound);
        if (sequence.isSealed || sequence.isAborted) return GpuUploadError.SequenceClosing;
        sequence.isAborted = true;
        return GpuUploadError.None;
    }

    public GpuUploadError CloseSequence(ulong serial) => sequences.Remove(serial) ? GpuUploadError.None : Unknown(serial, GpuUploadError.SequenceNotFound);

    public GpuUploadError GetSequenceStatus(ulong serial, ref SequenceStatus status)
    {
        _ = Epoch;
        PassFences();
        if (!sequences.TryGetValue(serial, out var sequence)) return Unknown(serial, GpuUploadError.SequenceNotFound);
        var members = sequence.members;
        // The first failure in order of admission decides the error and region reported. A
        // submission retired before its upload has an error too, so it counts as failed.
        var failed = members.FindIndex(static member => member.error != GpuUploadError.None);
        status = new SequenceStatus
        {
            structSize = SequenceStatusSize,
            failedBatch = failed,
            failedRegion = failed < 0 ? -1 : members[failed].failedRegion,
            resultCode = failed < 0 ? GpuUploadError.None : members[failed].error,
            admittedBatchCount = members.Count,
            sourceConsumedBatchCount = members.Count(static member => member.memory is null),
            encodedBatchCount = members.Count(static member => member.contentState == GpuUploadContentState.Changed),
            gpuTerminalBatchCount = members.Count(static member => member.gpuState != GpuUploadGpuState.Pending),
            retiredBatchCount = members.Count(static member => member.isRetired),
            serial = serial,
            graphicsDeviceEpoch = epoch,
        };
        // Also true without members, as 0 == 0: an empty sequence is Complete as soon as it is
        // sealed.
        var isDone = status.gpuTerminalBatchCount == members.Count;
        // A failure outranks an abort, and both outrank the seal. Without a seal the state stays
        // Open even when all members are done, since more may come.
        status.state = sequence.isAborted && failed < 0 ? GpuUploadSequenceState.Aborted
            : failed >= 0 ? GpuUploadSequenceState.Failed
            : !sequence.isSealed ? GpuUploadSequenceState.Open
            : isDone ? GpuUploadSequenceState.Complete : GpuUploadSequenceState.Sealed;
        if (status.state != GpuUploadSequenceState.Open) status.expectedBatchCount = members.Count;
        status.gpuState = failed >= 0 ? GpuUploadGpuState.Failed : isDone ? GpuUploadGpuState.Complete : GpuUploadGpuState.Pending;
        // Changed needs the whole sequence to be Complete. With one of two batches encoded it is
        // MayHaveChanged.
        status.contentState = status.encodedBatchCount == 0 ? GpuUploadContentState.Unchanged
            : status.state == GpuUploadSequenceState.Complete ? GpuUploadContentState.Changed : GpuUploadContentState.MayHaveChanged;
        status.flags = isDone ? SequenceStatusFlags.TargetLeasesReleased : 0;
        if (sequence.options == GpuUploadSequenceOptions.PublicationMarker)
            status.publicationState = status.state switch
            {
                GpuUploadSequenceState.Complete => GpuUploadPublicationState.Published,
                GpuUploadSequenceState.Open or GpuUploadSequenceState.Sealed => GpuUploadPublicationState.Pending,
                _ => GpuUploadPublicationState.Suppressed,
            };
        return GpuUploadError.None;
    }

    /// <param name="batches">How many batches it should have by now.</param>
    GpuUploadError FindOpenSequence(ulong serial, uint batches, out Sequence? sequence)
    {
        // On SequenceClosing and SequenceOrder the sequence is still handed out, so callers must
        // go by the error.
        if (!sequences.TryGetValue(serial, out sequence)) return Unknown(serial, GpuUploadError.SequenceNotFound);
        if (sequence.isSealed || sequence.isAborted) return GpuUploadError.SequenceClosing;
        return sequence.members.Count == batches ? GpuUploadError.None : GpuUploadError.SequenceOrder;
    }
}
