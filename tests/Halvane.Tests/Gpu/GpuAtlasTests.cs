/*
 * Exercises the atlas logic through WorkerAtlas, with tiles of 32 and 64 texels on pages of 128.
 * Most tests ask for tiles inside Frame, which begins a frame, commits and steps the host; Hold
 * adds a tile and takes a reference, and AssertFilled reads texels back and compares them with the
 * key. Losses of content come through a static event and are counted in m_losses. A test can
 * replace the answers of the host's plug-in to make a flush wait or fail.
 */
using Zarnock.Engine.Drawing;

namespace Halvane.Tests;

public sealed class GpuAtlasTests : IDisposable
{
    readonly UploadHost m_host = new(draws: true);
    readonly WorkerAtlas m_atlas = new(32, 64);
    int m_losses;

    public GpuAtlasTests() => WorkerAtlas.AnyAtlasContentLost += CountLoss;

    public void Dispose()
    {
        // The event is static: a listener left on it would keep this instance alive and count the
        // losses of atlases in later tests.
        WorkerAtlas.AnyAtlasContentLost -= CountLoss;
        m_atlas.Dispose();
        m_host.Step(2);
        m_host.Dispose();
    }

    void CountLoss() => m_losses++;

    /// <summary>
    /// Add alone leaves an entry that nobody holds and that may be recycled; the reference protects
    /// it until Release.
    /// </summary>
    GpuTilePlacement Hold(long key, int tileSize)
    {
        var placement = m_atlas.Add(key, tileSize);
        m_atlas.AddRef(key);
        return placement;
    }

    void Frame(Action? ask = null)
    {
        m_atlas.BeginFrame();
        ask?.Invoke();
        Assert.True(m_atlas.Commit());
        m_host.Step();
    }

    void AssertFilled(long key) => Assert.All(m_atlas.Read(key), texel => Assert.Equal((byte)key, texel));

    [Fact]
    public void Tiles_written_by_workers_lie_in_the_texture_also_after_it_grew()
    {
        for (var frame = 0; frame < 3; frame++)
            Frame(() =>
            {
                // Five tiles of 64 and five of 32 are 25600 texels, more than a page of 128 * 128
                // = 16384, so the texture has to grow.
                for (var i = 1; i <= 10; i++) Hold(10 * frame + i, i % 2 == 0 ? 32 : 64);
            });
        for (var key = 1; key <= 30; key++) AssertFilled(key);
        Assert.Equal(m_atlas.PageCount, m_atlas.AtlasTexture!.Layers);
        // One batch a frame and one region a tile, at one byte a texel: 15 * (1024 + 4096) =
        // 76800.
        Assert.Equal((3, 30, 15 * (32 * 32 + 64 * 64)), (m_atlas.GetStats().UploadBatches, m_atlas.GetStats().UploadedRegions, (int)m_atlas.GetStats().UploadedBytes));
    }

    [Fact]
    public void Tiles_take_shelves_then_the_place_of_who_was_let_go_first()
    {
        Frame(() =>
        {
            Assert.Equal([(0, 65536), (0, 65537)], Places(1, 2, 64));
            // Below 64 texels of shelf there is room for two shelves of 32, with four tiles each.
            Assert.Equal([(0, 8), (0, 9), (0, 10), (0, 11), (0, 12)], Places(3, 7, 32));
            m_atlas.DecodeTileXY(65537, 64, out var x, out var y);
            Assert.Equal((64, 0), (x, y));
        });
        foreach (var key in (int[])[5, 4, 2, 6]) m_atlas.Release(key);
        m_atlas.AddRef(4);
        m_atlas.BeginFrame();
        // Places 13 to 15 were still free. Then 5 and 6 give up 10 and 11, in the order of their
        // release; 4 is held again and passed over, and the place of 2, a tile of 64, isn't split
        // for tiles of 32, so key 13 opens page 1.
        Assert.Equal([(0, 13), (0, 14), (0, 15), (0, 10), (0, 11), (1, 0)], Places(8, 13, 32));
        Assert.Equal(2, m_atlas.Dropped.Count);
        // Before the texture grows the atlas is packed, and who isn't held goes.
        Assert.True(m_atlas.Commit());
        Assert.Equal(3, m_atlas.Dropped.Count);
        foreach (var key in (int[])[1, 3, 4, 7, 8, 13]) AssertFilled(key);

        (int, int)[] Places(int first, int last, int tileSize) =>
            [.. Enumerable.Range(first, last - first + 1).Select(key => Hold(key, tileSize)).Select(static p => (p.PageIndex, p.EncodedTile))];
    }

