/*
 * Runs the GpuUpload API against a plug-in whose answers a test can replace, from single batches
 * to lost devices and a plug-in that contradicts itself. An upload registers a texture as a
 * target, begins a batch, adds regions, acquires a slot, fills it and submits both; m_host.Step
 * then advances frames, after which a ticket or sequence can tell the end. Register, Begin and
 * AcquireSlot assert their steps, while TryUpload walks the whole path and returns false at the
 * first refusal. The table s_lies supplies altered answers for that path.
 */
using Zarnock.Engine.Drawing;

namespace Halvane.Tests;

public sealed class GpuUploadTests : IDisposable
{
    readonly UploadHost m_host = new(tables: false);
    /// <summary>
    /// A texel of m_texture has 4 bytes, so 2 by 2 texels need 16; a texel of m_other has 1.
    /// </summary>
    readonly Texture m_texture = new(8, 8, layers: 2), m_other = new(4, 4, TextureFormat.R8);

    public void Dispose()
    {
        m_texture.Dispose();
        m_other.Dispose();
        m_host.Dispose();
    }

    static GpuUploadTarget Register(Texture texture)
    {
        Assert.True(GpuUpload.TryRegister(texture, out var target, out var error), error.ToString());
        return target!;
    }

    /// <summary>
    /// Regions keep the order given here, and FailedRegion in a result is an index into it. Without
    /// regions the batch is empty.
    /// </summary>
    static GpuUploadBatch Begin(params ReadOnlySpan<(GpuUploadTarget Target, GpuUploadRegion Region)> regions)
    {
        Assert.True(GpuUpload.TryBeginBatch(GpuUploadBatchOptions.None, out var batch, out _));
        foreach (var (target, region) in regions) Assert.True(batch.TryAddRegion(target, region, out var error), error.ToString());
        return batch;
    }

    /// <summary>Holds the numbers 0, 1, 2 and so on.</summary>
    static GpuUploadSlot AcquireSlot(int bytes)
    {
        Assert.True(GpuUpload.TryAcquireSlot(bytes, out var slot, out var error), error.ToString());
        // Each byte is its own offset, so a texel that is read back tells which source bytes it
        // came from.
        for (var i = 0; i < bytes; i++) slot.View.Span[i] = (byte)i;
        return slot;
    }

    static byte[] Read(Texture texture, TextureRegion region)
    {
        var texels = new byte[region.Width * region.Height * texture.Format.BytesPerTexel()];
        Gpu.Current.Read(texture, region, texels);
        return texels;
    }

    /// <summary>A whole upload, from the registration to the closed target. True when all of it went well.</summary>
    bool TryUpload()
    {
        // Each step needs what an earlier one produced, so the chain stops at the first refusal.
        // The 4 by 4 texels of 4 bytes fill the slot of 64, and the sequence, which has no marker,
        // must be sealed by hand.
        if (!GpuUpload.TryRegister(m_texture, out var target, out _) || !target!.TryRefresh(out _)
            || !GpuUpload.TryBeginBatch(GpuUploadBatchOptions.None, out var batch, out _)
            || !batch.TryAddRegion(target, GpuUploadRegion.ForLayers(0, 0, 1, 0, 0, 4, 4, 0), out _) || !GpuUpload.TryAcquireSlot(64, out var slot, out _)
            || !GpuUpload.TryCreateSequence(GpuUploadSequenceOptions.None, out var sequence, out _) || !batch.Submit(sequence, ref slot, 64).Succeeded
            || !sequence!.TrySeal(out _) || !sequence.TryGetStatus(out _))
            return false;
        sequence.Dispose();
        // These frames let the upload finish before the target closes; the one after that lets the
        // release be seen, on which the result depends.
        m_host.Step(2);
        target.Close();
        m_host.Step();
        return target.IsReleased && GpuUpload.TryGetStats(out _, out _);
    }

