namespace Halvane;

partial class TextProcessor
{
    /// <summary>The heights of the lines at hand, and what they were computed for.</summary>
    internal struct LineHeightCache
    {
        public float fontSize;

        /// <summary>The height of the text before its box is trimmed.</summary>
        public float rawHeight;

        /// <summary>Measures of the text's first font.</summary>
        public float mainAscender, mainDescender;

        public float effectiveFirstLineHeight, effectiveLastLineHeight;
        public LineHeightMode lineHeightMode;
        public LeadingDistribution leadingDistribution;
        public float lineHeightScale;
        public float fitLineHeightScale;

        /// <summary>Fits no font size.</summary>
        public static LineHeightCache Empty => new() { fontSize = -1 };

        public static LineHeightCache Key(float fontSize, in LayoutSettings layout, float fitLineHeightScale) => new()
        {
            fontSize = fontSize,
            lineHeightMode = layout.lineHeightMode,
            leadingDistribution = layout.leadingDistribution,
            lineHeightScale = layout.lineHeightScale,
            fitLineHeightScale = fitLineHeightScale,
        };

        public readonly bool MatchesFor(float fontSize, in LayoutSettings layout, float fitLineHeightScale) =>
            Math.Abs(fontSize - this.fontSize) < CacheEpsilon
            && lineHeightMode == layout.lineHeightMode && leadingDistribution == layout.leadingDistribution
            && Math.Abs(fitLineHeightScale - this.fitLineHeightScale) < CacheEpsilon
            && (lineHeightMode != LineHeightMode.Scaled || Math.Abs(layout.lineHeightScale - lineHeightScale) < CacheEpsilon);
    }
}
