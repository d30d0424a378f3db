namespace Halvane;

/// <summary>Draws a line under its ranges.</summary>
public partial class UnderlineModifier : BaseLineModifier
{
    protected override float GetLineOffset(in FaceInfo faceInfo, float scale) => faceInfo.underlineOffset * scale;
}
