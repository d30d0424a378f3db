namespace Halvane;

/// <summary>The room between the atoms of a formula, by their classes.</summary>
static class MathSpacing
{
    public const float ThinMu = 3, MediumMu = 4, ThickMu = 5, MuPerEm = 18, EmPerMu = 1 / MuPerEm;

    const int AtomTypeCount = 8;

    static ReadOnlySpan<float> SpacingMu => [0, ThinMu, MediumMu, ThickMu];

    /// <summary>A row for each class on the left: 1 is thin, 2 medium, 3 thick, and what is negative is left out in scripts.</summary>
    static ReadOnlySpan<sbyte> SpacingTable =>
    [
        //Ord Op Bin Rel Open Close Punct Inner
         0,  1, -2, -3,  0,  0,  0, -1, // Ord
         1,  1,  0, -3,  0,  0,  0, -1, // Op
        -2, -2,  0,  0, -2,  0,  0, -2, // Bin
        -3, -3,  0,  0, -3,  0,  0, -3, // Rel
         0,  0,  0,  0,  0,  0,  0,  0, // Open
         0,  1, -2, -3,  0,  0,  0, -1, // Close
        -1, -1,  0, -1, -1, -1, -1, -1, // Punct
        -1,  1, -2, -3, -1,  0, -1, -1, // Inner
    ];

    public static float GetSpacingMu(MathAtomType left, MathAtomType right, bool isScript)
    {
        var code = SpacingTable[(int)left * AtomTypeCount + (int)right];
        return code < 0 && isScript ? 0 : SpacingMu[Math.Abs(code)];
    }

    public static float GetSpacingPx(MathAtomType left, MathAtomType right, bool isScript, float fontSize) =>
        MuToPixels(GetSpacingMu(left, right, isScript), fontSize);

    public static float MuToPixels(float mu, float fontSize) => mu * fontSize * EmPerMu;

    /// <summary>A plus or a minus with nothing to its left that it could join is a sign.</summary>
    public static bool ShouldBinBecomeOrd(int prevType) =>
        prevType < 0 || (MathAtomType)prevType is MathAtomType.Op or MathAtomType.Bin or MathAtomType.Rel or MathAtomType.Open or MathAtomType.Punct;

    public static bool ShouldBinBecomeOrdRight(int nextType) =>
        nextType < 0 || (MathAtomType)nextType is MathAtomType.Rel or MathAtomType.Close or MathAtomType.Punct;
}
