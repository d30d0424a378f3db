using System.Numerics;

namespace Halvane;

/// <summary>What to measure, and how. What is not set is the component's own.</summary>
public struct TextMeasureOptions
{
    /// <summary>Measured in place of the component's text.</summary>
    public string? text;

    /// <summary>Without end unless set.</summary>
    public float? maxWidth, maxHeight;

    public float? fontSize, minFontSize, maxFontSize;
    public bool? autoSize, wordWrap;

    /// <summary>Left, lower, right and upper.</summary>
    public Vector4? padding;
}
