/*
 * Creates ordered groups of batches and follows them until they are closed. Submit and RecordOnce
 * first tie a batch to its sequence with TryJoin, then use the ordinary submission, and settle the
 * outcome in CompleteAdmission, which moves the ordinal on or unties the batch. A sequence stops
 * taking batches through a marker, TrySealSequence, an abort or an answer of the plug-in;
 * sealedForAdmission records that and is never taken back here. CloseSequence ends the handle for
 * good.
 */
using Zarnock.Engine.Drawing;

namespace Halvane;

// Batches that belong together: the plug-in takes them in their order and reports on them as one.
public static partial class GpuUpload
{
    /// <summary>
    /// Holds sequences that aren't closed, so that InvalidateSequences can reach the handles
    /// callers still keep.
    /// </summary>
    static readonly List<GpuUploadSequence> sequences = [];

    public static bool TryCreateSequence(out GpuUploadSequence? sequence, out GpuUploadError error) =>
        TryCreateSequence(GpuUploadSequenceOptions.PublicationMarker, out sequence, out error);

    public static bool TryCreateSequence(GpuUploadSequenceOptions options, out GpuUploadSequence? sequence, out GpuUploadError error)
    {
        sequence = null;
        if (!TryBegin(out error)) return false;
        // Set ahead of the range check, so that unknown options return it; the plug-in's answer
        // replaces it later.
        error = GpuUploadError.InvalidArgument;
        if (options is < 0 or > GpuUploadSequenceOptions.PublicationMarker) return false;
        var descriptor = new GpuUploadAbi.SequenceDesc { flags = options, graphicsDeviceEpoch = deviceInfo.GraphicsDeviceEpoch };
        error = GpuUploadAbi.CreateSequence(ref descriptor, out var serial, out var contractViolation);
        if (contractViolation) DisableCorruptedSession(error);
        if (ObserveBackendError(error) != GpuUploadError.None) return false;
        // The epoch and session generation are kept with the handle, and IsOfSession compares
        // both. A handle from an earlier device or session is thereby refused, even if its serial
        // is in use again.
        sequence = new GpuUploadSequence(serial, options) { epoch = deviceInfo.GraphicsDeviceEpoch, sessionGeneration = sessionGeneration };
        sequences.Add(sequence);
        return true;
    }

    /// <summary>
    /// Open asks for more than live: a sealed sequence can still be queried, aborted and closed,
    /// but takes no more batches.
    /// </summary>
    public static bool IsSequenceOpen(GpuUploadSequence? sequence) => IsSequenceLive(sequence) && !sequence!.sealedForAdmission;

    /// <summary>Submits a batch as the sequence's next.</summary>
    public static GpuUploadSubmitResult Submit(GpuUploadBatch batch, GpuUploadSequence? sequence, ref GpuUploadSlot slot, int writtenBytes)
    {
        if (!TryJoin(batch, sequence)) return Refuse(GpuUploadError.InvalidArgument);
        // Read before submitting, since an admitted batch need not be found among those being
        // built afterwards. TryJoin has just found the builder, so it isn't null here.
        var endsHere = FindBuilding(batch)!.publicationMarkerAdded;
        var result = Submit(batch, ref slot, writtenBytes);
        CompleteAdmission(batch, sequence!, endsHere, result.Admission, result.Error);
        return result;
    }

    public static GpuUploadRecordResult RecordOnce(GpuUploadBatch batch, GpuUploadSequence? sequence, ref GpuUploadSlot slot, int writtenBytes, CommandList commands)
    {
        // Throws before TryJoin, so a missing command list leaves the batch untied.
        ArgumentNullException.ThrowIfNull(commands);
        if (!TryJoin(batch, sequence)) return new GpuUploadRecordResult { Error = GpuUploadError.InvalidArgument };
        var endsHere = FindBuilding(batch)!.publicationMarkerAdded;
        var result = RecordOnce(batch, ref slot, writtenBytes, commands);
        CompleteAdmission(batch, sequence!, endsHere, result.Admission, result.Error);
        return result;
    }

    /// <summary>Adds the region that ends a sequence: alone in its batch, one slice and layer, its rows right after each other.</summary>
    public static bool TryAddPublicationMarker(GpuUploadBatch batch, GpuUploadTarget? target, in GpuUploadRegion region, out GpuUploadError error)
    {
        error = AdmissionError;
        if (!CanAdmitNewWork) return false;
        error = GpuUploadError.InvalidLayout;
        // One comparison proves all rows tight: the layer pitch is at least the image pitch, and
        // that at least the row pitch times the rows. With 2 rows of 24 bytes it must be 48; a row
        // pitch of 32 already makes it 64. Other layout errors, a null target among them, come
        // back as InvalidLayout too.
        if (region is not { Depth: 1, LayerCount: 1 } || !TryGetRegionLayout(target, region, out var layout, out _)
            || layout.SourceLayerPitch != layout.RowBytes * (ulong)layout.BlockRows)
            return false;
        if (!TryAddRegion(batch, target, region, out error)) return false;
        var builder = FindBuilding(batch)!;
        builder.publicationMarkerAdded = true;
        // TryAddRegion has just appended the region, so it is the last. That it is also the
        // batch's only one is checked in TryJoin, which refuses the batch if others were added
        // before or after it.
        builder.Regions[builder.regionCount - 1].flags = GpuUploadAbi.RegionFlags.PublicationMarker;
        return true;
    }