    [Fact]
    public void A_batch_reaches_all_its_targets_and_its_ticket_tells_the_end_once()
    {
        var (target, other) = (Register(m_texture), Register(m_other));
        // The second target joins when there is a region already; rows of the first lie apart.
        var batch = Begin((target, GpuUploadRegion.ForLayers(0, 1, 1, 2, 4, 1, 2, 0, 8)), (other, GpuUploadRegion.ForTexture2D(0, 1, 1, 3, 2, 12)),
            (target, GpuUploadRegion.ForLayers(0, 0, 2, 0, 0, 1, 1, 18)));
        // The first region reads 4 bytes at 0 and at 8 because of its row pitch of 8, the second 3
        // * 2 bytes from 12, and the third 4 bytes for each of two layers from 18, which ends at
        // 26. Layer 1 of the third therefore starts at 22.
        var slot = AcquireSlot(26);

        var result = batch.Submit(ref slot, 26);

        Assert.True(result.Succeeded, result.ToString());
        // Success uses up both: the slot is passed by reference and comes back invalid.
        Assert.False(slot.IsValid || batch.IsValid);
        Assert.Equal([0, 1, 2, 3, 8, 9, 10, 11], Read(m_texture, new(2, 4, 1, 2, Layer: 1)));
        Assert.Equal([12, 13, 14, 15, 16, 17], Read(m_other, new(1, 1, 3, 2)));
        Assert.Equal([22, 23, 24, 25], Read(m_texture, new(0, 0, 1, 1, Layer: 1)));
        m_host.Step();
        Assert.True(result.Ticket.TryGetStatus(out var status));
        Assert.Equal((GpuUploadSubmissionState.Retired, GpuUploadGpuState.Complete, true), (status.State, status.GpuState, status.RetireObserved));
        // The final status can be read once; after that the ticket knows nothing.
        Assert.False(result.Ticket.TryGetStatus(out _));
    }

    [Fact]
    public void A_refused_batch_keeps_its_slot_and_can_be_submitted_again()
    {
        var target = Register(m_texture);
        var batch = Begin((target, GpuUploadRegion.ForLayers(0, 0, 1, 0, 0, 2, 2, 0)), (target, GpuUploadRegion.ForLayers(0, 0, 1, 1, 1, 2, 2, 16)));
        var slot = AcquireSlot(32);

        // The second region ends at 16 + 2 * 2 * 4 = 32, so 31 bytes are one short. With 32 the
        // sources fit, and the check for overlap finds that both regions cover texel (1, 1).
        var tooShort = batch.Submit(ref slot, 31);
        var overlapping = batch.Submit(ref slot, 32);

        Assert.Equal((GpuUploadError.SourceOutOfRange, GpuUploadAdmissionStage.Region, 1), (tooShort.Error, tooShort.Stage, tooShort.FailedRegion));
        Assert.Equal((GpuUploadError.InvalidLayout, GpuUploadAdmissionStage.Overlap, 1), (overlapping.Error, overlapping.Stage, overlapping.FailedRegion));
        // A refusal before submission costs nothing: slot and batch stay usable, and uploads stay
        // on.
        Assert.True(slot.IsValid && batch.IsValid && GpuUpload.IsSupported);
        Assert.Equal(GpuUploadError.InvalidArgument, default(GpuUploadBatch).Submit(ref slot, 32).Error);
        batch.Dispose();
        batch = Begin((target, GpuUploadRegion.ForLayers(0, 0, 1, 0, 0, 2, 2, 0)));
        Assert.True(batch.Submit(ref slot, 32).Succeeded);
    }

