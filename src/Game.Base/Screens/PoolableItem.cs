using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>Something on a screen that <see cref="PoolManager"/> lends. Disposing it gives it back.</summary>
public abstract class PoolableItem : UiComponent, IPooled, IDisposable
{
    IMemoryPool? m_memoryPool;

    public void OnSpawned(IMemoryPool pool)
    {
        m_memoryPool = pool;
        OnShow();
    }

    public void OnDespawned()
    {
        m_memoryPool = null;
        OnHide();
    }

    /// <summary>Giving back what is back already changes nothing.</summary>
    public virtual void Dispose()
    {
        if (IsDestroyed || m_memoryPool is not { } pool) return;
        Node.SetParent(null, keepWorldPlacement: false);
        pool.Despawn(this);
    }

    /// <summary>The item goes out.</summary>
    protected virtual void OnShow() => Node.ActiveSelf = true;

    /// <summary>The item is back.</summary>
    protected virtual void OnHide() => Node.ActiveSelf = false;
}
