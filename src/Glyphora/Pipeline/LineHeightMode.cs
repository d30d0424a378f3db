namespace Halvane;

/// <summary>Where the height of a line comes from.</summary>
public enum LineHeightMode : byte
{
    /// <summary>The tallest font on the line.</summary>
    Content,

    /// <summary>The text's first font, whatever else stands on the line.</summary>
    Primary,

    /// <summary>A multiple of the font size.</summary>
    Scaled,
}
