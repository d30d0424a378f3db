/*
 * Compares floats with a tolerance of a millionth of the larger magnitude, and a tiny floor that
 * lets 0 equal 0 under the strict comparison.
 */
namespace Halvane;

static class FloatTolerance
{
    /// <summary>Equal but for rounding.</summary>
    public static bool IsApproximately(this float a, float b) => Math.Abs(a - b) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);
}
