namespace Halvane;

/// <summary>The paints of a chosen library.</summary>
public sealed partial class AssetPaintProvider : AssetNamedCatalog<PaintSwatch, GlyphoraPaints>, IPaintProvider;
