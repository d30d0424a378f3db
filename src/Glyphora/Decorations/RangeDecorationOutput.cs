namespace Halvane;

/// <summary>The meshes of one producer of decorations, behind and over a text.</summary>
sealed class RangeDecorationOutput(GlyphoraBase text, int priority) : IRangeDecorationMeshOwner, IDisposable
{
    RangeDecorationHandle? behindHandle, aboveHandle;
    int rank;

    public void SetPriority(int value)
    {
        priority = value;
        behindHandle?.SetPriority(value);
        aboveHandle?.SetPriority(value);
    }

    /// <summary>Of producers with one priority, those with lower ranks are drawn first.</summary>
    public void SetRank(int value)
    {
        rank = value;
        behindHandle?.SetRank(value);
        aboveHandle?.SetRank(value);
    }

    public RangeDecorationMesh GetMesh(RangeDecorationOrder order)
    {
        ref var handle = ref order == RangeDecorationOrder.Above ? ref aboveHandle : ref behindHandle;
        if (handle is null) (handle = RangeDecorationHost.For(text).Acquire(order, priority)).SetRank(rank);
        return handle.Mesh;
    }

    /// <summary>Empties the meshes, and gives a writer that fills them anew.</summary>
    public RangeMeshWriter Begin()
    {
        Clear();
        return new(this, text.MeshLocalOffset);
    }

    /// <summary>Shows what was written.</summary>
    public void Complete(ref RangeMeshWriter writer)
    {
        writer.Complete();
        behindHandle?.MarkDirty();
        aboveHandle?.MarkDirty();
    }

    public void Clear()
    {
        behindHandle?.Clear();
        aboveHandle?.Clear();
    }

    public void Dispose()
    {
        behindHandle?.Dispose();
        aboveHandle?.Dispose();
        behindHandle = aboveHandle = null;
    }
}
