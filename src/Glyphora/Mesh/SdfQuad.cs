namespace Halvane;

/// <summary>A quad of a text's mesh and the layer that it belongs to.</summary>
/// <param name="sequence">Layers are drawn from the lowest up. -1 is that of the glyphs themselves.</param>
/// <param name="baseIdx">The first of its four vertices.</param>
/// <param name="blend">How it lies over what is below.</param>
readonly record struct SdfQuad(int sequence, int baseIdx, LayerBlend blend);
