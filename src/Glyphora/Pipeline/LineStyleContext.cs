namespace Halvane;

/// <summary>How a line is about to be aligned and justified. Listeners change what they want otherwise for this line.</summary>
public struct LineStyleContext
{
    public int lineIndex, startCluster, endCluster;
    public HorizontalAlignment alignment;
    public TextJustify justify;
    public LastLineAlignment lastLine;
    public float wordSpaceMin, wordSpaceMax;
    public float characterSpaceMin, characterSpaceMax;
    public float glyphScaleMin, glyphScaleMax;
}
