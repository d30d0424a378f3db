/*
 * Keeps reveal handlers in an asset, and passes binding and unbinding on to the entries, whose
 * observer counts need both calls in pairs.
 */
namespace Halvane;

/// <summary>A library of reveal handlers.</summary>
public sealed class GlyphoraRevealHandlers : NamedCatalogAsset<RevealHandlerEntry>
{
    protected override string? GetEntryName(RevealHandlerEntry entry) => RevealHandlerEntry.NameOf(entry);
    protected override void OnObservedEntryBound(RevealHandlerEntry entry) => entry.OnObserved();
    protected override void OnObservedEntryUnbound(RevealHandlerEntry entry) => entry.OnUnobserved();
}
