/*
 * Keeps one value of T per row beside a RowTable, which counts references and owns the texture. A
 * caller acquires a row, writes values and releases it; changed rows are touched, and a flush
 * packs them through Bake. The two row lists must agree in length and order, so both change under
 * table.Sync. Ticks of CoreLoop run the flush and the maintenance.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>A table with a value for each row, packed into texels of four floats. Equal values cause no upload. Any thread may use it.</summary>
public sealed class RowTable<T> : IDisposable where T : struct, IEquatable<T>
{
    readonly RowTable table;
    readonly List<T> rows = [];
    /// <summary>
    /// Reused for each row and not cleared in between, so the packer has to fill every texel, or
    /// values of the row before remain.
    /// </summary>
    readonly Vector4[] pixels;
    readonly RowPacker pack;
    readonly Action<int> forget, removeTail;
    TickHandle maintenance, flush;

    public RowTable(in RowTable.Layout layout, RowPacker pack)
    {
        if (layout.Format != TextureFormat.Rgba32F) throw new ArgumentException($"{layout.Name}: packed rows hold RGBAFloat texels.", nameof(layout));
        (this.pack, pixels) = (pack, new Vector4[layout.Width]);
        (forget, removeTail) = (row => rows[row] = default, rows.RemoveAt);
        table = new RowTable(layout, 8, Bake);
        RowTable.OnMainThread(() =>
        {
            maintenance = CoreLoop.Maintaining.Add(() => MaintenanceTick(CoreLoop.Frame));
            flush = CoreLoop.CanvasPreRendering.Add(() => Flush());
        });
    }

    /// <summary>Fills the texels of a row.</summary>
    public delegate void RowPacker(in T value, Span<Vector4> texels);

    public int Acquire()
    {
        lock (table.Sync)
        {
            // A new row lengthens both lists; a reused one goes back to default. Allocate has
            // touched it already, so Write may skip a first value that equals the default.
            if (table.Allocate(1, out var row)) rows.Add(default);
            else rows[row] = default;
            return row;
        }
    }

    /// <summary>Row −1 stands for none.</summary>
    public void Write(int row, in T value)
    {
        if (row == -1) return;
        lock (table.Sync)
        {
            if (!table.IsReferenced(row)) throw new ArgumentOutOfRangeException(nameof(row), "The row has no writer.");
            if (rows[row].Equals(value)) return;
            rows[row] = value;
            table.Touch(row);
        }
    }

    /// <inheritdoc cref="Write"/>
    public void Release(int row)
    {
        if (row == -1) return;
        lock (table.Sync) table.Release(row);
    }

    public void MaintenanceTick(int frame)
    {
        lock (table.Sync)
        {
            if (!table.BeginMaintenance(frame)) return;
            // With only the regular sweeps, a row released at frame 450 is marked idle at 600 and
            // freed at 900. Sweep and TryShrink lock Sync again, which the thread that holds it
            // may do.
            Sweep(frame, RowTable.MaintenanceInterval);
            table.TryShrink(removeTail);
            Flush();
        }
    }

    public void Sweep(int frame, int graceFrames) => table.Sweep(frame, graceFrames, forget);

    public bool Flush() => table.Flush();

    public void DestroyTextures() => table.DestroyTextures();

    public void Dispose()
    {
        CoreLoop.Maintaining.Remove(ref maintenance);
        CoreLoop.CanvasPreRendering.Remove(ref flush);
        table.Dispose();
    }

    void Bake(int row, Span<byte> texels)
    {
        pack(rows[row], pixels);
        MemoryMarshal.AsBytes(pixels.AsSpan()).CopyTo(texels);
    }
}
