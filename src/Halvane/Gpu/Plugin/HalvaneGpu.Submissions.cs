/*
 * Carries a batch from admission to its last status. CreateSubmission takes over the slot's memory
 * and leases the targets; the upload event copies the regions and sets a fence; PassFences ends
 * the leases once the card has passed it; the retire event cancels what was never uploaded. Events
 * find their submission by its serial, which travels as eventData. Memory must be given back once
 * and leases ended once on each of these paths, and the change away from Pending guards that.
 */
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;
using static Halvane.GpuUploadAbi;
using StagingPool = System.Buffers.ArrayPool<byte>;

namespace Halvane;

partial class HalvaneGpu
{
    sealed class Submission
    {
        public ulong serial;
        /// <summary>
        /// Still the caller's memory. Upload reads the regions from it again, after Check has
        /// tested them, so it must not change in between.
        /// </summary>
        public Memory<byte> batch;
        public required TargetRecord[] targets;
        /// <summary>The texels, until they were uploaded.</summary>
        public byte[]? memory;
        /// <summary>
        /// Set only when all regions were copied. Without it PassFences never sees the submission.
        /// </summary>
        public GpuFence? fence;
        public GpuUploadSubmissionState state = GpuUploadSubmissionState.Pending;
        public GpuUploadGpuState gpuState = GpuUploadGpuState.Pending;
        public GpuUploadContentState contentState;
        public GpuUploadError error;
        public int failedRegion = -1;
        public bool closeRequested, isRetired;

        /// <summary>
        /// The retire event and the fence may come in either order, so both are needed.
        /// </summary>
        public bool IsFinal => isRetired && gpuState != GpuUploadGpuState.Pending;

        public StatusFlags Flags => (memory is null ? StatusFlags.SourceConsumed : 0) | (closeRequested ? StatusFlags.CloseRequested : 0)
            | (isRetired ? StatusFlags.RetireObserved : 0);
    }

    public GpuUploadError CreateSubmission(Memory<byte> batch, out nint eventData, out ulong serial)
    {
        (eventData, serial) = (0, 0);
        // A reference into the batch, so a refusal is written where the caller can read it.
        ref var header = ref MemoryMarshal.AsRef<Batch>(batch.Span);
        var verdict = Check(batch.Span, header, out var sequence, out var joined);
        if (verdict.Error != GpuUploadError.None)
        {
            (header.resultCode, header.admissionStage, header.failedRegion) = verdict;
            counters.submissionsRejected++;
            if (verdict.Error == GpuUploadError.Backpressure) counters.backpressureCount++;
            return verdict.Error;
        }
        // The array now belongs to the submission, and ReleaseSlot no longer finds the slot.
        slots.Remove(header.slotId, out var memory);
        var submission = new Submission { serial = ++lastId, batch = batch, targets = joined, memory = memory };
        // One lease for each table entry, so a target listed twice gets two. EndLeases walks the
        // same array and takes both back.
        foreach (var target in joined) target.leases++;
        submissions[submission.serial] = submission;
        sequence?.Admit(submission, endsHere: (Regions(batch.Span)[^1].flags & RegionFlags.PublicationMarker) != 0);
        counters.submissionsAccepted++;
        (eventData, serial) = ((nint)submission.serial, submission.serial);
        return GpuUploadError.None;
    }

    /// <summary>
    /// Encoded is reported as Retired once the submission is final, while failed and cancelled ones
    /// keep their state. Reading a final status removes the submission and frees its place under
    /// MaxSubmissions, so a second call finds nothing.
    /// </summary>
    public GpuUploadError GetSubmissionStatus(ulong serial, ref SubmissionStatus status)
    {
        _ = Epoch;
        PassFences();
        if (!submissions.TryGetValue(serial, out var submission)) return Unknown(serial, GpuUploadError.SubmissionNotFound);
        status = new SubmissionStatus
        {
            structSize = SubmissionStatusSize,
            state = submission is { state: GpuUploadSubmissionState.Encoded, IsFinal: true } ? GpuUploadSubmissionState.Retired : submission.state,
            gpuState = submission.gpuState,
            contentState = submission.contentState,
            resultCode = submission.error,
            failedRegion = submission.failedRegion,
            flags = submission.Flags,
            serial = serial,
            graphicsDeviceEpoch = epoch,
        };
        // Whoever asked has seen the end of it.
        if (submission.IsFinal) submissions.Remove(serial);
        return GpuUploadError.None;
    }

    /// <summary>
    /// Only notes the wish. The submission becomes final through the retire event, after which
    /// closing it gives SubmissionClosing as well.
    /// </summary>
    public GpuUploadError CloseSubmission(nint eventData)
    {
        _ = Epoch;
        if (!submissions.TryGetValue((ulong)eventData, out var submission)) return Unknown((ulong)eventData, GpuUploadError.SubmissionNotFound);
        if (submission.closeRequested) return GpuUploadError.SubmissionClosing;
        submission.closeRequested = true;
        return GpuUploadError.None;
    }

