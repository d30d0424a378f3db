using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>A lock on a cell, with a circle for each neighbour that must be solved.</summary>
[Unfinished("its looks, and opening")]
public sealed class Blocker : UiComponent, ICellLocker
{
    public ECellLockerType LockerType => ECellLockerType.Lock;
    public UiRect Transform => Rect;

    /// <summary>How many neighbours it wanted at first.</summary>
    public int LockCount { get; private set; }
    public int CurrentUnlockCount { get; private set; }
    public int CellIndex { get; private set; }
    public List<int> UnlockIndexesList { get; private set; } = [];

    public void PlayCantUse() { }
    public void SetActiveTutorial(bool isActive) { }
    public void Unlock() { }
    public bool TryUnlock(bool isLeft, Action? callback = null) => true;
    public void ProcessEndMove(bool useMove) { }
    public void InitCellIndex(int index) => CellIndex = index;
}
