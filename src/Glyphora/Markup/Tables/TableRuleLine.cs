namespace Halvane;

/// <summary>
/// A line of a table: from start to end, across at the given place. Places along x are in shaping units from the table's left, those
/// along y in units of the shown size from its top.
/// </summary>
readonly record struct TableRuleLine(bool IsVertical, float Start, float End, float Across, float Thickness);
