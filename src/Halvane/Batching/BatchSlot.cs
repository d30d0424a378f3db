using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>What a batcher knows of one source.</summary>
sealed class BatchSlot(IWorldBatchSource source)
{
    public readonly IWorldBatchSource source = source;
    public readonly Component component = (Component)source;
    public List<BatchEntry> entries = [], previous = [];

    /// <summary>Takes the source's new pieces.</summary>
    public BatchShard? shard;

    // As they are in the meshes.
    public BatchKey key;
    public Matrix4x4 matrix;
    public bool isSuppressed;
    public byte opacity = byte.MaxValue;

    /// <summary>The batcher's count of changes at the last one of this source.</summary>
    public ulong revision;
}
