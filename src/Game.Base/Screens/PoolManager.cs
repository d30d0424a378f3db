using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens;

/// <summary>One pool for each template, made when the first of its items is wanted.</summary>
public sealed class PoolManager(Container container) : IDisposable
{
    readonly Dictionary<ITemplate, ItemPool> m_pools = new(ReferenceEqualityComparer.Instance);

    /// <param name="settings">Count only for a pool that does not exist yet.</param>
    public T Spawn<T>(ITemplate<T> template, PoolSettings? settings = null) where T : PoolableItem => (T)PoolOf(template, settings).Spawn();

    /// <summary>Takes back everything that came from a template.</summary>
    public void DespawnAll(ITemplate template)
    {
        if (m_pools.TryGetValue(template, out var pool)) pool.DespawnAll();
    }

    /// <summary>Gives up a pool with the items that wait in it. Those in use stay, and end when they are disposed.</summary>
    public bool ReleasePool(ITemplate template)
    {
        if (!m_pools.Remove(template, out var pool)) return false;
        pool.Release();
        return true;
    }

    public void Dispose()
    {
        foreach (var template in m_pools.Keys.ToArray()) ReleasePool(template);
    }

    ItemPool PoolOf(ITemplate<PoolableItem> template, PoolSettings? settings)
    {
        if (!m_pools.TryGetValue(template, out var pool))
            m_pools[template] = pool = container.Create<ItemPool>(settings ?? new PoolSettings(), Argument.Of<IFactory<PoolableItem>>(new Source(container, template)));
        return pool;
    }

    sealed class Source(Container container, ITemplate<PoolableItem> template) : IFactory<PoolableItem>
    {
        public PoolableItem Create() => container.Instantiate(template);
    }

    sealed class ItemPool : MemoryPool<PoolableItem>
    {
        readonly HashSet<PoolableItem> m_activeItems = [];
        bool m_isReleased;

        public void DespawnAll()
        {
            foreach (var item in m_activeItems.ToArray()) item.Dispose();
        }

        public void Release()
        {
            m_isReleased = true;
            Clear();
        }

        protected override void OnCreated(PoolableItem item) => item.Node.ActiveSelf = false;

        protected override void OnSpawned(PoolableItem item)
        {
            // Those that ended with their screen never come back, and would keep it in memory.
            m_activeItems.RemoveWhere(static lost => lost.IsDestroyed);
            m_activeItems.Add(item);
            item.OnSpawned(this);
        }

        protected override void OnDespawned(PoolableItem item)
        {
            m_activeItems.Remove(item);
            item.OnDespawned();
            if (m_isReleased) Clear();
        }
    }
}
