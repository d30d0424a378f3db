using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>A catalog that many share: an asset with a list of entries.</summary>
public abstract partial class NamedCatalogAsset<TEntry> : DataAsset, INamedCatalog<TEntry>, IRestoredState
{
    [StateList(nameof(ApplyEntriesChange), Validator = nameof(ValidateEntriesMutation))]
    StyledList<TEntry> entries = new();

    NamedCatalogState<TEntry>? state;
    event NamedCatalogChangedHandler<TEntry>? changed;
    bool isChecked;

    public event NamedCatalogChangedHandler<TEntry>? Changed
    {
        add
        {
            if (changed is null) BindEntries();
            changed += value;
        }
        remove => changed -= value;
    }

    /// <summary>All places of the list, empty ones too.</summary>
    public int Count => entries.Count;

    /// <summary>Each name once.</summary>
    public IEnumerable<string> Names => State.Names(entries);

    /// <summary>Two threads may ask at once, and must get the same.</summary>
    NamedCatalogState<TEntry> State => state ?? LazyInitializer.EnsureInitialized(
        ref state, () => new(GetEntryName, change => RaiseChanged(in change), OnObservedEntryBound, OnObservedEntryUnbound));

    public bool TryGet(string? name, [MaybeNullWhen(false)] out TEntry entry) => State.TryGet(entries, name, out entry);

    public IEnumerable<TEntry> Enumerate() => NamedCatalogState<TEntry>.Enumerate(entries);

    protected abstract string? GetEntryName(TEntry entry);

    /// <summary>Somebody listens to the catalog, and so the catalog to this entry.</summary>
    protected virtual void OnObservedEntryBound(TEntry entry) { }
    protected virtual void OnObservedEntryUnbound(TEntry entry) { }

    /// <summary>Throws to refuse an edit; gets the list as it will be.</summary>
    protected virtual void ValidateEntriesMutation(in StateListMutation<TEntry> mutation) { }

    protected void RaiseChanged(in NamedCatalogChange<TEntry> change) => changed?.Invoke(this, in change);

    protected override void OnEnabled()
    {
        // Later edits are checked when they are made.
        if (!isChecked) CaptureStateAfterDeserialize();
        isChecked = true;
        State.Invalidate();
        BindEntries();
    }

    protected override void OnDisabled() => state?.Unbind();

    void IRestoredState.OnRestored()
    {
        State.Invalidate();
        // Also entries that stayed have their names of then.
        State.Unbind();
        BindEntries();
        RaiseChanged(NamedCatalogChange<TEntry>.Reset);
    }

    void ApplyEntriesChange(in StateListMutation<TEntry> mutation)
    {
        State.Invalidate();
        BindEntries();
        RaiseChanged(State.StructuralChange(in mutation));
    }

    void BindEntries() => State.Bind(entries);
}
