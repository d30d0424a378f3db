namespace Halvane;

// A modifier that a text applies tells it only of changes that its tags can show. One in a preset can't know, and tells all through its
// state links.
partial class InlineMediaModifier<TEntry, TOverride>
{
    ReferenceBinding<TOverride>? boundOverrides;

    /// <summary>For the derived class, when its provider is another.</summary>
    protected void RebindCatalog(StateMember member, INamedCatalog<TEntry>? previous, INamedCatalog<TEntry>? current)
    {
        if (IsInitialized)
        {
            previous?.Changed -= OnCatalogChanged;
            current?.Changed += OnCatalogChanged;
        }
        MarkTextDirty(member);
    }

    /// <summary>For the state links.</summary>
    protected void OnNestedStateChanged(IStateChangeSource source, in StateChange change) =>
        MarkNestedStateChanged(source is TEntry or TOverride ? MemberStage(change.Member) : GlyphoraDirty.Text, source, change);

    void OnCatalogChanged(INamedCatalog<TEntry> catalog, in NamedCatalogChange<TEntry> change)
    {
        if (!change.Concerns(referencedLookupKeys)) return;
        if (change.IsStructural || change.AffectsResolution) MarkStructureChanged();
        else OnNestedStateChanged(change.Source!, change.SourceChange);
    }

    void ApplyOverridesChange(in StateListMutation<TOverride> mutation)
    {
        overridesDirty = true;
        if (Owner is not null) BindOverrides();
        var isWhole = mutation.Kind is StateListMutationKind.Clear or StateListMutationKind.ReplaceAll;
        mutation.TryGetCurrentItem(out var current);
        if (Owner is null || (isWhole ? referencedLookupKeys.Count > 0 : IsReferenced(current) || IsReferenced(mutation.PreviousItem)))
            MarkStructureChanged();
    }

    /// <summary>Listens also to overrides that no tag asks for: they may be renamed.</summary>
    void BindOverrides() =>
        (boundOverrides ??= new(row => row.Changed += OnOverrideChanged, row => row.Changed -= OnOverrideChanged)).Reconcile(overrides);

    void OnOverrideChanged(IStateChangeSource source, in StateChange change)
    {
        var (row, isRenamed) = ((TOverride)source, change.Member == InlineMediaOverride.Members.Key);
        overridesDirty |= isRenamed;
        if (IsInUse(row) || isRenamed && IsReferenced(row)) OnNestedStateChanged(source, change);
    }

    bool IsReferenced(TOverride? row) => row?.Key is { } key && referencedLookupKeys.Contains(key);

    /// <summary>By the name that it had when the text was last made.</summary>
    bool IsInUse(TOverride row)
    {
        foreach (var key in referencedLookupKeys)
            if (overrideSnapshot.GetValueOrDefault(key) == row) return true;
        return false;
    }
}