    [Fact]
    public void A_recorded_upload_runs_with_the_commands_or_ends_cancelled()
    {
        var target = Register(m_other);
        var commands = new CommandList();
        var slot = AcquireSlot(16);
        // Recording only puts the copy into the command list; the step that follows shows that a
        // frame alone doesn't run it.
        var run = Begin((target, GpuUploadRegion.ForTexture2D(0, 0, 0, 4, 4, 0))).RecordOnce(ref slot, 16, commands);
        m_host.Step();
        Assert.True(run.Succeeded && run.IsValid);
        Assert.Equal(0, Read(m_other, new(1, 0, 1, 1))[0]);

        Gpu.Current.Execute(commands);
        m_host.Step();
        run.Close();

        Assert.Equal(1, Read(m_other, new(1, 0, 1, 1))[0]);
        Assert.False(run.IsValid);

        slot = AcquireSlot(16);
        var dropped = Begin((target, GpuUploadRegion.ForTexture2D(0, 0, 0, 4, 4, 0))).RecordOnce(ref slot, 16, new CommandList());
        // Taken before closing, so that it can tell the end of an upload whose commands never ran.
        var ticket = dropped.Ticket;
        dropped.Close();
        m_host.Step();
        Assert.True(ticket.TryGetStatus(out var status));
        Assert.Equal((GpuUploadSubmissionState.Cancelled, GpuUploadContentState.Unchanged), (status.State, status.ContentState));
        Assert.True(GpuUpload.IsSupported);
    }

    [Fact]
    public void An_upload_into_a_texture_that_is_gone_fails_alone()
    {
        var target = Register(m_texture);
        var batch = Begin((target, GpuUploadRegion.ForLayers(0, 0, 1, 0, 0, 2, 2, 0)));
        var slot = AcquireSlot(16);
        // Destroyed after the region was accepted, so the failure comes with the ticket. It can be
        // read without a step and names region 0.
        m_texture.DestroyNow();

        var ticket = batch.Submit(ref slot, 16).Ticket;

        Assert.True(ticket.TryGetStatus(out var status));
        Assert.Equal((GpuUploadSubmissionState.BackendFailed, GpuUploadContentState.Unchanged, 0), (status.State, status.ContentState, status.FailedRegion));
        Assert.True(GpuUpload.IsSupported);
        Assert.False(GpuUpload.TryRegister(m_texture, out _, out var error));
        Assert.Equal(GpuUploadError.InvalidArgument, error);
    }

    [Fact]
    public void A_texture_is_registered_once_until_its_target_is_released()
    {
        var target = Register(m_texture);
        Assert.False(GpuUpload.TryRegister(m_texture, out _, out var error));
        Assert.Equal(GpuUploadError.TargetBusy, error);
        target.Close();
        // With no upload under way the target is released at once, without a step, and the texture
        // can be registered again.
        Assert.True(target.IsReleased);
        Assert.Equal(GpuUploadTargetState.Active, Register(m_texture).State);
    }

    [Fact]
    public void A_full_pool_of_batches_holds_back()
    {
        // ToArray begins the batches here and only once; the lazy query would begin new ones at
        // each pass. These 64 use up the pool.
        var batches = Enumerable.Range(0, 64).Select(_ => Begin()).ToArray();
        Assert.False(GpuUpload.TryBeginBatch(GpuUploadBatchOptions.None, out _, out var error));
        Assert.Equal(GpuUploadError.Backpressure, error);
        batches[7].Dispose();
        Begin();
    }

