namespace Zarnock.Engine.Drawing;

/// <summary>Texels of one layer and mip level; x and y count from the lower left corner.</summary>
public readonly record struct TextureRegion(int X, int Y, int Width, int Height, int Layer = 0, int Mip = 0);