    void Upload(int eventId, nint eventData)
    {
        if (FindForEvent(eventData) is not { } submission) return;
        // Past this test the memory is still there, because leaving Pending goes together with
        // giving it back.
        if (submission.state != GpuUploadSubmissionState.Pending)
        {
            counters.duplicateCallbacks++;
            return;
        }
        // What counts if the driver throws half-way.
        submission.state = GpuUploadSubmissionState.BackendFailed;
        submission.error = GpuUploadError.BackendFailed;
        submission.gpuState = GpuUploadGpuState.Failed;
        try
        {
            var regions = Regions(submission.batch.Span);
            for (var i = 0; i < regions.Length; i++)
            {
                // Set before the work, so that a lost target or an exception leaves the number of
                // the region it happened in.
                submission.failedRegion = i;
                var target = submission.targets[regions[i].targetIndex];
                if (!target.IsAlive) return;
                // Set before copying, since Copy may throw with some rows already written.
                submission.contentState = GpuUploadContentState.MayHaveChanged;
                Copy(regions[i], target.texture, submission.memory);
            }
            submission.fence = Gpu.Current.CreateFence();
            // The queue must have the order of the fences, because PassFences stops at the first
            // one not passed.
            inFlight.Enqueue(submission);
            (submission.state, submission.gpuState, submission.contentState) =
                (GpuUploadSubmissionState.Encoded, GpuUploadGpuState.Pending, GpuUploadContentState.Changed);
            (submission.error, submission.failedRegion) = (GpuUploadError.None, -1);
            counters.submissionsEncoded++;
        }
        finally
        {
            GiveBackMemory(submission);
            // Without a fence nothing else would end the leases; with one, PassFences does.
            if (submission.fence is null) EndLeases(submission);
        }
    }

    void Copy(in Region region, Texture texture, ReadOnlySpan<byte> source)
    {
        var texel = texture.Format.BytesPerTexel();
        var tight = region.width * texel;
        var rowPitch = region.sourceRowPitch == 0 ? tight : region.sourceRowPitch;
        var layerPitch = (int)LayerPitch(region, rowPitch);
        var area = new TextureRegion(region.destinationX, region.destinationY, region.width, region.height, region.baseLayer, region.mipLevel);
        for (var layer = 0; layer < region.layerCount; layer++)
        {
            var texels = source[(region.slotOffset + layer * layerPitch)..];
            var at = area with { Layer = region.baseLayer + layer };
            // With 4 bytes per texel, a pitch of 20 is 5 texels and the layer goes in one write. A
            // pitch of 18 is no whole number of texels, so each row is written alone. The slice
            // stops at the last row's texels, as its padding may lie outside the source.
            if (rowPitch % texel == 0) texture.Write(at, texels[..((region.height - 1) * rowPitch + tight)], rowPitch);
            // The driver counts the distance of rows in texels.
            else
                for (var y = 0; y < region.height; y++) texture.Write(at with { Y = at.Y + y, Height = 1 }, texels.Slice(y * rowPitch, tight));
        }
        // Texels without padding. Regions copied before a later one fails are counted too.
        counters.encodedPayloadBytes += (ulong)((long)tight * region.height * region.layerCount);
    }

    void Retire(int eventId, nint eventData)
    {
        if (FindForEvent(eventData) is not { } submission) return;
        if (submission.isRetired) counters.duplicateCallbacks++;
        submission.closeRequested = submission.isRetired = true;
        // An upload that ran has given back the memory itself, and its leases end there or at the
        // fence.
        if (submission.state != GpuUploadSubmissionState.Pending) return;
        // A recorded upload that nobody ran.
        (submission.state, submission.gpuState, submission.error) =
            (GpuUploadSubmissionState.Cancelled, GpuUploadGpuState.Unsupported, GpuUploadError.SubmissionClosing);
        GiveBackMemory(submission);
        EndLeases(submission);
    }

    /// <summary>The card passes fences in their order, so the first that isn't passed ends the search.</summary>
    void PassFences()
    {
        // After a change of device this empties the queue, so no fence of the old one is asked.
        _ = Epoch;
        while (inFlight.TryPeek(out var submission) && submission.fence!.IsPassed)
        {
            inFlight.Dequeue();
            submission.fence.Dispose();
            submission.gpuState = GpuUploadGpuState.Complete;
            EndLeases(submission);
        }
    }

    /// <summary>
    /// After a change of device the old submissions are gone, so their late events end up here as
    /// stale.
    /// </summary>
    Submission? FindForEvent(nint eventData)
    {
        _ = Epoch;
        var submission = submissions.GetValueOrDefault((ulong)eventData);
        if (submission is null) counters.staleCallbacks++;
        return submission;
    }

    /// <summary>
    /// Call it once for each submission: an array returned twice could be lent to two users. The
    /// null afterwards is what reports the source as consumed.
    /// </summary>
    static void GiveBackMemory(Submission submission)
    {
        StagingPool.Shared.Return(submission.memory!);
        submission.memory = null;
    }

    static void EndLeases(Submission submission)
    {
        foreach (var target in submission.targets) target.leases--;
    }
}
