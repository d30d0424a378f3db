namespace Halvane;

[TypeDescription("Resolves names through an explicit GlyphoraRevealHandlers asset reference.")]
public sealed partial class AssetRevealHandlerProvider : AssetNamedCatalog<RevealHandlerEntry, GlyphoraRevealHandlers>, IRevealHandlerProvider;