    /// <summary>Ends a sequence without a marker.</summary>
    public static bool TrySealSequence(GpuUploadSequence? sequence, out GpuUploadError error)
    {
        TryBegin(out _);
        error = GpuUploadError.InvalidArgument;
        // Ordinals start at 0 and move on by one per admitted batch, so nextOrdinal is also the
        // number of batches the plug-in should expect. An empty sequence can't be sealed, nor can
        // one that is to end with a marker.
        return IsSequenceOpen(sequence) && sequence is { Options: GpuUploadSequenceOptions.None, nextOrdinal: > 0 }
            && TryEndAdmission(sequence, GpuUploadAbi.SealSequence(sequence.Serial, (int)sequence.nextOrdinal), out error);
    }

    public static bool TryAbortSequence(GpuUploadSequence? sequence, out GpuUploadError error)
    {
        TryBegin(out _);
        error = GpuUploadError.InvalidArgument;
        // Live is enough here, so a sequence that is already sealed can still be aborted.
        return IsSequenceLive(sequence) && TryEndAdmission(sequence!, GpuUploadAbi.AbortSequence(sequence!.Serial), out error);
    }

    public static bool TryGetSequenceStatus(GpuUploadSequence? sequence, out GpuUploadSequenceStatus status)
    {
        status = default;
        TryBegin(out _);
        if (!IsSequenceLive(sequence)) return false;
        GpuUploadAbi.SequenceStatus answer = default;
        var error = GpuUploadAbi.GetSequenceStatus(sequence!.Serial, ref answer);
        if (error == GpuUploadError.None && !IsBelievable(answer, sequence)) error = GpuUploadError.AbiMismatch;
        if (ObserveBackendError(error) != GpuUploadError.None) return false;
        status = new GpuUploadSequenceStatus(answer);
        // The plug-in may have ended the sequence by itself, for example after a failure. The |=
        // only ever seals, so a later answer of Open wouldn't reopen it.
        sequence.sealedForAdmission |= status.State != GpuUploadSequenceState.Open;
        return true;
    }

    public static void CloseSequence(GpuUploadSequence? sequence)
    {
        // Closing twice, or closing a sequence that InvalidateSequences has ended, does nothing.
        if (sequence is null or { closed: true }) return;
        TryBegin(out _);
        // An open sequence is aborted before it is closed. Liveness is asked again for the second
        // call, because the answer to the first may have ended the session. The handle is closed
        // on this side even if the plug-in can't be called.
        if (IsSequenceOpen(sequence)) Ask(GpuUploadAbi.AbortSequence(sequence.Serial));
        if (IsSequenceLive(sequence)) Ask(GpuUploadAbi.CloseSequence(sequence.Serial));
        sequence.sealedForAdmission = sequence.closed = true;
        sequences.Remove(sequence);

        static void Ask(GpuUploadError error)
        {
            // These two say that the plug-in has already let go of the sequence or is doing so,
            // which is no failure when closing.
            if (error is not (GpuUploadError.SequenceNotFound or GpuUploadError.SequenceClosing)) ObserveBackendError(error);
        }
    }

    static bool IsSequenceLive(GpuUploadSequence? sequence) => IsOfSession(sequence) && CanCallNative;

    static bool IsOfSession(GpuUploadSequence? sequence) =>
        sequence is { closed: false } && sequence.sessionGeneration == sessionGeneration && sequence.epoch == deviceInfo.GraphicsDeviceEpoch;

    static void InvalidateSequences()
    {
        // Marks the handles and not just the list: callers still hold them, and closed is what
        // makes IsOfSession refuse them.
        foreach (var sequence in sequences) sequence.sealedForAdmission = sequence.closed = true;
        sequences.Clear();
    }

