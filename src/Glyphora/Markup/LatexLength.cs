namespace Halvane;

/// <summary>A length in em, or a part of the width that is there.</summary>
public readonly struct LatexLength(float value, bool relative)
{
    public readonly float value = value;
    public readonly bool relative = relative;

    public static LatexLength Em(float value) => new(value, relative: false);

    public float Resolve(float emSize, float availableWidth) => value * (relative ? availableWidth : emSize);
}
