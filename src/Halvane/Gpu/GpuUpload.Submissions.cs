/*
 * Turns a built batch and a filled slot into a submission of the plug-in. Submit and RecordOnce
 * both go through Admit, which checks batch, slot and ranges, writes the batch header and asks the
 * plug-in for a submission. Admission moves the builder from Building to Submitted and consumes
 * the slot; the upload event then carries the builder's route key into a command list. Submit runs
 * that event and the retire event at once, while a recording waits for CloseRecording to close the
 * submission and queue its retirement.
 */
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane;

// Handing batches over: to run at once, or with the caller's own commands.
public static partial class GpuUpload
{
    /// <summary>Uploads a batch now. The slot is taken unless the batch was refused; then the batch can be changed and submitted again.</summary>
    public static GpuUploadSubmitResult Submit(GpuUploadBatch batch, ref GpuUploadSlot slot, int writtenBytes)
    {
        var result = Admit(batch, ref slot, writtenBytes, out var builder);
        if (builder is null) return result;
        (builder.closing, builder.retireQueued) = (true, true);
        try
        {
            immediateCommandBuffer.Clear();
            // Both events carry the same key, and the upload must come before the retirement that
            // ends it.
            immediateCommandBuffer.Invoke(uploadEvent!, eventBase + GpuUploadAbi.UploadEvent, builder.routeKey);
            immediateCommandBuffer.Invoke(retireEvent!, eventBase + GpuUploadAbi.RetireEvent, builder.routeKey);
            Gpu.Current.Execute(immediateCommandBuffer);
            return result;
        }
        catch (Exception e)
        {
            zone.MeowErrorFormat("[GpuUpload] Upload failed: {0}", e);
            // Execution may have failed before the retire event was issued, so this closes the
            // submission and sets retireQueued by whether a new retire event went out.
            TryQueueCloseAndRetire(builder);
            // While the session lives, the batch stays admitted and keeps its ticket, with
            // BackendFailed added. Without a session the ticket is worthless, but the texels may
            // still have changed.
            return CanCallNative ? result with { Error = GpuUploadError.BackendFailed }
                : new(GpuUploadAdmission.SessionAbandoned, default, GpuUploadContentState.MayHaveChanged, AdmissionError);
        }
    }

    /// <summary>Makes the upload a part of the caller's commands. Run them once, then close the result.</summary>
    public static GpuUploadRecordResult RecordOnce(GpuUploadBatch batch, ref GpuUploadSlot slot, int writtenBytes, CommandList commands)
    {
        // Checked before Admit, so a missing list can't cost the caller the slot.
        ArgumentNullException.ThrowIfNull(commands);
        var result = Admit(batch, ref slot, writtenBytes, out var builder);
        if (builder is null) return new GpuUploadRecordResult { Admission = result.Admission, Error = result.Error };
        commands.Invoke(uploadEvent!, eventBase + GpuUploadAbi.UploadEvent, builder.routeKey);
        // Index and generation let the later calls find this builder again while it is still
        // submitted.
        return new GpuUploadRecordResult { builder = builder.index, generation = builder.generation, Admission = result.Admission, Ticket = result.Ticket };
    }

    public static bool IsRecordingValid(in GpuUploadRecordResult recording) => FindRecorded(recording) is not null;
    public static bool IsRecordingClosing(in GpuUploadRecordResult recording) => FindRecorded(recording) is { closing: true };

    /// <summary>The commands have run, or never will.</summary>
    public static void CloseRecording(in GpuUploadRecordResult recording)
    {
        // An unknown recording or a second close does nothing.
        if (FindRecorded(recording) is not { closing: false } builder) return;
        if (!submittedBuilders.Contains(builder)) submittedBuilders.Add(builder);
        // Set before the device check, whose event handlers could call back into this method.
        builder.closing = true;
        CheckDeviceEpoch();
        // Looked up again because the device check can end the session or replace the device, and
        // the submission with it.
        if (FindRecorded(recording) is not null) TryQueueCloseAndRetire(builder);
    }

    static BatchBuilder? FindRecorded(in GpuUploadRecordResult recording) => Find(recording.builder, recording.generation, BuilderState.Submitted);

