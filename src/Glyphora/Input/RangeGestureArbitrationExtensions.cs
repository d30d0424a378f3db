namespace Halvane;

static class RangeGestureArbitrationExtensions
{
    /// <summary>A range has taken the drag, and doesn't share it with this.</summary>
    public static bool Excludes(this RangeGestureArbitration arbitration, RangeGestureCompatibility other) =>
        arbitration.claimed && arbitration.compatibility != other;
}
