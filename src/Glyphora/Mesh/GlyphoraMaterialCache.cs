/*
 * Passes the SDF, MSDF and colour atlases on to the global shader properties, each through one
 * binding that lives as long as the program. An atlas that doesn't exist yet is handed on as null,
 * so EnsureAtlasSubscription has to be called again once it does.
 */
namespace Halvane;

/// <summary>Shows the glyph atlases to all shaders.</summary>
static class GlyphoraMaterialCache
{
    static readonly AtlasGlobalBinding sdfAtlas = new(HalvaneShaderIds.GlyphSdf, HalvaneShaderIds.GlyphSdfTexelSize);
    static readonly AtlasGlobalBinding msdfAtlas = new(HalvaneShaderIds.GlyphMsdf, HalvaneShaderIds.GlyphMsdfTexelSize);
    static readonly AtlasGlobalBinding colorAtlas = new(HalvaneShaderIds.GlyphColor, HalvaneShaderIds.GlyphColorTexelSize);

    /// <summary>Follows the atlases that exist by now.</summary>
    public static void EnsureAtlasSubscription()
    {
        sdfAtlas.EnsureSubscription(GlyphAtlas.TryGetExistingInstance(GlyphoraRenderMode.SDF, out var sdf) ? sdf : null);
        msdfAtlas.EnsureSubscription(GlyphAtlas.TryGetExistingInstance(GlyphoraRenderMode.MSDF, out var msdf) ? msdf : null);
        colorAtlas.EnsureSubscription(GlyphAtlas.Color);
    }
}