    [Fact]
    public void A_removed_tile_is_free_once_nothing_on_the_screen_can_show_it()
    {
        Frame(() =>
        {
            Hold(1, 64);
            m_atlas.Add(2, 64);
        });
        m_atlas.BeginFrame();
        Assert.Equal(2, m_atlas.RemoveWhere(static _ => true));
        // Key 2 was never held, so its place is free at once. Key 1 was, and its place 65536 stays
        // taken until the commit.
        Assert.Equal(65537, Hold(3, 64).EncodedTile);
        Assert.NotEqual(65536, Hold(4, 64).EncodedTile);
        Assert.True(m_atlas.Commit());
        Assert.Equal(65536, Hold(5, 64).EncodedTile);
    }

    [Fact]
    public void An_entry_that_nobody_holds_survives_getting_a_larger_tile()
    {
        // Its page is full and held by nobody: the search for room must not recycle it.
        Frame(() =>
        {
            for (var key = 1; key <= 16; key++) m_atlas.Add(key, 32);
        });
        // Sixteen tiles of 32 fill the page of 128, so the tile of 64 has to open page 1.
        Frame(() => Assert.Equal(1, m_atlas.Relocate(3, 64).PageIndex));
        Frame(() =>
        {
            for (var key = 20; key < 40; key++) Hold(key, 32);
        });
        for (var key = 20; key < 40; key++) AssertFilled(key);
    }

    [Fact]
    public void Packing_saves_pages_and_takes_the_texels_along()
    {
        Frame(() =>
        {
            for (var key = 1; key <= 12; key++) Hold(key, 64);
        });
        WorkerAtlas? compacted = null;
        Action<GpuAtlas<GpuTilePlacement>> listener = atlas => compacted = (WorkerAtlas)atlas;
        WorkerAtlas.AnyAtlasCompacted += listener;
        Assert.Equal(3, m_atlas.PageCount);
        // Keys 3, 6, 9 and 12 stay, and four tiles of 64 fit on one page.
        for (var key = 1; key <= 12; key++)
            if (key % 3 != 0) m_atlas.Release(key);

        Frame();
        WorkerAtlas.AnyAtlasCompacted -= listener;

        Assert.Same(m_atlas, compacted);
        Assert.Equal((1, 4, 1), (m_atlas.PageCount, m_atlas.EntryCount, m_atlas.AtlasTexture!.Layers));
        Assert.Equal(8, m_atlas.Dropped.Count);
        for (var key = 3; key <= 12; key += 3)
        {
            AssertFilled(key);
            Assert.Equal(m_atlas.Placed[key].EncodedTile, m_atlas.TryGetEntryRef(key, out _).EncodedTile);
        }
    }

    [Fact]
    public void An_atlas_that_cannot_follow_the_packing_starts_over()
    {
        Frame(() =>
        {
            for (var key = 1; key <= 8; key++) Hold(key, 64);
        });
        m_atlas.FollowsCompaction = false;
        // One held tile on two pages gives packing something to save. As this atlas can't follow
        // the move, even key 8, which is still held, is lost, with one notice.
        for (var key = 1; key <= 7; key++) m_atlas.Release(key);
        Frame();
        Assert.Equal((1, 0), (m_losses, m_atlas.EntryCount));
        Frame(() => Hold(9, 32));
        AssertFilled(9);
    }

