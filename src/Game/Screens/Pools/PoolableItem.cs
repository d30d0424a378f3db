using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens.Pools;

/// <summary>A pooled tree: active while in use, and asleep in its pool.</summary>
public abstract class PoolableItem : Component, IPoolable
{
    IMemoryPool? m_memoryPool;

    public virtual void SetParent(Node? parent, bool keepWorldPosition = false) => Node.SetParent(parent, keepWorldPosition);

    public virtual void SetPosition(Vector3 position, bool isLocal = false)
    {
        if (isLocal) Node.LocalPosition = position;
        else Node.Position = position;
    }

    public virtual void SetRotation(Quaternion rotation, bool isLocal = false)
    {
        if (isLocal) Node.LocalRotation = rotation;
        else Node.Rotation = rotation;
    }

    public virtual void SetRotation(Vector3 angles, bool isLocal = false) => SetRotation(EulerAngles.ToRotation(angles), isLocal);

    public virtual void OnSpawned(IMemoryPool pool)
    {
        m_memoryPool = pool;
        OnShow();
    }

    public virtual void OnDespawned()
    {
        m_memoryPool = null;
        OnHide();
    }

    /// <summary>Leaves the parent and goes back to the pool. One that is in no use only leaves its parent.</summary>
    public virtual void Dispose()
    {
        if (IsDestroyed) return;
        SetParent(null);
        m_memoryPool?.Despawn(this);
        m_memoryPool = null;
    }

    protected virtual void OnShow() => Node.ActiveSelf = true;

    protected virtual void OnHide() => Node.ActiveSelf = false;
}
