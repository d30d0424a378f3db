/*
 * Gives callers a small handle to a batch that is built up in GpuUpload: it holds only a builder
 * number and a generation, and its members pass them on. Regions and markers are added first, then
 * Submit or RecordOnce hands the batch over with the slot that holds the data. Copies of the
 * struct name the same batch.
 */
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Uploads that go to the card together. Disposing one that was submitted does no harm.</summary>
public struct GpuUploadBatch : IDisposable
{
    internal int builder;
    internal ulong generation;

    public readonly bool IsValid => GpuUpload.IsBatchBuilding(this);

    public readonly bool TryAddRegion(GpuUploadTarget? target, in GpuUploadRegion region, out GpuUploadError error) =>
        GpuUpload.TryAddRegion(this, target, region, out error);

    /// <inheritdoc cref="GpuUpload.TryAddPublicationMarker"/>
    public readonly bool TryAddPublicationMarker(GpuUploadTarget? target, in GpuUploadRegion region, out GpuUploadError error) =>
        GpuUpload.TryAddPublicationMarker(this, target, region, out error);

    /// <inheritdoc cref="GpuUpload.Submit(GpuUploadBatch, ref GpuUploadSlot, int)"/>
    public readonly GpuUploadSubmitResult Submit(ref GpuUploadSlot slot, int writtenBytes) => GpuUpload.Submit(this, ref slot, writtenBytes);

    public readonly GpuUploadSubmitResult Submit(GpuUploadSequence? sequence, ref GpuUploadSlot slot, int writtenBytes) =>
        GpuUpload.Submit(this, sequence, ref slot, writtenBytes);

    /// <inheritdoc cref="GpuUpload.RecordOnce(GpuUploadBatch, ref GpuUploadSlot, int, CommandList)"/>
    public readonly GpuUploadRecordResult RecordOnce(ref GpuUploadSlot slot, int writtenBytes, CommandList commands) =>
        GpuUpload.RecordOnce(this, ref slot, writtenBytes, commands);

    public readonly GpuUploadRecordResult RecordOnce(GpuUploadSequence? sequence, ref GpuUploadSlot slot, int writtenBytes, CommandList commands) =>
        GpuUpload.RecordOnce(this, sequence, ref slot, writtenBytes, commands);

    /// <summary>
    /// Submit and RecordOnce are readonly and leave the handle filled, so the release also runs
    /// after them. The reset clears only this copy: another one keeps its builder and generation,
    /// and its IsValid still asks about the old batch.
    /// </summary>
    public void Dispose()
    {
        GpuUpload.ReleaseBatch(this);
        this = default;
    }
}
