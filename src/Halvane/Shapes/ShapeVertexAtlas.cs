using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Vertices of polygons and lines, and parameters that don't fit into a vertex. Equal content has one row. Who draws with a row for long retains
/// it; the others are freed by the next upkeep, and their generation tells whether a row still holds what it did.
/// </summary>
public sealed class ShapeVertexAtlas
{
    public const int RowTexels = 32, MaxVertices = 64;
    /// <summary>Squared distances below it count as none.</summary>
    internal const float Tolerance = 9.9999994e-11f;

    readonly RowTable table;
    readonly List<Row> rows = [];
    /// <summary>Rows by the hash of what they hold.</summary>
    readonly Dictionary<int, List<int>> hashBuckets = [];
    int generationStamp;
    List<int>? collector;

    ShapeVertexAtlas()
    {
        table = new RowTable(new("Shape Vertex Atlas", RowTexels, TextureFormat.Rgba32F, true, TextureFilter.Point, HalvaneShaderIds.ShapeVertices), 16,
            (row, texels) => MemoryMarshal.AsBytes(rows[row].texels.AsSpan()).CopyTo(texels));
        RowTable.OnMainThread(() => CoreLoop.Maintaining.Add(() => MaintenanceTick(CoreLoop.Frame)));
    }

    sealed class Row
    {
        public readonly Vector4[] texels = new Vector4[RowTexels];
        public int hash, generation;

        public bool Holds(ReadOnlySpan<Vector4> content)
        {
            for (var i = 0; i < RowTexels; i++)
                if (!((texels[i] - (i < content.Length ? content[i] : default)).LengthSquared() < Tolerance)) return false;
            return true;
        }
    }

    /// <summary>While it is open, every row that is referenced is retained and listed.</summary>
    public readonly struct RowScope(ShapeVertexAtlas owner) : IDisposable
    {
        public void Dispose() => owner.collector = null;
    }

    public static ShapeVertexAtlas Instance { get; } = new();

    public int Reference(ReadOnlySpan<Vector4> texels) => Reference(texels, out _);

    /// <summary>The row of some texels, of which the first 32 count.</summary>
    public int Reference(ReadOnlySpan<Vector4> texels, out int generation)
    {
        texels = texels[..Math.Min(texels.Length, RowTexels)];
        var hash = new HashCode();
        foreach (var texel in texels) hash.Add(texel);
        lock (table.Sync)
        {
            var row = FindOrStore(texels, hash.ToHashCode());
            Collect(row);
            generation = rows[row].generation;
            return row;
        }
    }

    /// <summary>Keeps the caller's row if it still holds these texels.</summary>
    public int Reference(ReadOnlySpan<Vector4> texels, ref int row, ref int generation)
    {
        lock (table.Sync)
        {
            if (table.IsAllocated(row) && rows[row].generation == generation && rows[row].Holds(texels[..Math.Min(texels.Length, RowTexels)]))
            {
                Collect(row);
                return row;
            }
        }
        return row = Reference(texels, out generation);
    }

    /// <summary>False when the row has got other content since.</summary>
    public bool TryReference(int row, int generation)
    {
        lock (table.Sync)
        {
            if (!table.IsAllocated(row) || rows[row].generation != generation) return false;
            Collect(row);
            return true;
        }
    }

    /// <summary>Lists the rows that are referenced until the scope ends. They are the caller's to release.</summary>
    public RowScope CollectRows(List<int> rows)
    {
        ArgumentNullException.ThrowIfNull(rows);
        if (collector is not null) throw new InvalidOperationException("A shape vertex row scope is already open.");
        collector = rows;
        return new RowScope(this);
    }

    public void Retain(int row)
    {
        lock (table.Sync) table.Retain(row);
    }

    public void Release(int row)
    {
        lock (table.Sync)
        {
            if (!table.Release(row)) return;
            Forget(row);
            table.Reclaim(row);
        }
    }

    public void CopyRow(int row, int count, List<Vector4> into)
    {
        ArgumentNullException.ThrowIfNull(into);
        if (count is < 0 or > RowTexels) throw new ArgumentOutOfRangeException(nameof(count), count, "A row holds at most RowTexels texels.");
        lock (table.Sync)
        {
            if (!table.IsReferenced(row)) throw new ArgumentOutOfRangeException(nameof(row), row, "The shape vertex row is not referenced.");
            into.AddRange(rows[row].texels.AsSpan(0, count));
        }
    }

    /// <summary>The row itself, not a copy.</summary>
    public ReadOnlySpan<Vector4> ReadRow(int row)
    {
        lock (table.Sync)
            return table.IsAllocated(row) ? rows[row].texels : throw new ArgumentOutOfRangeException(nameof(row), row, "The shape vertex row is not allocated.");
    }

    public bool Flush() => table.Flush();

    public void DestroyTextures() => table.DestroyTextures();

    internal void MaintenanceTick(int frame)
    {
        lock (table.Sync)
        {
            if (!table.BeginMaintenance(frame)) return;
            table.SweepUnreferenced(Forget);
            table.TryShrink(rows.RemoveAt);
            Flush();
        }
    }

    int FindOrStore(ReadOnlySpan<Vector4> texels, int hash)
    {
        if (!hashBuckets.TryGetValue(hash, out var bucket)) hashBuckets[hash] = bucket = [];
        foreach (var known in bucket)
            if (rows[known].Holds(texels)) return known;
        if (table.Allocate(0, out var row)) rows.Add(new Row());
        rows[row].texels.AsSpan().Clear();
        texels.CopyTo(rows[row].texels);
        (rows[row].hash, rows[row].generation) = (hash, ++generationStamp);
        bucket.Add(row);
        return row;
    }

    void Collect(int row)
    {
        if (collector is null) return;
        table.Retain(row);
        collector.Add(row);
    }

    void Forget(int row)
    {
        var bucket = hashBuckets[rows[row].hash];
        bucket.Remove(row);
        if (bucket.Count == 0) hashBuckets.Remove(rows[row].hash);
    }
}
