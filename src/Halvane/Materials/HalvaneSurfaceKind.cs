namespace Halvane;

/// <summary>What a vertex belongs to: see <see cref="HalvaneCore.PackSurface"/>.</summary>
public enum HalvaneSurfaceKind
{
    GlyphSdf,
    GlyphMsdf,
    GlyphColor,
    Shape,
    AtlasQuad,
    Image,
}
