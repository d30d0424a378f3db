using Zarnock.Game.Flow;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Gifts;

/// <summary>Tells where the next gift is, and what is in it.</summary>
public sealed class FerrowispGiftDataProvider(
    FerrowispGiftRemoteConfig config, FerrowispGiftStorageModel storage, ILevelModeInfoProvider modes, LevelPassedActivitySegment passedLevels,
    EndlessLevelsCountProvider campaign)
{
    const int ActiveDays = 7;

    FerrowispGiftRemoteData Rules => config.RemoteData;
    FerrowispGiftStorage Stored => storage.Data;
    ILevelModeInfo Campaign => modes.GetLevelModeInfo(ELevelMode.Endless);

    public bool IsModuleEnabled() => Rules.IsEnabled && Campaign.GetAllCompletedLevelsCount() >= Rules.LevelToAvailable;

    public int GetCurrentLevelNumber() => Campaign.GetCurrentLevelNumber();

    public bool IsNextGiftAvailable() => GetGiftTargetLevelNumber() > 0;

    /// <summary>One lies ahead, or at this very level, and has not been taken.</summary>
    public bool HasCurrentGift() =>
        Stored.TargetGiftLevel >= GetCurrentLevelNumber() && Stored.TargetGiftLevel != Stored.LastGiftClaimedLevel && !IsBeyondCampaign(Stored.TargetGiftLevel);

    public bool CanShowWidget() => IsModuleEnabled() && (IsNextGiftAvailable() || HasCurrentGift());

    /// <summary>Where the next would be if it were placed now; -1 when there is none. The last one lies at the last level.</summary>
    public int GetGiftTargetLevelNumber()
    {
        var next = Rules.GetGiftTargetLevelNumber(GetCurrentLevelNumber(), passedLevels.GetAvgCountByActiveDays(ActiveDays));
        return !IsBeyondCampaign(next) ? next : IsBeyondCampaign(GetCurrentLevelNumber() + 1) ? -1 : campaign.GetMaxLevelsCount();
    }

    /// <summary>As long as nobody knows how many levels there are, none is.</summary>
    public bool IsBeyondCampaign(int level) => campaign.GetMaxLevelsCount() is > 0 and var last && level > last;

    /// <summary>Hints.</summary>
    public int GetCurrentRewardCount() => Rules.UseAdaptiveRewardLogic
        ? Rules.AdaptiveRewardCount
        : Rules.FixedMilestones.Find(milestone => milestone.LeveNumber == Stored.TargetGiftLevel)?.RewardCount ?? 1;

    public int GetPopupPriority() => config.Priority;
}
