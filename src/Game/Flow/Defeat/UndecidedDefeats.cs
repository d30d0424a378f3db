using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Timer;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Flow;

/// <summary>
/// The game may end while a player is asked about a lost level. That is no answer: the level waits as it was, and the question with it. So what a
/// lost level takes with it, and the life that it costs, must not go at the next start already.
/// </summary>
public sealed class UndecidedDefeats(
    SaveLevelsController saves, EnergyStorageModel lives, EndlessStorageModel campaign, GameBoosterStorageModel boosters, PreLevelBoosterStorageModel reel,
    StatisticsStorageModel statistics, CipherSheetStorageModel sheets, LevelTimerStorageModel timers, AnalyticsStorageModel reports,
    RemoveLetterAfterRestartStorageModel letters, ImpulsiveRewardedStorageModel bonuses, IDefeatMemory[] others) : IPreLoadInit, IAppPostLoadInit
{
    /// <summary>At each of both moments, before all who would forget something.</summary>
    public int Order => int.MinValue;

    public void PostLoadInit()
    {
        string[] levels = [.. saves.UndecidedLevels];
        if (levels.Length == 0) return;
        lives.Data.EnergySpent = false;
        if (levels.Contains(campaign.Data.IncreasePointerRequiredLevelId)) (campaign.Data.IsIncreasePointerRequired, campaign.Data.IncreasePointerRequiredLevelId) = (false, "");
        foreach (var level in levels)
        {
            boosters.Data.FailedLevelsList.Remove(level);
            reel.Data.ActivatedBoostersList.GetValueOrDefault(level)?.IsLevelFailed = false;
            statistics.Data.StatisticsLevelDataDictionary.GetValueOrDefault(level)?.IsLevelFailed = false;
            sheets.Data.LevelItems.GetValueOrDefault(level)?.IsLevelFailed = false;
            timers.Data.m_levelTimers?.GetValueOrDefault(level)?.LevelFailed = false;
            if (letters.Data.LevelDataList.TryGetValue(level, out var marks)) foreach (var stage in marks.SubLevelDatas.Values) stage.IsLetterNeedRemove = false;
            if (bonuses.Data.NeedClearActiveBonusesLevelId == level) bonuses.SetLostLevel("");
        }
        foreach (var other in others) other.Forget();
        foreach (var report in AnalyticsProvider.DefeatReports) reports.ClearCachedEvent(report);
        foreach (var record in (DataModel[])[lives, campaign, boosters, reel, statistics, sheets, timers, letters]) record.Save();
    }
}
