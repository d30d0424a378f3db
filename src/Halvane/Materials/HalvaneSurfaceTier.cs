namespace Halvane;

/// <summary>What a material's meshes hold, so that its shader can leave out the rest.</summary>
public enum HalvaneSurfaceTier
{
    Full,
    Text,
    StyledText,
    UnitedText,
    PanelShapes,
    BasicShapes,
    Shapes,
    AtlasQuads,
}
