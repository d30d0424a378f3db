/*
 * Clears the starting level of boosters that no giver holds any more, then points LevelBoosterCore
 * at that level and mode, which it needs before it accepts boosters.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

/// <summary>Makes a level the one that gets boosters, before the steps that give some.</summary>
public sealed class LevelBoosterLevelStartProcessor(LevelBoosterCore levelBoosterCore, GameBoosterStorageModel storageModel, GameBoosterDataProvider dataProvider)
    : BoosterLevelStartProcessor(order: 10)
{
    protected override void Prepare(BaseLevelData levelData, ELevelMode levelMode)
    {
        // For a level without records the result is null, and null > 0 is false, so nothing is
        // saved.
        if (storageModel.Data.ActivatedBoosters.GetValueOrDefault(levelData.GetLevelId())?.RemoveAll(IsReleased) > 0) storageModel.Save();
        levelBoosterCore.SetLevelData(levelData);
        levelBoosterCore.SetLevelMode(levelMode);
    }

    /// <summary>
    /// With two givers, one letting go leaves a count of 1 and the record stays.
    /// </summary>
    bool IsReleased(LevelBoosterStorageData record) => record.ActivationCount < 1 && dataProvider.GetLevelBoosterConfig(record.BoosterId) is { CanRemoveFromLevel: true };
}
