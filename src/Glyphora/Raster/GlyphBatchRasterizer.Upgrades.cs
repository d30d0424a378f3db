/*
 * Gathers wishes for more padding or larger tiles by glyph, mode and kind, and carries them out
 * together in ProcessUpgrades, which then empties the queue. Both methods use the same static
 * dictionary without a lock.
 */
namespace Halvane;

static partial class GlyphBatchRasterizer
{
    internal enum AtlasUpgrade : byte { PadTier, TileSize }

    /// <param name="Level">The pad tier, or by how many sizes the tile grows.</param>
    internal readonly record struct AtlasUpgradeRequest(
        AtlasUpgrade Kind, int Level, long GlyphKey, uint GlyphIndex, GlyphoraFont.Core Font, long VarHash48, int[]? FtCoords, GlyphoraRenderMode Mode);

    static readonly Dictionary<(long, GlyphoraRenderMode, AtlasUpgrade), AtlasUpgradeRequest> upgrades = [];

    /// <summary>When one glyph has several wishes, the greatest counts.</summary>
    public static void QueueUpgrades(List<AtlasUpgradeRequest> requests)
    {
        foreach (var request in requests)
        {
            var key = (request.GlyphKey, request.Mode, request.Kind);
            // Levels 1, 3, 2 for one key leave 3; an equal level keeps the earlier request.
            if (!upgrades.TryGetValue(key, out var queued) || queued.Level < request.Level) upgrades[key] = request;
        }
    }

    public static void ProcessUpgrades()
    {
        if (upgrades.Count == 0) return;
        // Two passes, so that all tile sizes are done before the first pad tier, whatever order
        // the dictionary yields.
        foreach (var request in upgrades.Values)
            if (request.Kind == AtlasUpgrade.TileSize) Carry(request);
        foreach (var request in upgrades.Values)
            if (request.Kind == AtlasUpgrade.PadTier) Carry(request);
        upgrades.Clear();
    }

    /// <summary>A glyph that fails stays as it is.</summary>
    static void Carry(AtlasUpgradeRequest request)
    {
        // Caught for each request, so that one failure neither stops the rest nor skips the
        // clearing of the queue.
        try
        {
            // For a pad tier the atlas is asked first; the font extracts the glyph again only when
            // that returns false.
            if (request.Kind == AtlasUpgrade.TileSize)
                request.Font.ReExtractForTileSizeUpgrade(request.GlyphIndex, request.VarHash48, request.FtCoords, request.Mode, request.Level);
            else if (!GlyphAtlas.GetInstance(request.Mode).TryUpgradePendingTier(request.GlyphKey, (byte)request.Level))
                request.Font.ReExtractForTierUpgrade(request.GlyphIndex, request.VarHash48, request.FtCoords, request.Mode, (byte)request.Level);
        }
        catch (Exception error)
        {
            TellOnce(request.Font, error);
        }
    }
}
