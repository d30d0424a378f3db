using System.Numerics;

namespace Halvane;

/// <summary>
/// Sums over the first so many of a row of values, kept up to date in logarithmic time. The raw operations change only the values:
/// <see cref="Rebuild"/> must follow before the next question.
/// </summary>
public sealed class Fenwick<T> where T : struct, INumber<T>
{
    /// <summary>Entry i, from 1 on, holds the sum of as many values before it as its lowest set bit says.</summary>
    T[] tree = [];
    T[] values = [];
    int count;
    int rawCount;

    public T Total { get; private set; }

    public T this[int index] => values[index];

    public void Rebuild(int newCount)
    {
        count = rawCount = newCount;
        if (tree.Length <= count) tree = new T[Math.Max(count + 1, 2 * tree.Length)];
        Array.Clear(tree, 0, count + 1);
        Total = T.Zero;
        for (var i = 1; i <= count; i++)
        {
            Total += values[i - 1];
            tree[i] += values[i - 1];
            var parent = i + (i & -i);
            if (parent <= count) tree[parent] += tree[i];
        }
    }

    public void Set(int index, T value)
    {
        if (values[index].Equals(value)) return;
        var delta = value - values[index];
        values[index] = value;
        Total += delta;
        for (var i = index + 1; i <= count; i += i & -i) tree[i] += delta;
    }

    public void EnsureValueCapacity(int required) => RawValues.EnsureCapacity(ref values, required);
    public void SetRaw(int index, T value) => values[index] = value;
    public void InsertRaw(int index, int insertCount) => RawValues.Insert(ref values, ref rawCount, index, insertCount);
    public void RemoveRaw(int index, int removeCount) => RawValues.Remove(values, ref rawCount, index, removeCount);

    /// <summary>The sum of the first n values.</summary>
    public T Prefix(int n)
    {
        var sum = T.Zero;
        for (; n > 0; n &= n - 1) sum += tree[n];
        return sum;
    }

    /// <summary>The value that a place falls into when all are laid end to end; the count for one at or after the end.</summary>
    public int Find(T target)
    {
        if (target >= Total) return count;
        var position = 0;
        for (var step = count == 0 ? 0 : 1 << BitOperations.Log2((uint)count); step > 0; step >>= 1)
        {
            var next = position + step;
            if (next > count || target < tree[next]) continue;
            target -= tree[next];
            position = next;
        }
        return position;
    }
}
