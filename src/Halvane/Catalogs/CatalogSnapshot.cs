using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// The entries of a catalog by name, copied before work on many threads begins and unchanged until the next preparation.
/// </summary>
public sealed class CatalogSnapshot<TEntry>
{
    readonly Dictionary<string, TEntry> map = new(StringComparer.OrdinalIgnoreCase);
    readonly NamedCatalogChangedHandler<TEntry> changedCallback;
    INamedCatalog<TEntry>? source;
    bool dirty = true, hasFailed;

    public CatalogSnapshot() => changedCallback = OnSourceChanged;

    public int Count => map.Count;
    public Dictionary<string, TEntry>.ValueCollection Values => map.Values;

    /// <summary>
    /// Copies the catalog again if it changed or is another one, and says whether it did. One that fails to answer counts as empty, and is asked again
    /// the next time.
    /// </summary>
    public bool Prepare(INamedCatalog<TEntry>? catalog, Func<TEntry, string?> nameOf)
    {
        Watch(catalog);
        if (!dirty) return false;
        try
        {
            NamedCatalogState<TEntry>.FillLookup(map, catalog?.Enumerate(), nameOf);
            dirty = hasFailed = false;
        }
        catch (Exception thrown)
        {
            map.Clear();
            if (!hasFailed) Log.Exception(thrown, catalog);
            hasFailed = true;
        }
        return true;
    }

    /// <summary>Lets go of the catalog.</summary>
    public void Release()
    {
        Watch(null);
        dirty = true;
    }

    /// <summary>Has the next preparation copy again.</summary>
    public void MarkDirty() => dirty = true;

    public bool TryGet(string name, [MaybeNullWhen(false)] out TEntry entry) => map.TryGetValue(name, out entry);

    public bool TryGet(ReadOnlySpan<char> name, [MaybeNullWhen(false)] out TEntry entry) =>
        map.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out entry);

    public bool ContainsKey(string name) => map.ContainsKey(name);

    void Watch(INamedCatalog<TEntry>? catalog)
    {
        if (catalog == source) return;
        if (source is not null) source.Changed -= changedCallback;
        source = catalog;
        dirty = true;
        if (catalog is not null) catalog.Changed += changedCallback;
    }

    void OnSourceChanged(INamedCatalog<TEntry> catalog, in NamedCatalogChange<TEntry> change) => dirty = true;
}
