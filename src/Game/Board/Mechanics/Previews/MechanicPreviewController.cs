/*
 * Clears the stored preview state of a level when it is completed or ends, by listening to both
 * signals from Initialize on; until that is called, nothing is cleared.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>Lets a mechanic be presented again when a level is played anew.</summary>
public abstract class MechanicPreviewController(SignalBus signalBus, IMechanicPreviewStorageModel storageModel) : IInitializable
{
    public void Initialize()
    {
        signalBus.Subscribe<LevelCompletedSignal>(OnLevelCompleted);
        signalBus.Subscribe<LevelEndSignal>(OnLevelEnd);
    }

    void OnLevelCompleted(LevelCompletedSignal signal) => storageModel.ClearSavedLevel(signal.LevelId);
    void OnLevelEnd(LevelEndSignal signal) => storageModel.ClearSavedLevel(signal.LevelId);
}
