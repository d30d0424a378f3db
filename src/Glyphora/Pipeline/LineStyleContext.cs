namespace Halvane;

/// <summary>How a line is about to be aligned and justified. Listeners change what they want otherwise for this line.</summary>
public struct LineStyleContext
{
    public int lineIndex, startCluster, endCluster;

    /// <summary>How much of its box the line leaves free; negative where it is too wide for that.</summary>
    public float free;
    public HorizontalAlignment alignment;
    public TextJustify justify;
    public LastLineAlignment lastLine;
    public float wordSpaceMin, wordSpaceMax;
    public float characterSpaceMin, characterSpaceMax;
    public float glyphScaleMin, glyphScaleMax;
}