    [Fact]
    public void After_a_lost_device_everything_old_is_stale_and_new_uploads_work()
    {
        var target = Register(m_texture);
        var batch = Begin((target, GpuUploadRegion.ForLayers(0, 0, 1, 0, 0, 2, 2, 0)));
        var slot = AcquireSlot(16);
        var ticket = batch.Submit(ref slot, 16).Ticket;
        var epochs = new List<ulong>();
        // The thrower comes first: the epoch must still reach the second handler, and the
        // exception is logged.
        GpuUpload.DeviceEpochChanged += _ => throw new InvalidOperationException("No.");
        GpuUpload.DeviceEpochChanged += epochs.Add;
        using var log = new LogCatcher();

        ((RecordingGpu)Gpu.Current).LoseContext();
        m_host.Step(2);

        Assert.Equal([GpuUpload.Info.GraphicsDeviceEpoch], epochs);
        Assert.StartsWith("[GpuUpload] DeviceEpochChanged handler failed: ", Assert.Single(log.Entries).Message);
        Assert.Equal(GpuUploadTargetState.Stale, target.State);
        Assert.False(ticket.TryGetStatus(out _));
        // This registers the same texture again although its old target was never closed: a stale
        // target no longer occupies it.
        Assert.True(TryUpload());

        ((RecordingGpu)Gpu.Current).LoseContext();
        // This loss is handled by a reset instead of by a step, and must leave uploads just as
        // usable.
        GpuUpload.ResetRuntime();
        Assert.True(TryUpload());
    }

    [Fact]
    public void A_sequence_takes_batches_until_its_marker_and_tells_of_them_together()
    {
        var target = Register(m_texture);
        var region = GpuUploadRegion.ForLayers(0, 0, 1, 0, 0, 2, 2, 0);
        // Without options the sequence is ended by a batch that carries a marker; with None it
        // takes no marker and is ended by TrySeal.
        Assert.True(GpuUpload.TryCreateSequence(out var sequence, out _));
        Assert.True(GpuUpload.TryCreateSequence(GpuUploadSequenceOptions.None, out var unmarked, out _));
        var last = Begin();
        Assert.True(last.TryAddPublicationMarker(target, region, out _));
        Assert.False(last.TryAddRegion(target, region, out var error));
        Assert.Equal(GpuUploadError.InvalidLayout, error);

        // The unmarked sequence refuses the marker but leaves the batch valid, as its submission
        // below shows. The false therefore comes from TrySeal: a sequence that has no batch yet
        // can't be sealed.
        Assert.Equal((GpuUploadError.InvalidArgument, false), (Submit(last, unmarked), last.IsValid && unmarked!.TrySeal(out _)));
        Assert.Equal(GpuUploadError.None, Submit(Begin((target, region)), sequence));
        // The marker is still missing, so sealing fails. The batch that carries it closes the
        // sequence, and a later batch is refused.
        Assert.False(sequence!.TrySeal(out _));
        Assert.Equal(GpuUploadError.None, Submit(last, sequence));
        Assert.Equal((GpuUploadError.InvalidArgument, false), (Submit(Begin((target, region)), sequence), sequence.IsOpen));
        m_host.Step();
        Assert.True(sequence.TryGetStatus(out var status));
        Assert.Equal((GpuUploadSequenceState.Complete, GpuUploadPublicationState.Published, 2), (status.State, status.PublicationState, status.EncodedBatchCount));

        Assert.Equal(GpuUploadError.None, Submit(Begin((target, region)), unmarked));
        Assert.True(unmarked!.TryGetStatus(out status));
        Assert.Equal((GpuUploadSequenceState.Open, GpuUploadPublicationState.None, 1), (status.State, status.PublicationState, status.AdmittedBatchCount));
        Assert.True(unmarked.TrySeal(out _));
        // Once sealed, a sequence can no longer be aborted.
        Assert.False(unmarked.TryAbort(out error));
        Assert.Equal(GpuUploadError.SequenceClosing, error);
        unmarked.Dispose();
        Assert.False(unmarked.TryGetStatus(out _));

        ((RecordingGpu)Gpu.Current).LoseContext();
        m_host.Step();
        Assert.False(sequence.TryGetStatus(out _));
        Assert.True(GpuUpload.IsSupported);

        static GpuUploadError Submit(GpuUploadBatch batch, GpuUploadSequence? sequence)
        {
            var slot = AcquireSlot(16);
            return batch.Submit(sequence, ref slot, 16).Error;
        }
    }

