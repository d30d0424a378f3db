namespace Halvane;

/// <summary>What the framework's shaders can draw besides plain quads.</summary>
[Flags]
public enum HalvaneShaderFeature
{
    None = 0,
    Glyphs = 1,
    RoundedRectangles = 2,
    Shapes = 4,
    AtlasQuads = 8,
}
