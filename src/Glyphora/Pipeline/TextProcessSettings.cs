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

    /// <summary>Something is to be seen in a text without characters, as the bullet of a list item in which nothing was written yet: it has a line all the same.</summary>
    public bool hasLineWhileEmpty;

    public static bool IsUnbounded(float extent) => extent >= FloatMax;
}