    [Fact]
    public void An_empty_atlas_gives_its_texture_back_when_the_screen_no_longer_shows_it()
    {
        Frame(() => Hold(1, 64));
        var texture = m_atlas.AtlasTexture!;
        m_atlas.Release(1);
        // The first empty frame keeps the texture, the second lets go of it, and two steps later
        // it is destroyed.
        Frame();
        Assert.Same(texture, m_atlas.AtlasTexture);
        Frame();
        Assert.Null(m_atlas.AtlasTexture);
        m_host.Step(2);
        Assert.True(texture.IsDestroyed);
    }

    [Fact]
    public void A_subscriber_that_throws_stops_nobody()
    {
        using var log = new LogCatcher();
        Texture? seen = null;
        // The thrower subscribes first, so seen is only set if the raise goes on past it.
        m_atlas.AtlasTextureChanged += _ => throw new InvalidOperationException("Not now.");
        m_atlas.AtlasTextureChanged += texture => seen = texture;
        Frame(() => Hold(1, 32));
        Assert.Same(m_atlas.AtlasTexture, seen);
        Assert.Equal("[GpuAtlas] AtlasTextureChanged subscriber raised InvalidOperationException: Not now.", Assert.Single(log.Entries).Message);
    }

    [Fact]
    public void A_flush_that_has_to_wait_keeps_its_tiles()
    {
        // Backpressure is temporary: the flush returns false, keeps the waiting tile, counts a
        // yield and reports no loss.
        m_host.Plugin.Answer = static (name, arguments, result) => name != nameof(IHalvaneGpu.AcquireSlot) ? result : Refuse(arguments, GpuUploadError.Backpressure);
        Hold(1, 32);
        Assert.False(m_atlas.FlushPending());
        Assert.Null(m_atlas.AtlasTexture);
        m_host.Plugin.Answer = static (_, _, result) => result;
        Assert.True(m_atlas.Commit());
        AssertFilled(1);
        Assert.Equal((0, 1), (m_losses, m_atlas.GetStats().FlushYields));
    }

    [Fact]
    public void A_flush_that_fails_drops_everything_and_says_so()
    {
        m_host.Plugin.Answer = static (name, arguments, result) => name != nameof(IHalvaneGpu.AcquireSlot) ? result : Refuse(arguments, GpuUploadError.OutOfMemory);
        Hold(1, 32);
        Assert.Equal("[Test] GPU upload failed (OutOfMemory).", Assert.Throws<InvalidOperationException>(() => m_atlas.FlushPending()).Message);
        Assert.Equal((1, 0), (m_losses, m_atlas.EntryCount));
        m_host.Plugin.Answer = static (_, _, result) => result;
        Frame(() => Hold(2, 32));
        AssertFilled(2);
    }

    /// <summary>
    /// The arguments array carries the out values back to the caller, so a refusal has to empty
    /// them as well as return its error.
    /// </summary>
    static object Refuse(object?[] arguments, GpuUploadError error)
    {
        (arguments[1], arguments[2], arguments[3]) = (0u, 0u, default(Memory<byte>));
        return error;
    }

    [Fact]
    public void Changed_pages_and_low_memory_leave_a_working_atlas()
    {
        Frame(() => Hold(1, 64));
        m_atlas.Reconfigure(256);
        Assert.Equal((1, 0), (m_losses, m_atlas.EntryCount));
        Frame(() => Hold(2, 64));
        m_atlas.BeginFrame();
        m_atlas.Release(2);
        m_host.RunLowMemory();
        Assert.Equal((0, 0), (m_atlas.EntryCount, m_atlas.PageCount));
        Frame(() => Hold(3, 64));
        AssertFilled(3);
        Assert.Equal(256, m_atlas.AtlasTexture!.Width);
        // 32 is smaller than the largest tile, 64, and 100 is no multiple of it.
        foreach (var size in (int[])[0, 32, 100]) Assert.Throws<ArgumentOutOfRangeException>(() => m_atlas.Reconfigure(size));
        Assert.Throws<ArgumentException>(() => new WorkerAtlas());
    }
}
