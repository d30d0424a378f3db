/*
 * Hands out memory slots of the plug-in and remembers which ones callers still hold. A slot is
 * named by id, slot generation and session generation, so one from an earlier session is not
 * mistaken for a current one. It leaves the set through ReleaseSlot, which tells the plug-in, or
 * through ConsumeSlot, which doesn't.
 */
namespace Halvane;

// Memory of the plug-in that callers write texels into.
public static partial class GpuUpload
{
    /// <summary>The slots that callers hold.</summary>
    static readonly HashSet<(uint Id, uint Generation)> acquiredSlots = [];

    public static int SlotCapacityBytes => deviceInfo.SlotBytes;

    public static bool TryAcquireSlot(int minimumBytes, out GpuUploadSlot slot, out GpuUploadError error)
    {
        slot = default;
        error = GpuUploadError.InvalidArgument;
        // With 0 bytes TryBegin isn't reached, so InvalidArgument stands; otherwise TryBegin sets
        // the error.
        if (minimumBytes < 1 || !TryBegin(out error)) return false;
        error = GpuUploadAbi.AcquireSlot(minimumBytes, out var id, out var generation, out var mapped, out var contractViolation);
        if (contractViolation)
        {
            // The slot goes back first, while the session can still be called.
            GpuUploadAbi.ReleaseSlot(id, generation);
            DisableCorruptedSession(error);
        }
        if (ObserveBackendError(error) != GpuUploadError.None) return false;
        acquiredSlots.Add((id, generation));
        slot = new GpuUploadSlot(id, generation, sessionGeneration, mapped);
        return true;
    }

    /// <summary>Gives a slot back, and does nothing for one that a submission took.</summary>
    public static void ReleaseSlot(ref GpuUploadSlot slot)
    {
        var released = slot;
        slot = default;
        // A second copy of a released slot ends here, because its pair has left the set.
        if (released.sessionGeneration != sessionGeneration || !acquiredSlots.Remove((released.id, released.generation))) return;
        var error = GpuUploadAbi.ReleaseSlot(released.id, released.generation);
        // Observing NotInitialized would switch uploads off.
        if (error != GpuUploadError.NotInitialized) ObserveBackendError(error);
    }

    public static bool IsSlotAcquired(in GpuUploadSlot slot) =>
        slot.generation != 0 && slot.sessionGeneration == sessionGeneration && acquiredSlots.Contains((slot.id, slot.generation));

    /// <summary>The slot belongs to a submission now.</summary>
    static void ConsumeSlot(ref GpuUploadSlot slot)
    {
        acquiredSlots.Remove((slot.id, slot.generation));
        slot = default;
    }
}
