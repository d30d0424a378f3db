using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Switches what the framework's shaders can draw.</summary>
public static class HalvaneShaderVariants
{
    static readonly (HalvaneShaderFeature Feature, string Keyword)[] keywords =
    [
        (HalvaneShaderFeature.Glyphs, "HALVANE_GLYPHS"),
        (HalvaneShaderFeature.RoundedRectangles, "HALVANE_ROUNDED_RECTANGLES"),
        (HalvaneShaderFeature.Shapes, "HALVANE_SHAPES"),
        (HalvaneShaderFeature.AtlasQuads, "HALVANE_ATLAS_QUADS"),
    ];

    /// <summary>By tier, the keyword that its materials switch on, and what the shaders must be able to draw for it.</summary>
    public static IReadOnlyList<(string? Keyword, HalvaneShaderFeature Feature)> Tiers { get; } =
    [
        (null, HalvaneShaderFeature.None),
        ("HALVANE_TIER_TEXT", HalvaneShaderFeature.Glyphs),
        ("HALVANE_TIER_STYLED_TEXT", HalvaneShaderFeature.Glyphs),
        ("HALVANE_TIER_UNITED_TEXT", HalvaneShaderFeature.Glyphs),
        ("HALVANE_TIER_PANEL_SHAPES", HalvaneShaderFeature.Shapes),
        ("HALVANE_TIER_BASIC_SHAPES", HalvaneShaderFeature.Shapes),
        ("HALVANE_TIER_SHAPES", HalvaneShaderFeature.Shapes),
        ("HALVANE_TIER_ATLAS_QUADS", HalvaneShaderFeature.AtlasQuads),
    ];

    /// <summary>Who can draw shapes needs no rounded rectangles of their own.</summary>
    public static HalvaneShaderFeature Normalize(HalvaneShaderFeature features)
    {
        if ((uint)features >= 16) throw new ArgumentOutOfRangeException(nameof(features), features, "Unknown shader capabilities.");
        return features.HasFlag(HalvaneShaderFeature.Shapes) ? features & ~HalvaneShaderFeature.RoundedRectangles : features;
    }

    public static void Apply(HalvaneShaderFeature features)
    {
        features = Normalize(features);
        foreach (var (feature, keyword) in keywords) Shader.SetGlobalKeyword(keyword, features.HasFlag(feature));
    }
}
