/*
 * Hands listeners the change by read-only reference, so raising it copies no record.
 */
namespace Halvane;

public delegate void NamedCatalogChangedHandler<TEntry>(INamedCatalog<TEntry> catalog, in NamedCatalogChange<TEntry> change);
