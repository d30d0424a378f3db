namespace Zarnock.Engine.Composition;

/// <summary>A pool as its own objects see it.</summary>
public interface IMemoryPool
{
    int ActiveCount { get; }
    int InactiveCount { get; }
    void Despawn(object item);

    /// <summary>Ends the objects that wait. Those in use stay as they are.</summary>
    void Clear();
}

/// <summary>An object that wants to know the pool that it came from. The pool's class decides whether to tell it.</summary>
public interface IPooled
{
    void OnSpawned(IMemoryPool pool);
    void OnDespawned();
}
