namespace Halvane;

/// <summary>What becomes of a piece whose text is deleted.</summary>
public enum RangeDeletionBehavior : byte
{
    Remove,
    /// <summary>It stays as an empty range.</summary>
    Collapse,
}
