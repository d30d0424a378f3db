using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// Sorts a range of an array in place, ascending, not stable: quicksort that turns to heap sort when it goes too deep and finishes
/// short ranges by insertion. Unlike the library's sort it lets the comparison's exceptions through as they are, and allocates nothing.
/// </summary>
static class ArraySorting
{
    const int InsertionSortThreshold = 16;

    internal static void Sort<T>(T[] keys, int index, int length, Comparison<T> comparison)
    {
        if (length < 2) return;
        IntroSort(keys.AsSpan(index, length), 2 * (BitOperations.Log2((uint)length) + 1), comparison);
    }

    static void IntroSort<T>(Span<T> keys, int depthLimit, Comparison<T> comparison)
    {
        while (keys.Length > 1)
        {
            if (keys.Length <= InsertionSortThreshold)
            {
                SortFew(keys, comparison);
                return;
            }
            if (depthLimit-- == 0)
            {
                HeapSort(keys, comparison);
                return;
            }
            var pivot = PickPivotAndPartition(keys, comparison);
            IntroSort(keys[(pivot + 1)..], depthLimit, comparison);
            keys = keys[..pivot];
        }
    }

    static void SortFew<T>(Span<T> keys, Comparison<T> comparison)
    {
        switch (keys.Length)
        {
            case 2:
                SwapIfGreater(ref keys[0], ref keys[1], comparison);
                break;
            case 3:
                SwapIfGreater(ref keys[0], ref keys[1], comparison);
                SwapIfGreater(ref keys[0], ref keys[2], comparison);
                SwapIfGreater(ref keys[1], ref keys[2], comparison);
                break;
            default:
                InsertionSort(keys, comparison);
                break;
        }
    }

    /// <summary>Puts a pivot into its final place, nothing greater before it and nothing less behind it, and returns that place.</summary>
    static int PickPivotAndPartition<T>(Span<T> keys, Comparison<T> comparison)
    {
        var last = keys.Length - 1;
        var middle = last >> 1;
        SwapIfGreater(ref keys[0], ref keys[middle], comparison);
        SwapIfGreater(ref keys[0], ref keys[last], comparison);
        SwapIfGreater(ref keys[middle], ref keys[last], comparison);

        var parked = last - 1;
        var pivot = keys[middle];
        Swap(ref keys[middle], ref keys[parked]);

        // The first key and the parked pivot stop the scans, but only if the comparison is consistent: NaN keys are not, hence the bounds.
        var left = 0;
        var right = parked;
        while (left < right)
        {
            while (comparison(keys[++left], pivot) < 0 && left < parked) { }
            while (comparison(pivot, keys[--right]) < 0 && right > 0) { }
            if (left >= right) break;
            Swap(ref keys[left], ref keys[right]);
        }
        if (left != parked) Swap(ref keys[left], ref keys[parked]);
        return left;
    }

    static void HeapSort<T>(Span<T> keys, Comparison<T> comparison)
    {
        for (var i = keys.Length >> 1; i >= 1; i--) DownHeap(keys, i, comparison);
        for (var i = keys.Length; i > 1; i--)
        {
            Swap(ref keys[0], ref keys[i - 1]);
            DownHeap(keys[..(i - 1)], 1, comparison);
        }
    }

    /// <summary>Sifts one element down. Heap positions count from 1: the children of i are 2i and 2i + 1.</summary>
    static void DownHeap<T>(Span<T> heap, int i, Comparison<T> comparison)
    {
        var sifted = heap[i - 1];
        while (i <= heap.Length >> 1)
        {
            var child = 2 * i;
            if (child < heap.Length && comparison(heap[child - 1], heap[child]) < 0) child++;
            if (comparison(sifted, heap[child - 1]) >= 0) break;
            heap[i - 1] = heap[child - 1];
            i = child;
        }
        heap[i - 1] = sifted;
    }

    static void InsertionSort<T>(Span<T> keys, Comparison<T> comparison)
    {
        for (var i = 1; i < keys.Length; i++)
        {
            var inserted = keys[i];
            var j = i - 1;
            while (j >= 0 && comparison(inserted, keys[j]) < 0)
            {
                keys[j + 1] = keys[j];
                j--;
            }
            keys[j + 1] = inserted;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void SwapIfGreater<T>(ref T a, ref T b, Comparison<T> comparison)
    {
        if (comparison(a, b) > 0) Swap(ref a, ref b);
    }

    static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);
}
