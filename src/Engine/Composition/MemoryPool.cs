/*
 * Keeps the waiting objects in a list used as a stack and merely counts those in use. Once the
 * container has filled the members, OnInjected makes the initial stock; Spawn takes from the end
 * of the list, growing first when nothing waits, and Despawn appends there. Clear and disposal end
 * the waiting objects alone. Derived pools react through the virtual hooks.
 */
namespace Zarnock.Engine.Composition;

/// <summary>Objects that are used again: the last to come back is the first to go out.</summary>
public class MemoryPool<T> : IMemoryPool, IInjected, IDisposable where T : class
{
    readonly List<T> m_inactive = [];
    [Inject] readonly IFactory<T> m_factory = null!;
    [Inject] readonly PoolSettings m_settings = null!;

    public int ActiveCount { get; private set; }
    public int InactiveCount => m_inactive.Count;
    public int TotalCount => ActiveCount + InactiveCount;

    /// <summary>The objects that wait, the one to go out next last.</summary>
    public IReadOnlyList<T> Inactive => m_inactive;

    void IInjected.OnInjected() => Grow(m_settings.Initial);

    public T Spawn()
    {
        // Double adds as many as exist: with 4 in use and none waiting it makes 4 more, and an
        // empty pool starts with 1. Grow still stops at Maximum, hence the second check.
        if (m_inactive.Count == 0)
            Grow(m_settings.Growth switch { PoolGrowth.None => 0, PoolGrowth.Double => Math.Max(1, TotalCount), _ => 1 });
        if (m_inactive.Count == 0) throw new InvalidOperationException($"{Names.Of(GetType())} is empty and may not grow.");
        var item = m_inactive[^1];
        m_inactive.RemoveAt(m_inactive.Count - 1);
        ActiveCount++;
        OnSpawned(item);
        return item;
    }

    public void Despawn(T item)
    {
        if (IsInactive(item)) throw new InvalidOperationException($"{item} is already back in {Names.Of(GetType())}.");
        // Count and list change before the hook runs, so an override of OnDespawned already finds
        // the object waiting.
        ActiveCount--;
        m_inactive.Add(item);
        OnDespawned(item);
    }

    void IMemoryPool.Despawn(object item) => Despawn((T)item);

    /// <summary>True for an object that waits in the pool.</summary>
    public bool IsInactive(T item) => m_inactive.Exists(i => ReferenceEquals(i, item));

    public void Clear()
    {
        foreach (var item in m_inactive) OnDestroyed(item);
        m_inactive.Clear();
    }

    void IDisposable.Dispose() => Clear();

    protected virtual void OnCreated(T item) { }
    protected virtual void OnSpawned(T item) { }
    protected virtual void OnDespawned(T item) { }

    protected virtual void OnDestroyed(T item)
    {
        // A component ends together with its whole node; other objects are disposed if they can
        // be.
        if (item is Scenes.Component component) component.Node.Destroy();
        else (item as IDisposable)?.Dispose();
    }

    void Grow(int count)
    {
        for (; count > 0 && TotalCount < m_settings.Maximum; count--)
        {
            var item = m_factory.Create();
            m_inactive.Add(item);
            OnCreated(item);
        }
    }
}