    [Fact]
    public void A_frame_without_uploads_calls_nothing()
    {
        Assert.True(TryUpload());
        m_host.Step();
        // Counted when the upload has ended and one more frame has passed; from here on, idle
        // frames must leave the counter alone.
        var calls = m_host.Plugin.Calls;
        m_host.Step(3);
        Assert.Equal(calls, m_host.Plugin.Calls);
    }

    /// <summary>By operation, ways to answer that no honest plug-in has.</summary>
    public static TheoryData<string, int> Lies => new(s_lies.SelectMany(static lie => Enumerable.Range(0, lie.Value.Length).Select(i => (lie.Key, i))));

    /// <summary>
    /// Keyed by plug-in operation. A function gets the arguments with the honest out values in
    /// place and either alters one of them or leaves them and returns a wrong error code. Examples
    /// are a slot of 63 bytes where 64 were asked for, and a pool of 4 nodes with 1 free and 4 in
    /// flight.
    /// </summary>
    static readonly Dictionary<string, Func<object?[], object?>[]> s_lies = new()
    {
        [nameof(IHalvaneGpu.GetDeviceInfo)] =
        [
            Change<GpuUploadAbi.DeviceInfo>(1, (ref i) => i.abiMinor = 1), Change<GpuUploadAbi.DeviceInfo>(1, (ref i) => i.contractFingerprint = 0),
            Change<GpuUploadAbi.DeviceInfo>(1, (ref i) => i.renderer = GpuRenderer.OpenGL), Change<GpuUploadAbi.DeviceInfo>(1, (ref i) => i.eventCount = 3),
        ],
        [nameof(IHalvaneGpu.QuerySupport)] =
        [
            Change<GpuUploadAbi.SupportInfo>(1, (ref i) => i.stagingRowPitchAlignment = 3), Change<GpuUploadAbi.SupportInfo>(1, (ref i) => i.bytesPerBlock = 3),
            Change<GpuUploadAbi.SupportInfo>(1, (ref i) => i.flags |= GpuUploadSupportFlags.WholeMipOnly),
        ],
        [nameof(IHalvaneGpu.RegisterTarget)] = [Change<GpuUploadAbi.TargetHandle>(1, (ref h) => h.reserved = 1), _ => (GpuUploadError)30, _ => GpuUploadError.TargetBusy],
        [nameof(IHalvaneGpu.RefreshTarget)] = [Change<GpuUploadAbi.TargetHandle>(2, (ref h) => h.generation++), Change<GpuUploadAbi.TargetHandle>(2, (ref h) => h.token++)],
        [nameof(IHalvaneGpu.GetTargetStatus)] = [Change<GpuUploadAbi.TargetStatus>(1, (ref s) => s.generation++)],
        [nameof(IHalvaneGpu.AcquireSlot)] = [Change<Memory<byte>>(3, (ref m) => m = m[..63]), Change<uint>(2, (ref generation) => generation = 0)],
        [nameof(IHalvaneGpu.CreateSubmission)] = [Change<nint>(1, (ref data) => data = 0), _ => (GpuUploadError)(-1)],
        [nameof(IHalvaneGpu.GetSubmissionStatus)] =
        [
            Change<GpuUploadAbi.SubmissionStatus>(1, (ref s) => s.contentState = GpuUploadContentState.Unchanged),
            Change<GpuUploadAbi.SubmissionStatus>(1, (ref s) => s.state = GpuUploadSubmissionState.Pending),
            Change<GpuUploadAbi.SubmissionStatus>(1, (ref s) => s.flags = GpuUploadAbi.StatusFlags.RetireObserved),
            Change<GpuUploadAbi.SubmissionStatus>(1, (ref s) => s.serial++),
            _ => GpuUploadError.SubmissionNotFound,
        ],
        [nameof(IHalvaneGpu.CreateSequence)] = [Change<ulong>(1, (ref serial) => serial = 0)],
        [nameof(IHalvaneGpu.GetSequenceStatus)] =
        [
            Change<GpuUploadAbi.SequenceStatus>(1, (ref s) => s.admittedBatchCount = 2), Change<GpuUploadAbi.SequenceStatus>(1, (ref s) => s.encodedBatchCount = 0),
            Change<GpuUploadAbi.SequenceStatus>(1, (ref s) => s.publicationState = GpuUploadPublicationState.Published),
            Change<GpuUploadAbi.SequenceStatus>(1, (ref s) => s.state = GpuUploadSequenceState.Failed),
        ],
        [nameof(IHalvaneGpu.GetStats)] = [Change<GpuUploadAbi.Stats>(0, (ref s) => (s.poolNodes, s.poolNodesFree, s.poolNodesInFlight) = (4, 1, 4))],
    };

