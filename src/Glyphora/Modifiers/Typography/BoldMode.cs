namespace Halvane;

public enum BoldMode : byte
{
    /// <summary>A heavier face where the font has one, else the same face with thicker strokes.</summary>
    Auto,
    Synthetic,
    Real,
}
