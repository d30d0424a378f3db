namespace Halvane;

/// <summary>A member's place in a <see cref="Roster{T}"/>. The default value is none.</summary>
public readonly struct RosterHandle
{
    // One more than the slot, so that 0 can mean none.
    internal readonly int slot;
    internal readonly int version;
    internal readonly object? owner;

    internal RosterHandle(object owner, int slot, int version) => (this.owner, this.slot, this.version) = (owner, slot + 1, version);

    /// <summary>Stays true in a copy whose member was removed through another copy.</summary>
    public bool IsActive => slot != 0;
}