    /// <returns>What became of the batch; with a builder, a submission that has yet to run.</returns>
    static GpuUploadSubmitResult Admit(GpuUploadBatch batch, ref GpuUploadSlot slot, int writtenBytes, out BatchBuilder? admitted)
    {
        admitted = null;
        // A default batch has generation 0 and is refused with the slot kept. Any other batch that
        // isn't found can't be retried, so its slot is given back.
        if (FindBuilding(batch) is not { } builder)
        {
            if (batch.generation == 0) return Refuse(GpuUploadError.InvalidArgument);
            ReleaseSlot(ref slot);
            return Abandon(GpuUploadError.InvalidArgument);
        }
        // This can notice a lost device and change the builder just found, so the state is looked
        // at before the error.
        TryBegin(out var error);
        if (builder.state != BuilderState.Building)
        {
            ReleaseSlot(ref slot);
            // A new device may already be adopted without error, leaving availabilityError at
            // None; DeviceLost then tells the caller why the batch is gone.
            return Abandon(availabilityError == GpuUploadError.None ? GpuUploadError.DeviceLost : availabilityError);
        }
        if (error != GpuUploadError.None) return Refuse(error);
        if (!IsSlotAcquired(slot)) return Refuse(GpuUploadError.SlotNotFound, GpuUploadAdmissionStage.Slot);
        // Negative counts must be refused here, because the cast below would turn -1 into a huge
        // size that every region fits. With 4096 bytes written, a region ending at 4096 passes and
        // one ending at 4097 is refused with its index.
        if (writtenBytes < 0 || writtenBytes > slot.Capacity) return Refuse(GpuUploadError.SourceOutOfRange, GpuUploadAdmissionStage.Slot);
        for (var i = 0; i < builder.regionCount; i++)
            if (builder.regionEnds[i] > (ulong)writtenBytes) return Refuse(GpuUploadError.SourceOutOfRange, GpuUploadAdmissionStage.Region, i);
        error = Serialize(builder, slot, writtenBytes);
        if (error != GpuUploadError.None) return Refuse(error);

        error = CreateSubmission(builder, out var ticket);
        // The state decides, not the error: Submitted takes the slot, Building means the plug-in
        // refused and the batch can be used again, and anything else means the session went away
        // during the call.
        switch (builder.state)
        {
            case BuilderState.Submitted:
                ConsumeSlot(ref slot);
                admitted = builder;
                return new(GpuUploadAdmission.Admitted, ticket, GpuUploadContentState.MayHaveChanged, GpuUploadError.None);
            case BuilderState.Building:
                return ReadRejection(builder, ref slot, error);
            default:
                ReleaseSlot(ref slot);
                return Abandon(error);
        }

        static GpuUploadSubmitResult Abandon(GpuUploadError error) => new(GpuUploadAdmission.SessionAbandoned, default, GpuUploadContentState.Unchanged, error);
    }

    /// <summary>
    /// A region of -1 means that no single region is to blame.
    /// </summary>
    static GpuUploadSubmitResult Refuse(GpuUploadError error, GpuUploadAdmissionStage stage = GpuUploadAdmissionStage.None, int region = -1) =>
        new(GpuUploadAdmission.NotAdmitted, default, GpuUploadContentState.Unchanged, error, stage, region);

    static GpuUploadError Serialize(BatchBuilder builder, in GpuUploadSlot slot, int writtenBytes)
    {
        if (builder.targetCount == 0 || builder.regionCount == 0) return GpuUploadError.InvalidArgument;
        // The batch holds the handles its targets had when they were added. A target that was
        // closed, moved to another device or given a new handle by a refresh no longer matches,
        // and the batch is stale.
        for (var i = 0; i < builder.targetCount; i++)
        {
            var target = builder.targets[i]!;
            if (target.State != GpuUploadTargetState.Active || target.closeRequested || target.epoch != deviceInfo.GraphicsDeviceEpoch
                || target.handle != builder.targetHandles[i])
                return GpuUploadError.TargetStale;
        }
        // Writes just the head of the blob; the offsets point to the target table right behind it
        // and to the region table. Sequence serial 0 stands for a batch without a sequence, and
        // failedRegion starts at -1 so that no region is blamed before the plug-in answers.
        MemoryMarshal.Write(builder.blob, new GpuUploadAbi.Batch
        {
            magic = GpuUploadAbi.Magic,
            abiMajor = GpuUploadAbi.Major,
            abiMinor = GpuUploadAbi.Minor,
            totalBytes = builder.TotalBytes,
            flags = builder.batchFlags,
            graphicsDeviceEpoch = deviceInfo.GraphicsDeviceEpoch,
            sequenceSerial = builder.sequence?.Serial ?? 0,
            sequenceOrdinal = builder.sequenceOrdinal,
            slotId = slot.id,
            slotGeneration = slot.generation,
            writtenBytes = writtenBytes,
            targetTableOffset = GpuUploadAbi.BatchSize,
            targetCount = builder.targetCount,
            regionTableOffset = builder.RegionTableOffset,
            regionCount = builder.regionCount,
            failedRegion = -1,
        });
        return GpuUploadError.None;
    }

