namespace Halvane;

/// <summary>Draws a line under its ranges: a plain, double, dotted, dashed or wavy one, as <c>LineStyle</c> has them: <c>&lt;u=double&gt;</c>.</summary>
public partial class UnderlineModifier : BaseLineModifier
{
    protected override float GetLineOffset(in FaceInfo faceInfo, float scale) => faceInfo.underlineOffset * scale;
}
