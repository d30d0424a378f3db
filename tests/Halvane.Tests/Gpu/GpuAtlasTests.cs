namespace Halvane.Tests;

public sealed class GpuAtlasTests : IDisposable
{
    readonly UploadHost m_host = new(draws: true);
    readonly WorkerAtlas m_atlas = new(32, 64);

    public void Dispose()
    {
        m_atlas.Dispose();
        m_host.Dispose();
    }

    GpuTilePlacement Hold(long key, int tileSize)
    {
        var placement = m_atlas.Add(key, tileSize);
        m_atlas.AddRef(key);
        return placement;
    }

    [Fact]
    public void Tiles_written_by_workers_lie_in_the_texture()
    {
        for (var frame = 0; frame < 3; frame++)
        {
            m_atlas.BeginFrame();
            for (var i = 0; i < 10; i++) Hold(10 * frame + i + 1, i % 2 == 0 ? 32 : 64);
            Assert.True(m_atlas.FlushPending());
            m_atlas.CommitPresentationAfterPublication();
            m_host.Step();
        }
        for (var key = 1; key <= 30; key++) Assert.All(m_atlas.Read(key), texel => Assert.Equal(key, texel));
        Assert.Equal(m_atlas.PageCount, m_atlas.AtlasTexture!.Layers);
    }
}