    /// <summary>
    /// Takes the answer by reference, because a change to a struct passed by value would be lost
    /// with the copy.
    /// </summary>
    delegate void Lie<T>(ref T answer);

    /// <summary>
    /// Builds a function for the table: argument is the index of the out value to alter. It returns
    /// None, so that the altered answer passes for a success.
    /// </summary>
    static Func<object?[], object?> Change<T>(int argument, Lie<T> lie) => arguments =>
    {
        // Unboxing copies the value, so the altered copy has to be put back into the array
        // afterwards.
        var answer = (T)arguments[argument]!;
        lie(ref answer);
        arguments[argument] = answer;
        return GpuUploadError.None;
    };

    [Theory, MemberData(nameof(Lies))]
    public void A_lie_switches_uploads_off_for_good(string operation, int lie)
    {
        using var log = new LogCatcher();
        // Only the one operation lies; the others give their honest result, so TryUpload gets as
        // far as the lie.
        m_host.Plugin.Answer = (name, arguments, result) => name == operation ? s_lies[operation][lie](arguments) : result;

        Assert.False(TryUpload());

        Assert.False(GpuUpload.IsSupported);
        // Honest answers come too late: neither frames nor a new upload may call the plug-in
        // again.
        m_host.Plugin.Answer = static (_, _, result) => result;
        var calls = m_host.Plugin.Calls;
        m_host.Step(2);
        Assert.False(TryUpload());
        Assert.Equal(calls, m_host.Plugin.Calls);
    }

    [Fact]
    public void A_plugin_that_throws_at_everything_is_left_alone()
    {
        // The registered target gives the pump something to ask about, as a frame without uploads
        // calls nothing.
        Register(m_texture);
        using var log = new LogCatcher();
        m_host.Plugin.Answer = static (_, _, _) => throw new InvalidOperationException("No.");
        m_host.Step();
        Assert.StartsWith("[GpuUpload] Automatic pump failed: ", Assert.Single(log.Entries).Message);

        m_host.Plugin.Answer = static (_, _, result) => result;
        var calls = m_host.Plugin.Calls;
        m_host.Step(2);
        Assert.False(TryUpload());
        Assert.Equal((calls, false), (m_host.Plugin.Calls, GpuUpload.IsSupported));
    }

    [Fact]
    public void A_plugin_that_is_late_or_loses_the_device_gets_another_chance()
    {
        // The lambda captures this variable, so each assignment below changes what GetDeviceInfo
        // answers; None lets the real result through.
        var answer = GpuUploadError.NotInitialized;
        m_host.Plugin.Answer = (name, _, result) => name == nameof(IHalvaneGpu.GetDeviceInfo) && answer != GpuUploadError.None ? answer : result;
        Assert.False(TryUpload());
        Assert.Equal(GpuUploadError.NotInitialized, GpuUpload.AvailabilityError);
        // A further frame with the plug-in still late must not turn the delay into a lasting
        // failure.
        m_host.Step();
        answer = GpuUploadError.None;
        Assert.True(TryUpload());

        answer = GpuUploadError.DeviceLost;
        m_host.Step();
        Assert.False(TryUpload());
        answer = GpuUploadError.None;
        Assert.True(TryUpload());
    }
}
