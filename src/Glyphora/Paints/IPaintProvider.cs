namespace Halvane;

/// <summary>Where a modifier looks up the names of paints.</summary>
[StateHierarchy]
public interface IPaintProvider : INamedCatalog<PaintSwatch>;
