using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>
/// Something that keeps the player from a cell until it opens. A <see cref="Blocker"/> opens beside letters that are found; the generator of any other
/// kind says when, by <see cref="CellController.LockerDestroyed"/>.
/// </summary>
public interface ICellLocker
{
    ECellLockerType LockerType { get; }
    UiRect Transform { get; }

    /// <summary>The player tapped the locked cell.</summary>
    void PlayCantUse();
    void SetActiveTutorial(bool isActive);

    /// <summary>Opens at once.</summary>
    void Unlock();

    /// <summary>A neighbour is solved. True when the lock opens by that.</summary>
    bool TryUnlock(bool isLeft, Action? callback = null);
    void ProcessEndMove(bool useMove);
    void InitCellIndex(int index);
}
