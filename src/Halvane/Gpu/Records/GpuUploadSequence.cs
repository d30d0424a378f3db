/*
 * Stands for a sequence whose operations are carried out in GpuUpload, to which it passes itself.
 * Being a class, it has one state for all who hold it, unlike the batch struct, whose copies can
 * differ.
 */
namespace Halvane;

/// <summary>Batches that the plug-in takes in their order and reports on as one.</summary>
public sealed class GpuUploadSequence : IDisposable
{
    internal ulong epoch, sessionGeneration;
    internal uint nextOrdinal;
    internal bool sealedForAdmission, closed;

    internal GpuUploadSequence(ulong serial, GpuUploadSequenceOptions options) => (Serial, Options) = (serial, options);

    public ulong Serial { get; }
    public GpuUploadSequenceOptions Options { get; }
    public bool IsOpen => GpuUpload.IsSequenceOpen(this);

    /// <inheritdoc cref="GpuUpload.TrySealSequence"/>
    public bool TrySeal(out GpuUploadError error) => GpuUpload.TrySealSequence(this, out error);

    public bool TryAbort(out GpuUploadError error) => GpuUpload.TryAbortSequence(this, out error);

    public bool TryGetStatus(out GpuUploadSequenceStatus status) => GpuUpload.TryGetSequenceStatus(this, out status);

    /// <summary>
    /// Each call goes on to CloseSequence; nothing here remembers an earlier one.
    /// </summary>
    public void Dispose() => GpuUpload.CloseSequence(this);
}
