namespace Halvane;

/// <summary>A component in the world whose mesh is drawn together with those of others.</summary>
public interface IWorldBatchSource
{
    int SortingLayerID { get; }
    int SortingOrder { get; }
    bool CastShadows { get; }

    /// <summary>Sources with different numbers are never drawn together.</summary>
    int BatchGroupId { get; }
    bool RenderSuppressed { get; }

    /// <summary>From 0 to 1, on top of the alpha of the vertices.</summary>
    float Opacity { get; }

    /// <summary>Adds the pieces of the mesh in the order in which they are drawn.</summary>
    void Collect(List<BatchSegment> buffer);
}
