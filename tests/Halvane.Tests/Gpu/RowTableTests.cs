/*
 * Checks a table that keeps rows in memory and uploads them to a texture which shaders find under
 * a global id. A test acquires rows, writes values and flushes, then reads the published texture
 * back through the Gpu to compare it. Stepping the host flushes too, which the tests of retries
 * and of lost textures rely on. Released rows become free only through later maintenance or
 * sweeps, so the order and the times of those calls matter.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane.Tests;

public sealed class RowTableTests : IDisposable
{
    static readonly int s_textureId = Shader.Id("_TestRows"), s_countId = Shader.Id("_TestRowCount");
    /// <summary>
    /// Must stay below the two ids, since static fields are initialised in textual order and the
    /// layout takes their values.
    /// </summary>
    static readonly RowTable.Layout s_layout = new("Rows", 2, TextureFormat.Rgba32F, true, TextureFilter.Point, s_textureId, s_countId);

    readonly UploadHost m_host = new();
    /// <summary>
    /// Counts the runs of the packing callback, which shows whether a write was taken as a change.
    /// </summary>
    int m_packed;

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Packs a value into two texels, the second negated, so that a row fills the width of 2 given
    /// in the layout.
    /// </summary>
    RowTable<int> MakeTable() => new(s_layout, (in int value, Span<Vector4> texels) =>
    {
        m_packed++;
        (texels[0], texels[1]) = (new Vector4(value), new Vector4(-value));
    });

    /// <summary>
    /// Looked up on each use, because a table that grows or shrinks publishes another texture.
    /// </summary>
    static Texture Texture => Shader.Globals.GetTexture(s_textureId)!;

    /// <summary>The first number of each row.</summary>
    static float[] ReadRows()
    {
        // Covers the full height of the texture, so rows that were never written show up as zeros
        // at the end.
        var texels = new Vector4[2 * Texture.Height];
        Gpu.Current.Read(Texture, new TextureRegion(0, 0, 2, Texture.Height), MemoryMarshal.AsBytes(texels.AsSpan()));
        return [.. texels.Where(static (_, i) => i % 2 == 0).Select(static texel => texel.X)];
    }

    [Fact]
    public void Only_changed_rows_are_uploaded_and_a_longer_table_gets_a_new_texture()
    {
        using var table = MakeTable();
        for (var i = 1; i <= 3; i++) table.Write(table.Acquire(), i);
        Assert.True(table.Flush());
        Assert.Equal([1, 2, 3, 0, 0, 0, 0, 0], ReadRows());
        // The published count is the height of the texture, 8, and not the 3 rows in use.
        Assert.Equal(8, Shader.Globals.GetFloat(s_countId));

        m_packed = 0;
        // Row 1 already holds 2 and row -1 is ignored, so only row 2 is packed again. The second
        // Flush has nothing to send and still reports success.
        table.Write(1, 2);
        table.Write(2, 30);
        table.Write(-1, 5);
        Assert.True(table.Flush() && table.Flush());
        Assert.Equal((1, 30f), (m_packed, ReadRows()[2]));

        var small = Texture;
        // Six more rows make nine, one more than the 8 that fit, so a texture of 16 rows takes
        // over. Row 0 still reads 1 after its release, as it hasn't been cleared yet.
        for (var i = 4; i <= 9; i++) table.Write(table.Acquire(), i);
        table.Release(0);
        Assert.True(table.Flush());
        Assert.Equal([1, 2, 30, 4, 5, 6, 7, 8, 9, 0, 0, 0, 0, 0, 0, 0], ReadRows());
        m_host.Step(3);
        Assert.True(small.IsDestroyed);

        Assert.Throws<ArgumentOutOfRangeException>(() => table.Write(0, 1));
        Assert.Equal("Rows: row 0 has already been released.", Assert.Throws<InvalidOperationException>(() => table.Release(0)).Message);
        // The rows outlive their textures, so the next frame uploads them again without a new
        // write.
        table.DestroyTextures();
        Assert.Null(Shader.Globals.GetTexture(s_textureId));
        m_host.Step();
        Assert.Equal(30, ReadRows()[2]);
    }

    [Fact]
    public void A_row_that_nobody_uses_is_free_two_maintenances_later_and_reads_zero()
    {
        using var table = MakeTable();
        for (var i = 0; i < 3; i++) table.Write(table.Acquire(), 7);
        table.Release(1);
        table.MaintenanceTick(300);
        // This tick comes 299 after the one before and doesn't count as a second maintenance, so
        // Acquire hands out a new row, 3. The tick at 600 completes the 300 and frees row 1.
        table.MaintenanceTick(599);
        Assert.Equal(3, table.Acquire());
        table.MaintenanceTick(600);
        Assert.Equal(1, table.Acquire());
        table.Release(1);
        table.Sweep(0, 0);
        table.Sweep(0, 0);
        table.Flush();
        // Forces a full upload, which shows that the freed row is zero in memory too and not just
        // in the old texture.
        table.DestroyTextures();
        table.Flush();
        Assert.Equal([7, 0, 7, 0], ReadRows()[..4]);
    }

    [Fact]
    public void A_table_shrinks_to_what_is_used()
    {
        using var table = new RowTable(s_layout, 8, static (row, texels) => texels.Fill((byte)row));
        // Rows 0 to 10 except 3 and 5 get a count of 1, the others 0. After the sweep row 10 is
        // the highest in use, so the table shrinks from 40 rows to 11 and its texture from 64 to
        // 16. The next row handed out is 3, the lowest gap.
        for (var i = 0; i < 40; i++) table.Allocate(i is < 11 and not 5 and not 3 ? 1 : 0, out _);
        Assert.True(table.Flush());
        Assert.Equal(64, Texture.Height);
        table.SweepUnreferenced(static _ => { });
        table.TryShrink(static _ => { });
        Assert.Equal(11, table.Count);
        Assert.True(table.Flush());
        Assert.Equal(16, Texture.Height);
        Assert.False(table.Allocate(1, out var row));
        Assert.Equal(3, row);
    }

    [Fact]
    public void A_table_that_outgrows_the_card_goes_on_with_the_rows_that_fit()
    {
        using var table = MakeTable();
        var limit = Gpu.Current.Limits.MaxTextureSize;
        // Ten rows more than a texture can be high. Flush still succeeds, the height stops at the
        // limit, and rows below it go on taking writes.
        for (var i = 0; i < limit + 10; i++) table.Write(table.Acquire(), 7);
        Assert.True(table.Flush());
        table.Write(3, 8);
        Assert.True(table.Flush());
        Assert.Equal((limit, 8f), (Texture.Height, ReadRows()[3]));

        for (var i = 5; i < limit + 10; i++) table.Release(i);
        table.MaintenanceTick(1);
        table.MaintenanceTick(301);
        Assert.True(table.Flush());
        Assert.Equal([7, 7, 7, 8, 7, 0, 0, 0], ReadRows());
    }

    [Fact]
    public void Uploads_that_have_to_wait_are_tried_again()
    {
        using var table = MakeTable();
        table.Write(table.Acquire(), 7);
        // The real call has already run when this is asked. Changing the argument array changes
        // what the caller gets back, so the table sees an empty handle together with the error.
        m_host.Plugin.Answer = static (name, arguments, result) =>
        {
            if (name != nameof(IHalvaneGpu.RegisterTarget)) return result;
            arguments[1] = default(GpuUploadAbi.TargetHandle);
            return GpuUploadError.Backpressure;
        };
        Assert.False(table.Flush());
        m_host.Plugin.Answer = static (_, _, result) => result;
        // No Flush is called here: the frame itself has to try the waiting upload again.
        m_host.Step();
        Assert.Equal(7, ReadRows()[0]);
    }

    [Fact]
    public void After_a_lost_device_every_row_is_written_again()
    {
        using var table = MakeTable();
        table.Write(table.Acquire(), 7);
        table.Flush();
        ((RecordingGpu)Gpu.Current).LoseContext();
        // The row hasn't changed since it was flushed, so only the loss of the device can cause
        // this upload.
        m_host.Step(2);
        Assert.Equal(7, ReadRows()[0]);
    }
}
