using System.Numerics;

namespace Halvane;

/// <summary>
/// The widths of lines that run across blocks, joined in a tree. The raw operations change only the values: <see cref="Rebuild"/> must
/// follow before the next question.
/// </summary>
public sealed class LineWidthIndex
{
    LineWidthSummary[] values = [];

    /// <summary>Node 1 is the root, those of node k are 2k and 2k + 1, and the values stand from leafCount on.</summary>
    LineWidthSummary[] tree = [];
    int leafCount;
    int rawCount;

    /// <summary>The widest line of all.</summary>
    public double Max => tree.Length == 0 ? 0 : tree[1].max;

    /// <summary>The widest line of one value.</summary>
    public double this[int index] => values[index].max;

    public void Rebuild(int count)
    {
        rawCount = count;
        leafCount = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(count, 1));
        if (tree.Length < 2 * leafCount) tree = new LineWidthSummary[2 * leafCount];
        values.AsSpan(0, count).CopyTo(tree.AsSpan(leafCount));
        tree.AsSpan(leafCount + count, leafCount - count).Clear();
        for (var node = leafCount - 1; node > 0; node--) Refresh(node);
    }

    public void Set(int index, in LineWidthSummary value)
    {
        values[index] = value;
        var node = leafCount + index;
        tree[node] = value;
        while ((node >>= 1) > 0) Refresh(node);
    }

    public void EnsureValueCapacity(int required) => RawValues.EnsureCapacity(ref values, required);
    public void SetRaw(int index, in LineWidthSummary value) => values[index] = value;
    public void InsertRaw(int index, int count) => RawValues.Insert(ref values, ref rawCount, index, count);
    public void RemoveRaw(int index, int count) => RawValues.Remove(values, ref rawCount, index, count);

    /// <summary>The width of the line that the values before an index leave open.</summary>
    public double LineStart(int index)
    {
        var before = default(LineWidthSummary);
        for (var node = leafCount + index; node > 1; node >>= 1)
            if ((node & 1) != 0) before = LineWidthSummary.Join(tree[node - 1], before);
        return before.last;
    }

    void Refresh(int node) => tree[node] = LineWidthSummary.Join(tree[2 * node], tree[2 * node + 1]);
}
