/*
 * Keeps reveal handlers in a list of its own, and forwards naming, binding and unbinding to the
 * entries, which count their observers by these calls.
 */
namespace Halvane;

[TypeDescription("Inline list of named reveal handlers edited directly on the modifier.")]
public sealed partial class InlineRevealHandlerProvider : InlineNamedCatalog<RevealHandlerEntry>, IRevealHandlerProvider
{
    protected override string? GetEntryName(RevealHandlerEntry entry) => RevealHandlerEntry.NameOf(entry);
    protected override void OnObservedEntryBound(RevealHandlerEntry entry) => entry.OnObserved();
    protected override void OnObservedEntryUnbound(RevealHandlerEntry entry) => entry.OnUnobserved();
}
