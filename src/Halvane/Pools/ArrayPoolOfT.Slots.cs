using System.Runtime.CompilerServices;

namespace Halvane;

public static partial class ArrayPool<T>
{
    /// <summary>
    /// What one thread keeps for itself. Only that thread moves arrays in and out, so it needs no atomic exchange. The trimmer takes
    /// whole slots away; an owner that was just using one finishes on the detached slot, and nobody else ever looks into that.
    /// </summary>
    sealed class LocalCache
    {
        internal readonly Thread owner = Thread.CurrentThread;
        internal LocalSlots slots;
    }

    [InlineArray(BucketCount)]
    struct LocalSlots
    {
        LocalSlot? first;
    }

    sealed class LocalSlot
    {
        internal T[]? array;

        /// <summary>Counts puts and takes. Written by the owner alone; the trimmer only asks whether it moved.</summary>
        internal int activity;

        internal int observedActivity;
        internal uint observedAt;
        internal bool observed;
    }
}
