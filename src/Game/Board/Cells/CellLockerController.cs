/*
 * Keeps at most one lock for a cell and passes calls on to it, so that callers need not check
 * whether there is one. AddLocker replaces what was held and puts it in place; Unlock and DeInit
 * both empty the slot, but only Unlock tells the lock.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>Holds the lock of a cell, if there is one.</summary>
public sealed class CellLockerController : UiComponent
{
    [Wired] internal Node m_lockerParent = null!;

    ICellLocker? m_cellLocker;

    public bool HasLocker => m_cellLocker is not null;
    public Blocker? Blocker => GetLocker<Blocker>();

    public T? GetLocker<T>() where T : class, ICellLocker => m_cellLocker as T;

    public void AddLocker(ICellLocker locker)
    {
        m_cellLocker = locker;
        ClearLockerTransforms();
    }

    /// <summary>Puts the lock back to its place.</summary>
    public void ClearLockerTransforms()
    {
        if (m_cellLocker?.Transform.Node is not { } node) return;
        node.SetParent(m_lockerParent, keepWorldPlacement: false);
        (node.LocalPosition, node.LocalScale) = (Vector3.Zero, Vector3.One);
    }

    public void Unlock()
    {
        // The lock is told first, so HasLocker is still true while its own Unlock runs, and turns
        // false right after.
        m_cellLocker?.Unlock();
        m_cellLocker = null;
    }

    /// <summary>
    /// True when there is no lock, and then the callback isn't invoked.
    /// </summary>
    public bool TryUnlock(bool isLeft, Action? callback = null) => m_cellLocker?.TryUnlock(isLeft, callback) ?? true;

    public void ProcessEndMove(bool useMove) => m_cellLocker?.ProcessEndMove(useMove);

    public void PlayCantUse() => m_cellLocker?.PlayCantUse();

    public void SetActiveTutorial(ECellLockerType lockerType, bool isActive)
    {
        if (m_cellLocker?.LockerType == lockerType) m_cellLocker.SetActiveTutorial(isActive);
    }

    /// <summary>Forgets the lock, which belongs to others.</summary>
    public void DeInit() => m_cellLocker = null;
}
