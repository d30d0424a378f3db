namespace Halvane;

/// <summary>Neutral, ambiguous, halfwidth, wide, fullwidth or narrow. Stored in the property data: the order stays.</summary>
public enum EastAsianWidth : byte
{
    N, A, H, W, F, Na,
}
