/*
 * Turns completed levels into results, which LevelSegmentationLevelDataProcessor later weighs to
 * pick a mask. Nothing is recorded until Initialize has subscribed to the signal.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Levels;

/// <summary>Remembers how well the player did in each level that had a choice of masks.</summary>
public sealed class LevelSegmentationCoreModule(
    LevelSegmentationStorageModel storageModel, LevelSegmentationConfig config, ILevelModeInfoProvider levelModeInfoProvider, SignalBus signalBus)
    : IInitializable
{
    public void Initialize() => signalBus.Subscribe<LevelCompletedSignal>(OnLevelCompleted);

    void OnLevelCompleted(LevelCompletedSignal signal)
    {
        // A level without a mask, or in a mode without settings, gives nothing to weigh. With a
        // RecordingLevel of 4, a chain of 3 completed levels is still turned away.
        if (signal.CodeType == LevelSegmentationCodeType.Unknown || config.GetLevelModeSegmentationData(signal.LevelMode) is not { } settings
            || levelModeInfoProvider.GetLevelModeInfo(signal.LevelMode).GetCompletedLevelsCountInChain() < settings.RecordingLevel) return;
        storageModel.Data.AddLevelPassResultData(signal.LevelMode, new()
        {
            AttemptsCount = signal.AttemptsCount, HintUsedCount = signal.UsedHints, ReviveUsedCount = signal.UsedRevives, CodeType = signal.CodeType,
        });
        // Removed before the one Save, so that the result and the freed mask are stored together.
        storageModel.Data.LevelCodeTypeDictionary.Remove(signal.LevelId);
        storageModel.Save();
    }
}
