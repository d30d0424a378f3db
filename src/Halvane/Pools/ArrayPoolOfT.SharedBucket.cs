/*
 * Keeps spare arrays in a stack behind one lock. Pop and Push work at the top, so arrays that
 * aren't needed sink to the bottom, where Trim drops them. Between two looks, Pop records how low
 * the stack fell, and that many arrays went unused.
 */
using System.Runtime.CompilerServices;

namespace Halvane;

public static partial class ArrayPool<T>
{
    /// <summary>A stack of arrays of one size for all threads.</summary>
    sealed class SharedBucket
    {
        readonly Lock gate = new();
        T[]?[] arrays = [];
        int count;

        // The lowest count since the trimmer last looked: so many arrays at the bottom were not needed.
        int minimumCount;
        /// <summary>
        /// Counts pushes and pops, so that a trim can tell an untouched bucket from one that ended
        /// up at the same count.
        /// </summary>
        int activity;
        int observedActivity;
        uint observedAt;
        bool observed;

        internal int Count => Volatile.Read(ref count);

        internal T[]? Pop()
        {
            lock (gate)
            {
                if (count == 0) return null;
                var array = arrays[--count];
                // Clears the place so that the bucket doesn't keep alive an array it has given
                // away.
                arrays[count] = null;
                minimumCount = Math.Min(minimumCount, count);
                activity++;
                return array;
            }
        }

        internal void Push(T[] array)
        {
            // Pooled arrays must not keep the objects they held alive. Clearing happens before the
            // lock, so other threads don't wait for it.
            if (RuntimeHelpers.IsReferenceOrContainsReferences<T>()) Array.Clear(array);
            lock (gate)
            {
                if (count == arrays.Length) Array.Resize(ref arrays, Math.Max(4, 2 * count));
                arrays[count++] = array;
                activity++;
            }
        }

        internal void Trim(uint now, uint retention, bool clear)
        {
            lock (gate)
            {
                if (clear)
                {
                    Drop(count);
                    arrays = [];
                    observed = false;
                    return;
                }
                if (observed)
                {
                    if (now - observedAt < retention) return;
                    // If 10 arrays fell to 6 and rose to 9, the bottom 6 were never touched: they
                    // go and 3 stay.
                    Drop(minimumCount);
                    if (count == 0 && activity == observedActivity) arrays = [];
                }
                // The first look only starts the watch; dropping begins a retention later.
                observed = true;
                observedAt = now;
                observedActivity = activity;
                minimumCount = count;
            }
        }

        /// <summary>Lets go of the oldest arrays.</summary>
        void Drop(int dropped)
        {
            if (dropped == 0) return;
            // The minimum can't exceed the count, since each pop lowers it along and pushes only
            // raise the count.
            count -= dropped;
            Array.Copy(arrays, dropped, arrays, 0, count);
            // The places left above the moved arrays still refer to them, and would keep them
            // alive after a later pop.
            Array.Clear(arrays, count, dropped);
            minimumCount = 0;
        }
    }
}
