namespace Halvane;

/// <summary>What a text can be counted in.</summary>
public enum TextUnit : byte
{
    /// <summary>What readers take for one character.</summary>
    Cluster,
    Word,

    /// <summary>A line as it is broken, not as it is written.</summary>
    Line,
    Paragraph,
}
