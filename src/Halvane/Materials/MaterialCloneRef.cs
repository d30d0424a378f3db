using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>The copy of a material that something draws with. Whoever has one of these releases it when it stops drawing.</summary>
public struct MaterialCloneRef<TKey> where TKey : notnull
{
    SharedMaterialClonePool<TKey>? pool;
    TKey key;
    Material? current;

    /// <summary>Holds the copy for a key, up to date with its source, in place of the last one.</summary>
    public Material? Bind(SharedMaterialClonePool<TKey> targetPool, in TKey newKey, EngineObject? source)
    {
        if (pool == targetPool && EqualityComparer<TKey>.Default.Equals(key, newKey) && EngineObject.Exists(current) && targetPool.TryRebind(newKey, source, current))
            return current;
        // First the new one: a copy that stays the same never counts as let go.
        var acquired = targetPool.Acquire(newKey, source);
        Release();
        if (acquired is not null) (pool, key, current) = (targetPool, newKey, acquired);
        return acquired;
    }

    public void Release()
    {
        pool?.Release(key, current);
        this = default;
    }
}
