namespace Halvane;

/// <summary>Where the boundary of a range goes when text is put in exactly there.</summary>
public enum RangeBoundaryAffinity : byte
{
    Before,
    After,
}
