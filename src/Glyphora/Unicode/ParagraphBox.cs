namespace Halvane;

/// <summary>The box that a paragraph is wrapped in, when it isn't the text's own width.</summary>
public readonly struct ParagraphBox(int frame, float width, float marginBase)
{
    /// <summary>Negative for the root box.</summary>
    public readonly int frame = frame;
    public readonly float width = width;

    /// <summary>The part of the start margins that lies outside the box.</summary>
    public readonly float marginBase = marginBase;

    public static ParagraphBox Root => new(-1, 0, 0);
}