    /// <summary>
    /// Ties a batch that is still being built to the sequence and gives it the next ordinal,
    /// without moving that on. A batch belongs to one sequence at most. The upper limit keeps
    /// nextOrdinal from wrapping to 0.
    /// </summary>
    static bool TryJoin(GpuUploadBatch batch, GpuUploadSequence? sequence)
    {
        if (FindBuilding(batch) is not { sequence: null } builder || !IsOfSession(sequence)) return false;
        if (sequence is not { sealedForAdmission: false, nextOrdinal: < uint.MaxValue }) return false;
        // A marker needs a sequence made for one, and a batch with nothing else in it.
        if (builder.publicationMarkerAdded && (sequence.Options != GpuUploadSequenceOptions.PublicationMarker || builder is not { targetCount: 1, regionCount: 1 }))
            return false;
        (builder.sequence, builder.sequenceOrdinal) = (sequence, sequence.nextOrdinal);
        return true;
    }

    static void CompleteAdmission(GpuUploadBatch batch, GpuUploadSequence sequence, bool endsHere, GpuUploadAdmission admission, GpuUploadError error)
    {
        if (admission == GpuUploadAdmission.NotAdmitted)
        {
            // Untied, the batch can be submitted again, as TryJoin accepts only one without a
            // sequence. The ordinal wasn't used: if batch 2 is refused, the next to join gets 2
            // again, so no gap arises.
            if (FindBuilding(batch) is { } builder) (builder.sequence, builder.sequenceOrdinal) = (null, 0);
            sequence.sealedForAdmission |= error == GpuUploadError.SequenceClosing;
            return;
        }
        // Any other admission uses up the ordinal, even if the result carries an error.
        sequence.nextOrdinal++;
        sequence.sealedForAdmission |= endsHere;
    }

    static bool TryEndAdmission(GpuUploadSequence sequence, GpuUploadError answer, out GpuUploadError error)
    {
        error = answer;
        // SequenceClosing seals the sequence as success does, but still returns false, and isn't
        // reported as an error of the session.
        if (error is GpuUploadError.None or GpuUploadError.SequenceClosing) sequence.sealedForAdmission = true;
        else ObserveBackendError(error);
        return error == GpuUploadError.None;
    }

    /// <summary>
    /// Checks the counts against each other before a status is given out: encoded can't exceed
    /// consumed, nor consumed exceed admitted. With 3 admitted and 2 consumed, 3 encoded are
    /// refused. A publication state other than None must go with the PublicationMarker option, and
    /// None with its absence.
    /// </summary>
    static bool IsBelievable(in GpuUploadAbi.SequenceStatus s, GpuUploadSequence sequence)
    {
        var (expected, admitted) = (s.expectedBatchCount, s.admittedBatchCount);
        if (s.structSize != GpuUploadAbi.SequenceStatusSize || s.serial != sequence.Serial || s.graphicsDeviceEpoch != sequence.epoch
            || !GpuUploadAbi.IsKnown(s.resultCode) || s.failedBatch < -1 || s.failedBatch >= admitted || s.failedRegion < -1
            || s.gpuState is < GpuUploadGpuState.Unsupported or > GpuUploadGpuState.Failed
            || s.contentState is < GpuUploadContentState.Unchanged or > GpuUploadContentState.MayHaveChanged || (uint)s.flags > 3
            || s.publicationState is < GpuUploadPublicationState.None or > GpuUploadPublicationState.Unknown
            || s.sourceConsumedBatchCount > admitted || s.encodedBatchCount > s.sourceConsumedBatchCount
            || Math.Max(Math.Max(s.gpuTerminalBatchCount, s.retiredBatchCount), expected) > admitted
            || s.publicationState != GpuUploadPublicationState.None != (sequence.Options == GpuUploadSequenceOptions.PublicationMarker))
            return false;

        var isClean = s is { resultCode: GpuUploadError.None, failedBatch: -1, failedRegion: -1 };
        var isWaiting = s.publicationState is GpuUploadPublicationState.None or GpuUploadPublicationState.Pending;
        // The expected count is 0 while the sequence is open and equals the admitted count in the
        // other states. Failed and Aborted may have both at 0, but Sealed and Complete may not.
        // Complete also needs every expected batch encoded and, where there is a marker, its
        // publication done.
        return s.state switch
        {
            GpuUploadSequenceState.Open => isClean && isWaiting && expected == 0,
            GpuUploadSequenceState.Sealed => isClean && isWaiting && expected != 0 && expected == admitted,
            GpuUploadSequenceState.Failed => s.resultCode != GpuUploadError.None && expected == admitted && s.publicationState != GpuUploadPublicationState.Pending,
            GpuUploadSequenceState.Aborted => isClean && expected == admitted
                && s.publicationState is GpuUploadPublicationState.None or GpuUploadPublicationState.Suppressed,
            GpuUploadSequenceState.Complete => isClean && expected != 0 && expected == admitted && expected == s.encodedBatchCount
                && s.publicationState is GpuUploadPublicationState.None or GpuUploadPublicationState.Published,
            _ => false,
        };
    }
}
