/*
 * Copies the plug-in's counters into a value that no longer changes, so two readings can be
 * compared to see what happened in between.
 */
namespace Halvane;

/// <summary>What the plug-in has counted since it was made, and the memory that it holds now.</summary>
public readonly record struct GpuUploadStats(ulong SubmissionsAccepted, ulong SubmissionsRejected, ulong SubmissionsEncoded, ulong DuplicateCallbacks,
    ulong StaleCallbacks, ulong BackpressureCount, ulong EncodedPayloadBytes, ulong PoolNodes, ulong PoolNodesFree, ulong PoolNodesInFlight,
    ulong PoolStagingCapacityBytes, ulong PoolStagingFreeBytes, ulong PoolStagingInFlightBytes)
{
    /// <summary>
    /// All thirteen arguments are ulong and go by position: the order must match the record's
    /// parameters, since the compiler can't notice a swap.
    /// </summary>
    internal GpuUploadStats(in GpuUploadAbi.Stats stats) : this(stats.submissionsAccepted, stats.submissionsRejected, stats.submissionsEncoded,
        stats.duplicateCallbacks, stats.staleCallbacks, stats.backpressureCount, stats.encodedPayloadBytes, stats.poolNodes, stats.poolNodesFree,
        stats.poolNodesInFlight, stats.poolStagingCapacityBytes, stats.poolStagingFreeBytes, stats.poolStagingInFlightBytes)
    { }
}
