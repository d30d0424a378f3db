namespace Halvane;

/// <summary>A colour glyph whose font brings its picture in a texture of its own: it is no part of the text's own draws.</summary>
readonly record struct ExternalFace(int faceBaseIdx, int cluster, int sequence, LayerBlend blend);
