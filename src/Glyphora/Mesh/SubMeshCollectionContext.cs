namespace Halvane;

/// <summary>What modifiers add to the draws of a text.</summary>
readonly struct SubMeshCollectionContext(List<GlyphoraRenderData> results)
{
    public List<GlyphoraRenderData> Results { get; } = results;
}
