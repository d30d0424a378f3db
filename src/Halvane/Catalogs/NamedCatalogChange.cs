namespace Halvane;

/// <summary>What changed in a catalog: its list of entries, or something inside one entry.</summary>
/// <param name="Kind"><see cref="StateChangeKind.Value"/> for a change inside an entry, the kind of edit for one of the list.</param>
/// <param name="Entry">The entry as it is now, if one is concerned.</param>
/// <param name="PreviousEntry">The entry that was replaced or removed.</param>
/// <param name="Source">Who published the change inside the entry.</param>
/// <param name="SourceChange">That change.</param>
/// <param name="AffectsResolution">Some name may now lead to another entry.</param>
/// <param name="Name">The entry's name after the change.</param>
/// <param name="PreviousName">The entry's name before the change.</param>
/// <param name="Index">Where the list changed, or −1.</param>
/// <param name="DestinationIndex">Where a moved entry went, or −1.</param>
public readonly record struct NamedCatalogChange<TEntry>(
    StateChangeKind Kind, TEntry? Entry, TEntry? PreviousEntry, IStateChangeSource? Source, StateChange SourceChange,
    bool AffectsResolution, string? Name, string? PreviousName, int Index, int DestinationIndex)
{
    /// <summary>Anything may lead elsewhere now: what a catalog of your own can always tell.</summary>
    public static NamedCatalogChange<TEntry> Reset => new(StateChangeKind.Reset, default, default, null, default, true, null, null, -1, -1);

    /// <summary>The list changed, not just an entry.</summary>
    public bool IsStructural => Kind != StateChangeKind.Value;

    /// <summary>Whether one of these names may mean something else now.</summary>
    public bool Concerns(IReadOnlySet<string> names) => Kind is StateChangeKind.Clear or StateChangeKind.ReplaceAll or StateChangeKind.Reset
        ? names.Count > 0
        : Name is not null && names.Contains(Name) || PreviousName is not null && names.Contains(PreviousName);
}
