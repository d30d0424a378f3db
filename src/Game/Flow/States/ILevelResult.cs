/*
 * Pairs events with methods for a won, restarted or lost level; BaseGameState listens to the first
 * two from entry to exit.
 */
namespace Zarnock.Game.Flow;

/// <summary>Tells how a level ended.</summary>
public interface ILevelResult
{
    event Action OnLevelCompleteEvent;
    event Action OnLevelRestartEvent;
    event Action OnLevelFailEvent;

    void OnLevelComplete();
    void OnLevelRestart();
    void OnLevelFail();
}
