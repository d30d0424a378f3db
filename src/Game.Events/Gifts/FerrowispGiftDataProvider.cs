using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Gifts;

/// <summary>Tells where the next gift is, and what is in it.</summary>
public sealed class FerrowispGiftDataProvider(
    FerrowispGiftRemoteConfig config, FerrowispGiftStorageModel storage, ILevelModeInfoProvider modes, LevelPassedActivitySegment passedLevels)
{
    const int ActiveDays = 7;

    FerrowispGiftRemoteData Rules => config.RemoteData;
    FerrowispGiftStorage Stored => storage.Data;
    ILevelModeInfo Campaign => modes.GetLevelModeInfo(ELevelMode.Endless);

    public bool IsModuleEnabled() => Rules.IsEnabled && Campaign.GetAllCompletedLevelsCount() >= Rules.LevelToAvailable;

    public int GetCurrentLevelNumber() => Campaign.GetCurrentLevelNumber();

    public bool IsNextGiftAvailable() => GetGiftTargetLevelNumber() > 0;

    /// <summary>One lies ahead, or at this very level, and has not been taken.</summary>
    public bool HasCurrentGift() => Stored.TargetGiftLevel >= GetCurrentLevelNumber() && Stored.TargetGiftLevel != Stored.LastGiftClaimedLevel;

    public bool CanShowWidget() => IsModuleEnabled() && (IsNextGiftAvailable() || HasCurrentGift());

    /// <summary>Where the next would be if it were placed now; -1 when there is none.</summary>
    public int GetGiftTargetLevelNumber() => Rules.GetGiftTargetLevelNumber(GetCurrentLevelNumber(), passedLevels.GetAvgCountByActiveDays(ActiveDays));

    /// <summary>Hints.</summary>
    public int GetCurrentRewardCount() => Rules.UseAdaptiveRewardLogic
        ? Rules.AdaptiveRewardCount
        : Rules.FixedMilestones.Find(milestone => milestone.LeveNumber == Stored.TargetGiftLevel)?.RewardCount ?? 1;

    public int GetPopupPriority() => config.Priority;
}
