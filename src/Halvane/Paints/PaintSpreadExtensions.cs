/*
 * Folds gradient parameters into 0 to 1 and packs paint settings into one number for shaders.
 */
namespace Halvane;

/// <summary>The spread in a gradient's parameter, and in the code by which shaders know a paint: kind + 16 · spread + 64 · drive + 256 · row.</summary>
public static class PaintSpreadExtensions
{
    public const int CodeStep = 16;

    /// <summary>
    /// For t = 1.25, Clamp gives 1, Repeat 0.25 and Mirror 0.75; for −0.25, Repeat gives 0.75 and
    /// Mirror 0.25.
    /// </summary>
    public static float Wrap(this PaintSpread spread, float t) => spread switch
    {
        PaintSpread.Clamp => Math.Clamp(t, 0, 1),
        PaintSpread.Repeat => Math.Clamp(t - MathF.Floor(t), 0, 1),
        PaintSpread.Mirror => 1 - MathF.Abs(Math.Clamp(t - 2 * MathF.Floor(t / 2), 0, 2) - 1),
        _ => throw new ArgumentOutOfRangeException(nameof(spread), spread, "Unknown paint spread."),
    };

    public static float Pack(this PaintSpread spread, float kindCode) => kindCode != PaintKind.Pattern
        ? (int)spread * CodeStep + kindCode
        : throw new ArgumentException("A pattern paint packs through PackPattern, with the atlas row that describes it.", nameof(kindCode));

    /// <summary>
    /// Mirror with row 3 and drive 1 gives 7 + 32 + 64 + 768 = 871. Drive is clamped to 0 to 3 so
    /// that it can't spill into the row.
    /// </summary>
    public static float PackPattern(this PaintSpread spread, int patternRow, int patternDrive) => patternRow >= 0
        ? PaintKind.Pattern + (int)spread * CodeStep + 64 * Math.Clamp(patternDrive, 0, 3) + 256 * patternRow
        : throw new ArgumentOutOfRangeException(nameof(patternRow), patternRow, "A pattern paint needs the atlas row that describes it.");
}
