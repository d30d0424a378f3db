using System.Diagnostics.CodeAnalysis;

namespace Halvane;

/// <summary>Entries that texts refer to by name: sprites, objects, paints. Letter case doesn't matter.</summary>
public interface INamedCatalog<TEntry>
{
    bool TryGet(string? name, [MaybeNullWhen(false)] out TEntry entry);

    IEnumerable<TEntry> Enumerate();

    event NamedCatalogChangedHandler<TEntry>? Changed;
}
