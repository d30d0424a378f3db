namespace Halvane;

/// <summary>Where an empty range goes when text is put in exactly there.</summary>
public enum RangePointAffinity : byte
{
    Before,
    After,
}
