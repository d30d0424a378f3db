using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Screens.Pools;

/// <summary>The copies of one template. It knows those in use, and can take them all back.</summary>
public sealed class ItemMemoryPool : MemoryPool<IPoolable>
{
    readonly HashSet<IPoolable> m_activeItems = new(ReferenceEqualityComparer.Instance);

    public void DespawnAll()
    {
        foreach (var item in m_activeItems.ToArray())
        {
            // What was destroyed in use never comes back.
            if (EngineObject.Exists(item)) Despawn(item);
            else m_activeItems.Remove(item);
        }
    }

    protected override void OnSpawned(IPoolable item)
    {
        m_activeItems.Add(item);
        item.OnSpawned(this);
    }

    protected override void OnDespawned(IPoolable item)
    {
        m_activeItems.Remove(item);
        item.OnDespawned();
    }
}
