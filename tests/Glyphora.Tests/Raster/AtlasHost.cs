using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;

namespace Halvane.Tests;

/// <summary>A game without a window but with a real graphics driver, and empty glyph atlases.</summary>
sealed class AtlasHost : IDisposable
{
    readonly GameHost host = new();
    readonly Gpu gpu;

    public AtlasHost(int width = 64, int height = 64)
    {
        host.Start(HalvaneStart.Hooks);
        gpu = Gpu.OpenOffscreen(width, height);
        GpuUpload.Connect(new HalvaneGpu());
    }

    /// <summary>As the texts' frame goes: ask for glyphs, upload them, show them.</summary>
    public void Frame(Action ask)
    {
        GlyphAtlas.ForEachInstance(static atlas => atlas.BeginFrame());
        ask();
        Assert.True(GlyphAtlas.FlushPendingInstances());
        GlyphAtlas.CommitMeshChanges();
        host.Step();
    }

    /// <summary>A glyph's tile as the graphics card has it, lowest row first.</summary>
    public static byte[] Read(GlyphAtlas atlas, in GlyphAtlas.GlyphEntry entry)
    {
        var size = atlas.TileSizeFromEncoded(entry.EncodedTile);
        atlas.DecodeTileXY(entry.EncodedTile, size, out var x, out var y);
        var texels = new byte[size * size * atlas.AtlasTexture!.Format.BytesPerTexel()];
        Gpu.Current.Read(atlas.AtlasTexture, new TextureRegion(x, y, size, size, entry.PageIndex), texels);
        return texels;
    }

    public void Dispose()
    {
        GlyphAtlas.DisposeInstances();
        GlyphTransformTable.DisposeTable();
        host.Step();
        host.Dispose();
        gpu.Dispose();
    }
}
