namespace Halvane;

/// <summary>Where the part of a line's height goes that its letters don't need.</summary>
public enum LeadingDistribution : byte
{
    HalfLeading, LeadingAbove, LeadingBelow,
}
