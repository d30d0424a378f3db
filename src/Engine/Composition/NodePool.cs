using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

/// <summary>A pool of components whose nodes are active while in use. What comes back returns under the parent that it was made under.</summary>
public class NodePool<T> : MemoryPool<T> where T : Component
{
    readonly Dictionary<T, Node?> m_homes = [];

    protected override void OnCreated(T item)
    {
        m_homes[item] = item.Node.Parent;
        item.Node.ActiveSelf = false;
    }

    protected override void OnSpawned(T item) => item.Node.ActiveSelf = true;

    protected override void OnDespawned(T item)
    {
        item.Node.ActiveSelf = false;
        if (m_homes.TryGetValue(item, out var home) && item.Node.Parent != home) item.Node.SetParent(home, keepWorldPlacement: false);
    }

    protected override void OnDestroyed(T item)
    {
        m_homes.Remove(item);
        base.OnDestroyed(item);
    }
}
