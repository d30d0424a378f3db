namespace Halvane;

/// <summary>What a face says about itself, in its own units.</summary>
public record struct FaceInfo
{
    public int faceIndex;
    public string? familyName, styleName;
    public int weightClass;
    public bool isItalic;
    public int unitsPerEm, lineHeight, ascentLine, capLine, meanLine, descentLine;
    public int typoAscent, typoDescent, typoLineGap;
    /// <summary>The descent is stored negative.</summary>
    public int winAscent, winDescent;
    public bool useTypoMetrics;
    public int superscriptOffset, superscriptSize, subscriptOffset, subscriptSize;
    public int underlineOffset, underlineThickness, strikethroughOffset, strikethroughThickness;
    public int tabWidth;
}
