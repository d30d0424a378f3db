using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>A material with another blend or a picture to paint with.</summary>
public readonly record struct SurfaceMaterialKey(int sourceId, LayerBlend blend, Texture? texture);
