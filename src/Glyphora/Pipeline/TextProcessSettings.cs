namespace Halvane;

/// <summary>What one pass over a text goes by.</summary>
public struct TextProcessSettings
{
    /// <summary>Stands for a width or height without end.</summary>
    public const float FloatMax = 32767;

    public LayoutSettings layout;
    public float fontSize;
    public TextDirection baseDirection;
    public bool enableWordWrap;

    public static bool IsUnbounded(float extent) => extent >= FloatMax;
}
