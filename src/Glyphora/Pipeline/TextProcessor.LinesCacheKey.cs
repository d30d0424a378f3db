/*
 * Tells whether broken lines can be kept: EnsureLines asks Matches, and BreakForLayout calls Set
 * only after breaking, since BreakLines clears valid.
 */
namespace Halvane;

partial class TextProcessor
{
    /// <summary>
    /// Widths or sizes closer than this count as equal, so 100 and 100.0005 share their lines.
    /// </summary>
    internal const float CacheEpsilon = 0.001f;

    /// <summary>What the lines at hand were broken for.</summary>
    internal struct LinesCacheKey
    {
        public bool valid;
        public float width;
        public float fontSize;
        public bool wordWrap;

        public void Set(float width, float fontSize, bool wordWrap) =>
            (valid, this.width, this.fontSize, this.wordWrap) = (true, width, fontSize, wordWrap);

        public readonly bool Matches(float width, float fontSize, bool wordWrap) =>
            valid && Math.Abs(width - this.width) < CacheEpsilon && Math.Abs(fontSize - this.fontSize) < CacheEpsilon && wordWrap == this.wordWrap;
    }
}
