using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Board;

/// <summary>What a mechanic has taken from a pool for its board: it gives everything back, each thing once.</summary>
sealed class SpawnedViews<T>(MemoryPool<T> pool) where T : Component
{
    readonly List<T> m_views = [];

    public IReadOnlyList<T> Views => m_views;

    public T Spawn()
    {
        var view = pool.Spawn();
        m_views.Add(view);
        return view;
    }

    /// <summary>What is back already, or ended with its screen, stays as it is.</summary>
    public void Despawn(T view)
    {
        if (m_views.Remove(view) && EngineObject.Exists(view)) pool.Despawn(view);
    }

    public void DespawnAll()
    {
        while (m_views.Count > 0) Despawn(m_views[^1]);
    }
}
