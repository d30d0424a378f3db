/*
 * Pairs a glyph's index with its metrics as an immutable value.
 */
namespace Halvane;

public readonly struct Glyph(uint index, GlyphMetrics metrics)
{
    public readonly uint index = index;
    public readonly GlyphMetrics metrics = metrics;
}
