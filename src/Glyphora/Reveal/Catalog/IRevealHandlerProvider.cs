namespace Halvane;

/// <summary>Where a <see cref="RevealModifier"/> looks up the names of handlers.</summary>
[StateHierarchy, TypeMenuSuffix("RevealHandlerProvider", "Provider")]
public interface IRevealHandlerProvider : INamedCatalog<RevealHandlerEntry>;
