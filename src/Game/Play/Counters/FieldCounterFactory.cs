using Zarnock.Engine.Composition;

namespace Zarnock.Game.Play.Counters;

/// <summary>The counters of one look.</summary>
public sealed class FieldCounterPool : NodePool<BaseFieldCounter>;

/// <summary>Lends counters to the level that is played.</summary>
public sealed class FieldCounterFactory(FieldCounterConfig config, Container container)
{
    readonly Dictionary<BaseFieldCounter, FieldCounterPool> m_pools = [];

    /// <exception cref="NullReferenceException">No counter of this type is known.</exception>
    public BaseFieldCounter CreateFieldCounter(EFieldCounterType counterType, bool alternative)
    {
        var template = config.GetTemplate(counterType, alternative)
            ?? throw new NullReferenceException($"Cant find field counter with type {counterType}");
        var pool = container.Resolve<FieldCounterPool>(template);
        var counter = pool.Spawn();
        m_pools[counter] = pool;
        counter.SetSaveController(container.TryResolve<BaseSaveController>());
        return counter;
    }

    public void DespawnFieldCounter(BaseFieldCounter counter)
    {
        if (m_pools.Remove(counter, out var pool)) pool.Despawn(counter);
    }
}

public static class FieldCounterPools
{
    /// <summary>Binds a pool for each look, known by its template.</summary>
    public static void BindFieldCounterPools(this Container container, FieldCounterConfig config)
    {
        container.Bind<FieldCounterConfig>().From(config);
        foreach (var template in config.GetDistinctTemplates())
            container.BindPool<BaseFieldCounter, FieldCounterPool>(template, group: "FieldCounters", id: template);
    }
}
