using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens.Pools;

/// <summary>Keeps a pool for each template, so that screens use their many small parts again instead of making new ones.</summary>
public sealed class PoolManager(PoolSettings settings, Container container) : IDisposable
{
    readonly Dictionary<ITemplate, ItemMemoryPool> m_pools = new(ReferenceEqualityComparer.Instance);

    /// <summary>A copy of a template, filled and active. The first to ask decides about the settings of the pool.</summary>
    public T Spawn<T>(ITemplate template, PoolSettings? poolSettings = null) where T : class
    {
        if (!m_pools.TryGetValue(template, out var pool)) m_pools[template] = pool = CreatePool(template, poolSettings ?? settings);
        if (!template.ComponentType.IsAssignableTo(typeof(T)))
            throw new InvalidOperationException($"PoolManager: pool for template '{template.GetType().Name}' holds components of type "
                + $"'{template.ComponentType.Name}', which is not assignable to the requested type '{typeof(T).Name}'.");
        return (T)pool.Spawn();
    }

    /// <summary>Takes back all copies of a template that are in use.</summary>
    public void DespawnAll(ITemplate template)
    {
        if (m_pools.TryGetValue(template, out var pool)) pool.DespawnAll();
    }

    /// <summary>Forgets a template's pool and destroys what waits in it. What is in use stays.</summary>
    public bool ReleasePool(ITemplate template)
    {
        if (!m_pools.Remove(template, out var pool)) return false;
        pool.Clear();
        return true;
    }

    public void Dispose()
    {
        foreach (var pool in m_pools.Values) pool.Clear();
        m_pools.Clear();
    }

    ItemMemoryPool CreatePool(ITemplate template, PoolSettings poolSettings)
    {
        if (!template.ComponentType.IsAssignableTo(typeof(IPoolable)))
            throw new InvalidOperationException($"PoolManager: template '{template.GetType().Name}' does not have a component implementing IPoolable.");
        return container.Create<ItemMemoryPool>(poolSettings, new ComponentFromTemplateFactory<IPoolable>(template, container));
    }
}

sealed class ComponentFromTemplateFactory<T>(ITemplate template, Container container) : IFactory<T> where T : class
{
    public T Create() => (T)(object)container.Instantiate(template);
}
