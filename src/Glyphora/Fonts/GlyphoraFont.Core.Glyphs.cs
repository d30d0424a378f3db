using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Halvane;

public partial class GlyphoraFont
{
    partial class Core
    {
        Dictionary<long, Glyph>? glyphLookupDictionary;
        readonly GlyphOverrides? glyphOverrides;

        /// <summary>The character's glyph, or that of one that looks the same; 0 without either.</summary>
        public uint GetGlyphIndexForUnicode(uint codepoint)
        {
            if (!HasFontBackend) return 0;
            var glyph = Shaper.GetGlyphIndex(this, (int)codepoint);
            if (glyph != 0) return glyph;
            return codepoint switch
            {
                0x00A0 => Shaper.GetGlyphIndex(this, ' '), // no-break space
                0x00AD or 0x2011 => Shaper.GetGlyphIndex(this, '-'), // soft and non-breaking hyphen
                _ => 0,
            };
        }

        /// <summary>The glyphs already placed in an atlas, by their key there.</summary>
        public Dictionary<long, Glyph> GlyphLookupTable
        {
            get
            {
                if (glyphLookupDictionary is null) ReadFontDefinition();
                return glyphLookupDictionary!;
            }
        }

        public int MaterializedGlyphCount => glyphLookupDictionary?.Count ?? 0;

        public virtual void ReadFontDefinition() => glyphLookupDictionary ??= [];

        /// <summary>Finds the picture of a glyph in the font's own texture. Most fonts have none: their glyphs are atlas tiles.</summary>
        public virtual bool TryGetColorTexture(uint glyphIndex, out Texture? texture, out Vector2 uvMin, out Vector2 uvMax, out GlyphMetrics metrics)
        {
            (texture, uvMin, uvMax, metrics) = (null, default, default, default);
            return false;
        }

        internal bool IsNonEmptyGlyph(long key) =>
            glyphLookupDictionary is { } table && table.TryGetValue(key, out var glyph) && glyph.metrics is { width: > 0, height: > 0 };

        public bool HasGlyphMetricOverrides => glyphOverrides is { ChangesMetrics: true };
        public float GetGlyphAdvanceScale(uint glyph) => glyphOverrides?.AdvanceScaleOf(glyph) ?? 1;
        public float ApplyAdvanceOverride(uint glyph, float advance) => HasGlyphMetricOverrides ? advance * GetGlyphAdvanceScale(glyph) : advance;

        /// <summary>How a glyph's quad is scaled and moved; false when it isn't.</summary>
        public bool TryGetGlyphQuadOverride(uint glyph, out float scale, out float offsetX, out float offsetY)
        {
            (scale, offsetX, offsetY) = (1, 0, 0);
            return glyphOverrides?.TryGetQuad(glyph, out scale, out offsetX, out offsetY) == true;
        }
    }
}
