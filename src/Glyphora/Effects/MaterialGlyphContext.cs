using System.Numerics;

namespace Halvane;

/// <summary>The glyph that a <see cref="MaterialGlyphWriter"/> is asked about.</summary>
/// <param name="Cluster">Its code point.</param>
/// <param name="GlyphIndexInSelection">Counts the glyphs of all the modifier's ranges.</param>
/// <param name="CursorX">The pen, in the mesh.</param>
/// <param name="BaselineY">The pen, in the mesh.</param>
/// <param name="GlyphHeight">The side of its quad.</param>
/// <param name="Parameter">What markup says for its range.</param>
public readonly record struct MaterialGlyphContext(
    int Cluster, int GlyphIndexInSelection, float CursorX, float BaselineY, float GlyphHeight, string? Parameter);

/// <summary>Says what a shader gets for one glyph. May run on any thread.</summary>
public delegate void MaterialGlyphWriter(in MaterialGlyphContext context, ref Vector4 uv2, ref Vector4 uv3);
