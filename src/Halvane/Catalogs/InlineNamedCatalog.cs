using System.Diagnostics.CodeAnalysis;

namespace Halvane;

/// <summary>
/// A catalog that belongs to one component or modifier, with entries of its own. It listens to them from the first question or subscription
/// on, which may come from any thread, and passes their changes on to its owner.
/// </summary>
public abstract partial class InlineNamedCatalog<TEntry> : INamedCatalog<TEntry>, IStateChangeSource, IRestoredState
{
    [StateList(nameof(ApplyEntriesChange))]
    StyledList<TEntry> entries = new();

    NamedCatalogState<TEntry>? state;
    bool entriesBound;
    bool bindQueued;

    // Events themselves, so that texts can subscribe on several threads at once.
    event NamedCatalogChangedHandler<TEntry>? changed;
    event StateChangedHandler? stateChanged;

    public event NamedCatalogChangedHandler<TEntry>? Changed
    {
        add
        {
            if (changed is null) EnsureBound();
            changed += value;
        }
        remove => changed -= value;
    }

    event StateChangedHandler? IStateChangeSource.Changed
    {
        add
        {
            EnsureBound();
            stateChanged += value;
        }
        remove => stateChanged -= value;
    }

    /// <summary>Two threads may ask at once, and must get the same.</summary>
    NamedCatalogState<TEntry> State => state ?? LazyInitializer.EnsureInitialized(
        ref state, () => new(GetEntryName, PublishNestedChange, OnObservedEntryBound, OnObservedEntryUnbound));

    public bool TryGet(string? name, [MaybeNullWhen(false)] out TEntry entry)
    {
        EnsureBound();
        return State.TryGet(entries, name, out entry);
    }

    public IEnumerable<TEntry> Enumerate()
    {
        EnsureBound();
        return NamedCatalogState<TEntry>.Enumerate(entries);
    }

    /// <summary>Removes the first entry of that name.</summary>
    public bool Remove(string? name)
    {
        if (string.IsNullOrEmpty(name)) return false;
        for (var i = 0; i < entries.Count; i++)
        {
            if (!State.EntryName(entries[i]).EqualsIgnoreCase(name)) continue;
            Entries.RemoveAt(i);
            return true;
        }
        return false;
    }

    protected abstract string? GetEntryName(TEntry entry);

    protected virtual void OnObservedEntryBound(TEntry entry) { }
    protected virtual void OnObservedEntryUnbound(TEntry entry) { }

    protected void RaiseChanged(in NamedCatalogChange<TEntry> change) => changed?.Invoke(this, in change);
    protected void RaiseStateChanged(IStateChangeSource source, in StateChange change) => stateChanged?.Invoke(source, in change);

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
        RaiseStateChanged(this, mutation.ToStateChange(Members.Entries));
    }

    void PublishNestedChange(NamedCatalogChange<TEntry> change)
    {
        RaiseChanged(in change);
        if (change.Source is { } source) RaiseStateChanged(source, change.SourceChange);
    }

    /// <summary>Listening begins on the main thread. Answers don't wait for it.</summary>
    void EnsureBound()
    {
        if (entriesBound) return;
        if (MainThread.IsCurrent)
        {
            // Others may have asked before anybody heard of new names.
            State.Invalidate();
            BindEntries();
            return;
        }
        if (bindQueued) return;
        bindQueued = true;
        MainThread.Post(() =>
        {
            bindQueued = false;
            EnsureBound();
        });
    }

    void BindEntries()
    {
        State.Bind(entries);
        entriesBound = true;
    }
}
