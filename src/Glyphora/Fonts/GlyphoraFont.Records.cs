using System.Numerics;

namespace Halvane;

public enum GlyphoraFontError { Success, InvalidFile }

public partial class GlyphoraFont
{
    /// <summary>What is special about one glyph. A size, scale or advance of 0 stays the font's own.</summary>
    public record struct GlyphOverride
    {
        public uint glyphIndex;
        public int tileSizeOverride;
        public float advanceScale;
        public Vector2 offset;
        public float scale;

        internal readonly bool HasMetricChange => advanceScale > 0 && advanceScale != 1 || offset != Vector2.Zero || scale > 0 && scale != 1;
    }

    /// <summary>Where a variable font stands on an axis unless a text says otherwise.</summary>
    public record struct AxisDefault
    {
        public int tag;
        public float value;
    }

    public record struct VariableAxisMetadata
    {
        public int tag;
        public float minValue, defaultValue, maxValue;
    }
}
