/*
 * Carries the numbers that identify a submission to GpuUpload; two tickets are equal only when all
 * five match.
 */
namespace Halvane;

/// <summary>Names a submission, to ask later what became of it.</summary>
public readonly record struct GpuUploadTicket
{
    internal readonly ulong sessionGeneration, epoch, builderGeneration;
    internal readonly int builder;

    internal GpuUploadTicket(ulong sessionGeneration, ulong epoch, ulong serial, int builder, ulong builderGeneration) =>
        (this.sessionGeneration, this.epoch, Serial, this.builder, this.builderGeneration) = (sessionGeneration, epoch, serial, builder, builderGeneration);

    public ulong Serial { get; }
    /// <summary>
    /// Tells only that the ticket was filled in, not how the submission fares. Builder 0 passes, so
    /// a default ticket is rejected by its zero serial and generations.
    /// </summary>
    public bool IsValid => sessionGeneration != 0 && Serial != 0 && builder >= 0 && builderGeneration != 0;

    /// <inheritdoc cref="GpuUpload.TryGetStatus"/>
    public bool TryGetStatus(out GpuUploadStatus status) => GpuUpload.TryGetStatus(this, out status);
}
