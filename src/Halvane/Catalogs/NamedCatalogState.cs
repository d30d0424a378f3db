using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>
/// What every catalog that holds entries needs: finding them by name, listening to those that publish changes, and describing changes. The
/// list itself stays with the catalog, which passes it in.
/// </summary>
public sealed class NamedCatalogState<TEntry>
{
    readonly Func<TEntry, string?> nameOf;
    readonly Action<NamedCatalogChange<TEntry>> publish;
    readonly Action<TEntry>? connectObservedEntry;
    readonly Action<TEntry>? disconnectObservedEntry;

    // Empty until somebody asks for a name. Each change brings a new box: what another thread is still filling goes with the old one.
    StrongBox<Dictionary<string, TEntry>?> lookup = new();

    // Each entry that publishes changes, once, with its last known name.
    readonly ReferenceBinding<IStateChangeSource> boundEntries;
    readonly Dictionary<IStateChangeSource, (StateChangedHandler Handler, string? Name)> bound = new(ReferenceEqualityComparer.Instance);

    // A hook may edit the list that is just being bound: the running pass then goes on with the newest list.
    IReadOnlyList<TEntry>? requestedEntries;
    bool binding;
    bool bindRequested;

    /// <param name="nameOf">How an entry is called.</param>
    /// <param name="publish">Gets the changes inside entries.</param>
    /// <param name="connectObservedEntry">Told when listening to an entry begins.</param>
    /// <param name="disconnectObservedEntry">Told when it ends.</param>
    public NamedCatalogState(
        Func<TEntry, string?> nameOf, Action<NamedCatalogChange<TEntry>> publish,
        Action<TEntry>? connectObservedEntry = null, Action<TEntry>? disconnectObservedEntry = null)
    {
        ArgumentNullException.ThrowIfNull(nameOf);
        ArgumentNullException.ThrowIfNull(publish);
        this.nameOf = nameOf;
        this.publish = publish;
        this.connectObservedEntry = connectObservedEntry;
        this.disconnectObservedEntry = disconnectObservedEntry;
        boundEntries = new(Connect, Disconnect);
    }

    /// <summary>Each name once.</summary>
    public IEnumerable<string> Names(IReadOnlyList<TEntry>? entries) => GetOrBuildLookup(entries).Keys;

    /// <summary>Of several entries with one name, the last. Without a name, the last that has none either.</summary>
    public bool TryGet(IReadOnlyList<TEntry>? entries, string? name, [MaybeNullWhen(false)] out TEntry entry) =>
        GetOrBuildLookup(entries).TryGetValue(name ?? "", out entry);

    public string? EntryName(TEntry? entry) => entry is null ? null : nameOf(entry);

    /// <summary>Forgets the names: the list changed.</summary>
    public void Invalidate() => Volatile.Write(ref lookup, new());

    /// <summary>Listens to exactly the entries of this list; null for none.</summary>
    public void Bind(IReadOnlyList<TEntry>? entries)
    {
        requestedEntries = entries;
        bindRequested = true;
        if (binding) return;
        binding = true;
        try
        {
            while (bindRequested)
            {
                bindRequested = false;
                boundEntries.Reconcile(requestedEntries);
            }
        }
        finally
        {
            requestedEntries = null;
            binding = bindRequested = false;
        }
    }

    public void Unbind() => boundEntries.Clear();

    /// <summary>The entries without gaps, read from the live list at each step.</summary>
    public static IEnumerable<TEntry> Enumerate(IReadOnlyList<TEntry>? entries)
    {
        for (var i = 0; i < entries?.Count; i++)
            if (entries[i] is { } entry) yield return entry;
    }

    /// <summary>Describes an edit of the list that has been made.</summary>
    public NamedCatalogChange<TEntry> StructuralChange(in StateListMutation<TEntry> mutation)
    {
        mutation.TryGetCurrentItem(out var entry);
        var previous = mutation.PreviousItem;
        return new(
            mutation.ChangeKind, entry, previous, null, default, AffectsResolution: true,
            EntryName(entry), EntryName(previous), mutation.AffectedIndex, mutation.DestinationIndex);
    }

    /// <summary>Fills a table of names. A later entry takes the place of an earlier one with the same name; an entry without a name is "".</summary>
    public static void FillLookup(Dictionary<string, TEntry> target, IEnumerable<TEntry>? entries, Func<TEntry, string?> nameOf)
    {
        target.Clear();
        foreach (var entry in entries ?? [])
            if (entry is not null) target[nameOf(entry) ?? ""] = entry;
    }

    /// <summary>Several threads may ask at once; they agree on one table.</summary>
    Dictionary<string, TEntry> GetOrBuildLookup(IReadOnlyList<TEntry>? entries)
    {
        var box = Volatile.Read(ref lookup);
        if (Volatile.Read(ref box.Value) is { } known) return known;
        var built = new Dictionary<string, TEntry>(StringComparer.OrdinalIgnoreCase);
        FillLookup(built, entries, nameOf);
        return Interlocked.CompareExchange(ref box.Value, built, null) ?? built;
    }

    void Connect(IStateChangeSource source)
    {
        var entry = (TEntry)source;
        StateChangedHandler handler = (IStateChangeSource publisher, in StateChange change) => OnEntryChanged(entry, source, publisher, in change);
        bound[source] = (handler, nameOf(entry));
        source.Changed += handler;
        try
        {
            connectObservedEntry?.Invoke(entry);
        }
        catch
        {
            StopListening(source);
            throw;
        }
    }

    void Disconnect(IStateChangeSource source)
    {
        StopListening(source);
        disconnectObservedEntry?.Invoke((TEntry)source);
    }

    void StopListening(IStateChangeSource source)
    {
        if (bound.Remove(source, out var listening)) source.Changed -= listening.Handler;
    }

    void OnEntryChanged(TEntry entry, IStateChangeSource entrySource, IStateChangeSource publisher, in StateChange change)
    {
        var name = nameOf(entry);
        var known = bound.TryGetValue(entrySource, out var listening);
        var renamed = !known || name != listening.Name;
        if (known) bound[entrySource] = listening with { Name = name };
        if (renamed) Invalidate();
        publish(new(StateChangeKind.Value, entry, default, publisher, change, renamed, name, listening.Name, -1, -1));
    }
}
