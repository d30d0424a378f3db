namespace Halvane;

/// <summary>A table for shaders in which equal content has one row, shared by all who need it. Any thread may acquire and release.</summary>
public abstract class InternedRowTable<TKey> where TKey : struct, IEquatable<TKey>
{
    /// <summary>Stands for no row.</summary>
    public const int InvalidRow = -1;

    readonly RowTable table;
    readonly Dictionary<TKey, int> rowMap = [];
    readonly List<TKey> rows = [];
    readonly Action<int> forget, removeTail;

    protected InternedRowTable(in RowTable.Layout layout, int initialCapacity)
    {
        (forget, removeTail) = (Forget, rows.RemoveAt);
        table = new RowTable(layout, initialCapacity, (row, texels) => Bake(rows[row], texels));
        RowTable.OnMainThread(() => CoreLoop.Maintaining.Add(() => MaintenanceTick(CoreLoop.Frame)));
    }

    /// <summary>Writes the texels of a row.</summary>
    protected abstract void Bake(in TKey key, Span<byte> texels);

    /// <summary>The key as the table keeps it, free of storage that others may change.</summary>
    protected virtual TKey Keep(in TKey key) => key;

    /// <summary>A row that was released can be given other content before its time is up.</summary>
    protected virtual int FindReusableRow(in TKey key) => InvalidRow;

    protected virtual void OnForgotten(int row) { }

    protected Lock Sync => table.Sync;
    protected bool IsReferenced(int row) => table.IsReferenced(row);

    protected int AcquireRow(in TKey key)
    {
        lock (Sync)
        {
            if (rowMap.TryGetValue(key, out var row))
            {
                table.Retain(row);
                return row;
            }
            row = FindReusableRow(key);
            var kept = Keep(key);
            if (row != InvalidRow)
            {
                rowMap.Remove(rows[row]);
                table.Retain(row);
                table.Touch(row);
                rows[row] = kept;
            }
            else if (table.Allocate(1, out row)) rows.Add(kept);
            else rows[row] = kept;
            return rowMap[kept] = row;
        }
    }

    /// <summary>The row stays for some hundred frames, in case its content comes back.</summary>
    public void Release(int row)
    {
        if (row == InvalidRow) return;
        lock (Sync) table.Release(row);
    }

    /// <summary>Uploads what is new. False when that has to be tried again later.</summary>
    public bool Flush() => table.Flush();

    public void DestroyTextures() => table.DestroyTextures();

    internal void MaintenanceTick(int frame)
    {
        lock (Sync)
        {
            if (!table.BeginMaintenance(frame)) return;
            Sweep(frame, RowTable.MaintenanceInterval);
            table.TryShrink(removeTail);
            Flush();
        }
    }

    internal void Sweep(int frame, int graceFrames) => table.Sweep(frame, graceFrames, forget);

    void Forget(int row)
    {
        rowMap.Remove(rows[row]);
        rows[row] = default;
        OnForgotten(row);
    }
}
