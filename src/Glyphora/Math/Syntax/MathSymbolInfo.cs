namespace Halvane;

readonly struct MathSymbolInfo(int codepoint, MathAtomType atomType)
{
    /// <summary>0 for an operator that is written with the letters of its command, -1 for an accent.</summary>
    public readonly int codepoint = codepoint;
    public readonly MathAtomType atomType = atomType;
    public readonly bool isAccent;
    public readonly int accentCodepoint;

    public MathSymbolInfo(int codepoint, MathAtomType atomType, int accentCodepoint) : this(codepoint, atomType) =>
        (isAccent, this.accentCodepoint) = (true, accentCodepoint);
}
