using R3;

namespace Zarnock.Game.Play.Timer;

public interface ILevelTimerController
{
    /// <summary>Seconds spent in the present level.</summary>
    ReadOnlyReactiveProperty<int> CurrentLevelTimer { get; }

    /// <summary>Seconds spent in any level; 0 while none is played.</summary>
    int GetTimer(string levelId);

    /// <summary>Whether times count for the player's statistics yet.</summary>
    bool CanSaveTimer();
}
