using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Hands out the rows of a texture to whoever has something to tell the shaders, and counts who uses them. Rows never move. Operations that don't
/// lock are called with <see cref="Sync"/> held.
/// </summary>
public sealed class RowTable : IDisposable
{
    internal const int MaintenanceInterval = 300;
    const int Free = -1, NotIdle = -1;

    readonly string name;
    readonly int initialCapacity;
    readonly GpuRowTexture.RowWriter bake, writeRow;
    readonly GpuRowTexture storage;
    readonly List<Row> rows = [];
    readonly Stack<int> freeSlots = new();
    /// <summary>The height of the texture; 0 when it has to be found anew.</summary>
    int capacity;
    bool hasToldOfLimit;
    int lastMaintenanceFrame = -1;
    TickHandle service;

    /// <param name="bake">Writes the texels of a row.</param>
    public RowTable(in Layout layout, int initialCapacity, GpuRowTexture.RowWriter bake)
    {
        if (initialCapacity < 1) throw new ArgumentOutOfRangeException(nameof(initialCapacity), $"{layout.Name}: storage needs at least one row.");
        ArgumentNullException.ThrowIfNull(bake);
        (name, this.initialCapacity, this.bake, writeRow) = (layout.Name, initialCapacity, bake, WriteRow);
        storage = new GpuRowTexture(layout.Name, layout.Width, layout.Format, layout.Linear, layout.Filter, layout.TextureId, layout.RowCountId);
        OnMainThread(() => service = CoreLoop.Rendering.Add(Service));
    }

    /// <param name="Width">Texels in a row.</param>
    /// <param name="Linear">False when the texels are gamma-encoded colours.</param>
    /// <param name="TextureId">The global texture of the shaders that the table becomes.</param>
    /// <param name="RowCountId">The global value that gets the texture's height.</param>
    public readonly record struct Layout(string Name, int Width, TextureFormat Format, bool Linear, TextureFilter Filter, int TextureId, int? RowCountId = null);

    /// <param name="references">−1 for a free row.</param>
    /// <param name="idleFrame">When a sweep first found it without references.</param>
    record struct Row(int references, int idleFrame);

    public Lock Sync { get; } = new();
    public int Count => rows.Count;

    public bool IsAllocated(int row) => (uint)row < (uint)rows.Count && rows[row].references >= 0;
    public bool IsReferenced(int row) => (uint)row < (uint)rows.Count && rows[row].references > 0;
    public int References(int row) => rows[row].references;

    /// <returns>True when the table got longer for it.</returns>
    public bool Allocate(int references, out int row)
    {
        var grows = !freeSlots.TryPop(out row);
        if (grows)
        {
            row = rows.Count;
            rows.Add(default);
        }
        rows[row] = new(references, NotIdle);
        Touch(row);
        return grows;
    }

    /// <summary>The row has to be uploaded again.</summary>
    public void Touch(int row) => storage.Touch(row);

    public void Retain(int row)
    {
        RequireAllocated(row);
        rows[row] = rows[row] with { references = rows[row].references + 1 };
    }

    /// <returns>True when nobody uses the row any more.</returns>
    public bool Release(int row)
    {
        RequireAllocated(row);
        var left = rows[row].references - 1;
        if (left < 0) throw new InvalidOperationException($"{name}: row {row} has already been released.");
        rows[row] = left == 0 ? new(0, NotIdle) : rows[row] with { references = left };
        return left == 0;
    }

    public void Reclaim(int row)
    {
        rows[row] = new(Free, NotIdle);
        freeSlots.Push(row);
    }

    /// <summary>True once in every frame that is for maintenance: all are while the table is about to outgrow the graphics card.</summary>
    public bool BeginMaintenance(int frame)
    {
        if (frame == lastMaintenanceFrame) return false;
        lastMaintenanceFrame = frame;
        return frame % MaintenanceInterval == 0 || rows.Count > MostRows / 2 && freeSlots.Count == 0;
    }

    /// <summary>No texture is higher.</summary>
    static int MostRows => Gpu.Current.Limits.MaxTextureSize;

    /// <summary>Frees rows that nobody has used for so many frames since a sweep first found them so.</summary>
    public void Sweep(int frame, int graceFrames, Action<int> forgetting)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(graceFrames);
        lock (Sync)
        {
            for (var row = 0; row < rows.Count; row++)
            {
                if (rows[row].references != 0) continue;
                if (rows[row].idleFrame == NotIdle) rows[row] = new(0, frame);
                else if (frame - rows[row].idleFrame >= graceFrames) Forget(row, forgetting);
            }
        }
    }

    public void SweepUnreferenced(Action<int> forgetting)
    {
        lock (Sync)
        {
            for (var row = 0; row < rows.Count; row++)
                if (rows[row].references == 0) Forget(row, forgetting);
        }
    }

    /// <summary>Cuts off free rows at the end if the texture can then be at least a quarter of its size.</summary>
    public void TryShrink(Action<int> removingTail)
    {
        lock (Sync)
        {
            if (capacity <= initialCapacity) return;
            var kept = rows.FindLastIndex(static row => row.references != Free) + 1;
            if (kept > capacity / 4) return;
            for (var row = rows.Count - 1; row >= kept; row--)
            {
                removingTail(row);
                rows.RemoveAt(row);
            }
            freeSlots.Clear();
            for (var row = kept - 1; row >= 0; row--)
                if (rows[row].references == Free) freeSlots.Push(row);
            capacity = 0;
        }
    }

    /// <summary>Brings the texture up to date. False when that has to be tried again later.</summary>
    public bool Flush() => capacity != 0 && storage.IsDelivered || FlushStorage();

    /// <summary>Gives up the textures; the rows stay, and the next flush writes them all.</summary>
    public void DestroyTextures()
    {
        lock (Sync)
        {
            storage.Release();
            (capacity, lastMaintenanceFrame) = (0, -1);
        }
    }

    public void Dispose()
    {
        CoreLoop.Rendering.Remove(ref service);
        DestroyTextures();
    }

    internal static void OnMainThread(Action action)
    {
        if (MainThread.IsCurrent) action();
        else MainThread.Post(action);
    }

    /// <summary>Goes on until everything has arrived, also when nobody flushes.</summary>
    void Service()
    {
        if (!storage.IsSettled) FlushStorage();
    }

    bool FlushStorage()
    {
        lock (Sync)
        {
            if (capacity < Math.Max(1, rows.Count))
            {
                capacity = Math.Max(initialCapacity, capacity);
                while (capacity < rows.Count) capacity *= 2;
                capacity = Math.Min(capacity, MostRows);
                if (capacity < rows.Count) TellOfLimit();
            }
            return storage.TryFlush(capacity, Math.Min(rows.Count, capacity), writeRow);
        }
    }

    /// <summary>What stands beyond it isn't seen; all else is.</summary>
    void TellOfLimit()
    {
        if (!hasToldOfLimit) Log.Error($"{name}: {rows.Count} rows are more than the {capacity} that the graphics card can hold.");
        hasToldOfLimit = true;
    }

    void WriteRow(int row, Span<byte> texels)
    {
        if (rows[row].references == Free) texels.Clear();
        else bake(row, texels);
    }

    void Forget(int row, Action<int> forgetting)
    {
        forgetting(row);
        Reclaim(row);
    }

    void RequireAllocated(int row)
    {
        if (!IsAllocated(row)) throw new ArgumentOutOfRangeException(nameof(row), $"{name}: the row is not allocated.");
    }
}
