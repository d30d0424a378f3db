namespace Halvane;

/// <summary>Draws something behind or in front of a text in the world, in one mesh with it.</summary>
interface IWorldTextDecoration
{
    /// <summary>Called before the mesh is taken. False when there is nothing to draw.</summary>
    bool PrepareSegments();
    void CollectSegments(List<BatchSegment> buffer);
}
