namespace Halvane;

/// <summary>What a vertex is painted with, as shaders read it.</summary>
public static class PaintKind
{
    public const float Solid = 0, Linear = 1, Radial = 2, Angular = 3, Texture = 4, TiledTexture = 5, Distance = 6, Pattern = 7;

    public static float OfProjection(PaintProjectionKind kind) => (int)kind + 1;

    public static float OfTexture(PaintFit fit) => fit == PaintFit.Tile ? TiledTexture : Texture;
}
