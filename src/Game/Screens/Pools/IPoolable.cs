using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens.Pools;

/// <summary>Something on a screen that comes from a <see cref="PoolManager"/>. Disposing it gives it back.</summary>
public interface IPoolable : IPooled, IDisposable
{
    void SetParent(Node? parent, bool keepWorldPosition = false);
    void SetPosition(Vector3 position, bool isLocal = false);
    void SetRotation(Quaternion rotation, bool isLocal = false);

    /// <summary>By angles in degrees.</summary>
    void SetRotation(Vector3 angles, bool isLocal = false);
}
