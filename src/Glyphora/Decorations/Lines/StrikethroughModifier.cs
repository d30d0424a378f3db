/*
 * Picks a line's height from the font's metrics.
 */
namespace Halvane;

/// <summary>Draws a line through its ranges.</summary>
public partial class StrikethroughModifier : BaseLineModifier
{
    /// <summary>
    /// Zero offset counts as unset: ascent 40, scale 0.5 and no mean line give 7.
    /// </summary>
    protected override float GetLineOffset(in FaceInfo faceInfo, float scale) => scale * faceInfo switch
    {
        { strikethroughOffset: not 0 } => faceInfo.strikethroughOffset,
        { meanLine: > 0 } => faceInfo.meanLine / 2f,
        _ => faceInfo.ascentLine * 0.35f,
    };
}
