namespace Halvane;

public enum RevealFlipAxis : byte
{
    /// <summary>The glyph begins without width.</summary>
    Horizontal,
    Vertical,
}
