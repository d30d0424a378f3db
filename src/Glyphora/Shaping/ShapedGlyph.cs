namespace Halvane;

/// <summary>A glyph in the size its text was shaped at.</summary>
public struct ShapedGlyph
{
    public const int NoGlyph = -1;

    public int glyphId;
    /// <summary>Index of its character in the text.</summary>
    public int cluster;
    public float advanceX, advanceY, offsetX, offsetY;

    /// <summary>Makes it as if it had been shaped in so many times the size. Marks stay on their letters when both are scaled.</summary>
    public void Scale(float factor)
    {
        advanceX *= factor;
        offsetX *= factor;
        offsetY *= factor;
    }
}