    /// <summary>The builder's state tells the outcome: submitted, still building, or abandoned with the session.</summary>
    static GpuUploadError CreateSubmission(BatchBuilder builder, out GpuUploadTicket ticket)
    {
        ticket = default;
        var error = GpuUploadAbi.CreateSubmission(builder.blob.AsMemory(0, builder.TotalBytes), out builder.routeKey, out builder.serial, out var contractViolation);
        if (contractViolation)
        {
            // Set before the session is shut down, so that Admit sees an abandoned batch and not
            // one that may be submitted again.
            builder.state = BuilderState.Abandoned;
            DisableCorruptedSession(error);
        }
        // After an ordinary error the builder is left as it is, normally Building, and Admit goes
        // on to read the verdict.
        if (ObserveBackendError(error) != GpuUploadError.None) return error;
        ticket = new GpuUploadTicket(sessionGeneration, deviceInfo.GraphicsDeviceEpoch, builder.serial, builder.index, builder.generation);
        history[builder.serial] = new HistoryEntry();
        builder.state = BuilderState.Submitted;
        submittedBuilders.Add(builder);
        admittedSincePump++;
        return GpuUploadError.None;
    }

    /// <summary>The plug-in wrote its verdict into the head of the batch. One that doesn't fit the error isn't believed.</summary>
    static GpuUploadSubmitResult ReadRejection(BatchBuilder builder, ref GpuUploadSlot slot, GpuUploadError error)
    {
        ref readonly var header = ref MemoryMarshal.AsRef<GpuUploadAbi.Batch>(builder.blob);
        // With 3 regions, failedRegion may be -1 to 2. A verdict outside the ranges, or with
        // another result code than the call returned, counts as AbiMismatch, which stops further
        // calls to the plug-in.
        if (header.resultCode != error || header.admissionStage is < GpuUploadAdmissionStage.Layout or > GpuUploadAdmissionStage.Backend
            || header.failedRegion < -1 || header.failedRegion >= builder.regionCount)
            return Refuse(ObserveBackendError(GpuUploadError.AbiMismatch));
        // The plug-in doesn't know this slot, so it is dropped without a release call. After other
        // refusals the caller keeps it.
        if (header.admissionStage == GpuUploadAdmissionStage.Slot && error == GpuUploadError.SlotNotFound) ConsumeSlot(ref slot);
        return Refuse(error, header.admissionStage, header.failedRegion);
    }

    static void TryQueueCloseAndRetire(BatchBuilder builder)
    {
        if (!CanCallNative) return;
        var error = GpuUploadAbi.CloseSubmission(builder.routeKey);
        // The builder counts as submitted here but the plug-in has no such submission; the two no
        // longer agree, which ends the session.
        if (error == GpuUploadError.SubmissionNotFound)
        {
            DisableCorruptedSession(error);
            return;
        }
        ObserveBackendError(error);
        // SubmissionClosing means it was closed before, so just the retirement is missing.
        if (CanCallNative && error is GpuUploadError.None or GpuUploadError.SubmissionClosing) builder.retireQueued = QueueRetire(builder.routeKey);
    }

    static bool QueueRetire(nint routeKey)
    {
        try
        {
            // Clears what a failed attempt may have left, so that an old retire event isn't issued
            // again.
            retireCommandBuffer.Clear();
            retireCommandBuffer.Invoke(retireEvent!, eventBase + GpuUploadAbi.RetireEvent, routeKey);
            Gpu.Current.Execute(retireCommandBuffer);
            return true;
        }
        catch (Exception)
        {
            // The next pump tries again.
            return false;
        }
    }
}
