/*
 * Compares 256 tiles written one by one into a texture with the same number sent through a
 * GpuAtlas, and with an atlas frame that has nothing to send. In Upload, AskForTiles allocates
 * tiles and queues their placements, the flush delivers the queue through Items, and a fence waits
 * for the card. An atlas frame keeps the order BeginFrame, requests, FlushPending, commit.
 */
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;

namespace Halvane.Benchmarks;

/// <summary>A frame that needs 256 new tiles of 128 x 128 colours, until the graphics card has them all: 16 MB.</summary>
public class AtlasBenchmarks
{
    /// <summary>
    /// A tile has 4 * 128 * 128 = 65,536 bytes.
    /// </summary>
    const int Tiles = 256, TileSize = 128, BytesOfTile = 4 * TileSize * TileSize;

    readonly byte[] m_pixels = new byte[BytesOfTile];
    GameHost m_host = null!;
    Gpu m_gpu = null!;
    Texture m_texture = null!;
    FilledAtlas m_atlas = null!;

    [GlobalSetup]
    public void Open()
    {
        m_host = new GameHost();
        m_host.Start(HalvaneStart.Hooks);
        m_gpu = Gpu.OpenOffscreen();
        // 2048 / 128 = 16 tiles fit in a row, so the 256 tiles fill the layer exactly.
        m_texture = new Texture(2048, 2048, layers: 1);
        m_atlas = new FilledAtlas();
        // Needs the host, the Gpu and the atlas made above, and keeps the cost of the very first
        // upload out of the measurements.
        Upload();
    }

    [GlobalCleanup]
    public void Close()
    {
        m_atlas.Dispose();
        m_host.Dispose();
        m_gpu.Dispose();
    }

    /// <summary>What one would do without an atlas: each tile is drawn, then written into a texture.</summary>
    [Benchmark(Baseline = true)]
    public void TileByTile()
    {
        for (var i = 0; i < Tiles; i++)
        {
            m_pixels.AsSpan().Fill((byte)i);
            // Tile 17 is in column 1 of row 1, so it goes to (128, 128).
            m_texture.Write<byte>(new TextureRegion(i % 16 * TileSize, i / 16 * TileSize, TileSize, TileSize), m_pixels);
        }
        WaitForCard();
    }

    [Benchmark]
    public void Upload()
    {
        m_atlas.BeginFrame();
        m_atlas.AskForTiles();
        // Without this check a failed upload would pass for a fast one.
        if (!m_atlas.FlushPending()) throw new InvalidOperationException("The tiles were not uploaded.");
        m_atlas.CommitPresentationAfterPublication();
        WaitForCard();
    }

    /// <summary>A frame without new tiles.</summary>
    [Benchmark]
    public void Idle()
    {
        m_atlas.BeginFrame();
        m_atlas.FlushPending();
        m_atlas.CommitPresentationAfterPublication();
        GpuUpload.Pump();
    }

    void WaitForCard()
    {
        using var fence = m_gpu.CreateFence();
        fence.Wait();
    }

    /// <summary>Workers fill the tiles right where the upload takes them from, as glyphs are drawn.</summary>
    sealed class FilledAtlas() : GpuAtlas<GpuTilePlacement>(new GpuAtlasConfig { TileSizes = [TileSize], PixelTiles = false, Label = "Benchmark" })
    {
        readonly List<GpuTilePlacement> m_queue = [];
        // Rises by one for each tile and is never reset, so each upload asks for entries that the
        // atlas has not seen: keys 1 to 256, then 257 to 512.
        long m_lastKey;

        protected override bool HasConsumerPendingWork => m_queue.Count > 0;

        public void AskForTiles()
        {
            for (var i = 0; i < Tiles; i++)
            {
                var slot = AllocateTile(TileSize);
                var placement = new GpuTilePlacement { PageIndex = slot.PageIndex, EncodedTile = slot.EncodedTile };
                InsertEntry(++m_lastKey, placement);
                ProtectForBatch(m_lastKey);
                m_queue.Add(placement);
            }
        }

        protected override bool FlushPendingWork(ref FlushTransaction transaction)
        {
            var items = new Items(this);
            // When delivery fails the queue stays, and HasConsumerPendingWork remains true; it is
            // emptied only after success.
            if (!TryDeliverUploads(ref items, ref transaction)) return false;
            m_queue.Clear();
            return true;
        }

        readonly struct Items(FilledAtlas atlas) : IGpuUploadItems
        {
            public int Count => atlas.m_queue.Count;

            /// <summary>
            /// Each placement gives one region. Its size and the bytes reported must match what
            /// Write fills for an item.
            /// </summary>
            public int GetRegions(int index, long slotOffset, Span<GpuUploadRegion> regions, out int bytes)
            {
                var placement = atlas.m_queue[index];
                atlas.DecodeTileXY(placement.EncodedTile, TileSize, out var x, out var y);
                regions[0] = GpuUploadRegion.ForLayers(0, placement.PageIndex, 1, x, y, TileSize, TileSize, slotOffset);
                bytes = BytesOfTile;
                return 1;
            }

            /// <summary>
            /// Item i fills bytes i * 65,536 up to the start of the next item, so the workers never
            /// write to the same place. The slot must hold count tiles, or Slice throws. It comes
            /// as Memory because a lambda cannot capture a span.
            /// </summary>
            public void Write(int start, int count, Memory<byte> slot) =>
                WorkerPool.Execute(count, i => slot.Span.Slice(i * BytesOfTile, BytesOfTile).Fill((byte)i));

            public void Submitted(int start, int count) { }
        }
    }
}
