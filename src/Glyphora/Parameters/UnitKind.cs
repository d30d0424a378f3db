namespace Halvane;

public enum UnitKind : byte
{
    /// <summary>Pixels.</summary>
    Absolute,
    Percent,
    Em,
    /// <summary>A change of what is there already.</summary>
    Delta,
}
