/*
 * Holds the switches of a new batch, which TryBeginBatch turns into batch flags.
 */
namespace Halvane;

[Flags]
public enum GpuUploadBatchOptions
{
    None = 0,
    ObserveSharedGlErrors = 1,
}
