using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// Sorts a range of an array in place, ascending, not stable: quicksort that turns to heap sort when it goes too deep and finishes
/// short ranges by insertion. Unlike the library's sort it allocates nothing with a struct as comparer and lets the comparer's
/// exceptions through as they are.
/// </summary>
static class ArraySorting
{
    const int InsertionSortThreshold = 16;

    internal static void Sort<T, TComparer>(T[] keys, int index, int length, TComparer comparer) where TComparer : IComparer<T>
    {
        if (length < 2) return;
        IntroSort(keys.AsSpan(index, length), 2 * (BitOperations.Log2((uint)length) + 1), comparer);
    }

    static void IntroSort<T, TComparer>(Span<T> keys, int depthLimit, TComparer comparer) where TComparer : IComparer<T>
    {
        while (keys.Length > 1)
        {
            if (keys.Length <= InsertionSortThreshold)
            {
                SortFew(keys, comparer);
                return;
            }
            if (depthLimit-- == 0)
            {
                HeapSort(keys, comparer);
                return;
            }
            var pivot = PickPivotAndPartition(keys, comparer);
            IntroSort(keys[(pivot + 1)..], depthLimit, comparer);
            keys = keys[..pivot];
        }
    }

    static void SortFew<T, TComparer>(Span<T> keys, TComparer comparer) where TComparer : IComparer<T>
    {
        switch (keys.Length)
        {
            case 2:
                SwapIfGreater(ref keys[0], ref keys[1], comparer);
                break;
            case 3:
                SwapIfGreater(ref keys[0], ref keys[1], comparer);
                SwapIfGreater(ref keys[0], ref keys[2], comparer);
                SwapIfGreater(ref keys[1], ref keys[2], comparer);
                break;
            default:
                InsertionSort(keys, comparer);
                break;
        }
    }

    /// <summary>Puts a pivot into its final place, nothing greater before it and nothing less behind it, and returns that place.</summary>
    static int PickPivotAndPartition<T, TComparer>(Span<T> keys, TComparer comparer) where TComparer : IComparer<T>
    {
        var last = keys.Length - 1;
        var middle = last >> 1;
        SwapIfGreater(ref keys[0], ref keys[middle], comparer);
        SwapIfGreater(ref keys[0], ref keys[last], comparer);
        SwapIfGreater(ref keys[middle], ref keys[last], comparer);

        var parked = last - 1;
        var pivot = keys[middle];
        Swap(ref keys[middle], ref keys[parked]);

        // The first key and the parked pivot stop the scans, but only if the comparer is consistent: NaN keys are not, hence the bounds.
        var left = 0;
        var right = parked;
        while (left < right)
        {
            while (comparer.Compare(keys[++left], pivot) < 0 && left < parked) { }
            while (comparer.Compare(pivot, keys[--right]) < 0 && right > 0) { }
            if (left >= right) break;
            Swap(ref keys[left], ref keys[right]);
        }
        if (left != parked) Swap(ref keys[left], ref keys[parked]);
        return left;
    }

    static void HeapSort<T, TComparer>(Span<T> keys, TComparer comparer) where TComparer : IComparer<T>
    {
        for (var i = keys.Length >> 1; i >= 1; i--) DownHeap(keys, i, comparer);
        for (var i = keys.Length; i > 1; i--)
        {
            Swap(ref keys[0], ref keys[i - 1]);
            DownHeap(keys[..(i - 1)], 1, comparer);
        }
    }

    /// <summary>Sifts one element down. Heap positions count from 1: the children of i are 2i and 2i + 1.</summary>
    static void DownHeap<T, TComparer>(Span<T> heap, int i, TComparer comparer) where TComparer : IComparer<T>
    {
        var sifted = heap[i - 1];
        while (i <= heap.Length >> 1)
        {
            var child = 2 * i;
            if (child < heap.Length && comparer.Compare(heap[child - 1], heap[child]) < 0) child++;
            if (comparer.Compare(sifted, heap[child - 1]) >= 0) break;
            heap[i - 1] = heap[child - 1];
            i = child;
        }
        heap[i - 1] = sifted;
    }

    static void InsertionSort<T, TComparer>(Span<T> keys, TComparer comparer) where TComparer : IComparer<T>
    {
        for (var i = 1; i < keys.Length; i++)
        {
            var inserted = keys[i];
            var j = i - 1;
            while (j >= 0 && comparer.Compare(inserted, keys[j]) < 0)
            {
                keys[j + 1] = keys[j];
                j--;
            }
            keys[j + 1] = inserted;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void SwapIfGreater<T, TComparer>(ref T a, ref T b, TComparer comparer) where TComparer : IComparer<T>
    {
        if (comparer.Compare(a, b) > 0) Swap(ref a, ref b);
    }

    static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);
}
