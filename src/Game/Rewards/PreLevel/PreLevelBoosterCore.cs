/*
 * Keeps the rules and the memory of the booster reel in one saved storage, which signals of the
 * level's course keep up to date. An offer runs through CanShow, MarkShown, then PromiseBooster
 * and ClaimBooster, or SkipBooster. CanShow must be asked before MarkShown, which restarts the
 * pauses that CanShow measures, and IsFreeRoll before the answer, which changes the count of
 * refusals. A promise that was never claimed is redeemed by the start processor at the end,
 * through KeepPromise.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Rewards;

public enum EStartLevelAction
{
    StartLevel = 0,
    RestartLevel = 1,
}

/// <summary>Decides before which levels a reel of boosters is offered and where it stops, and remembers what the player made of it.</summary>
public sealed class PreLevelBoosterCore(
    PreLevelBoosterModuleProvider provider, PreLevelBoosterStorageModel storageModel, PreLevelBoosterTutorialChecker tutorialChecker, LevelBoosterCore levelBoosterCore,
    SessionBoosterCore sessionBoosterCore, TimedBoosterCore timedBoosterCore, GameBoosterDataProvider boosters, SaveLevelsController saveLevelsController,
    ILevelModeInfoProvider levelModeInfoProvider,
    StatisticsStorageModel statistics, SignalBus signalBus) : IAppPostLoadInit
{
    public int Order => 0;

    PreLevelBoosterStorage Storage => storageModel.Data;
    PreLevelBoosterRemoteData Rules => provider.GetRemoteData();

    public void PostLoadInit()
    {
        // Goes through what the last run of the game left behind, before any signal can change it.
        DropBoostersOfFailedLevels();
        signalBus.Subscribe<Play.LevelStartedSignal>(signal => OnLevelStarted(signal.LevelId));
        signalBus.Subscribe<LevelFailedSignal>(signal => SetFailed(signal.LevelId, true, isKnown: signal.IsKnown));
        signalBus.Subscribe<LevelReviveSignal>(signal => SetFailed(signal.LevelId, false));
        signalBus.Subscribe<LevelFailedStatusChangedSignal>(signal => SetFailed(signal.LevelId, signal.IsLevelFailed));
        signalBus.Subscribe<LevelCompletedSignal>(signal =>
        {
            // Only a win forgets the lost tries. The save inside ClearBooster stores this removal,
            // too.
            Storage.LevelRestartsCountDictionary.Remove(signal.LevelId);
            ClearBooster(signal.LevelId);
        });
        // A level that ends without a win loses its booster but keeps its count of losses, so that
        // the player can still come to be stuck on it.
        signalBus.Subscribe<LevelEndSignal>(signal =>
        {
            if (!signal.IsWin) ClearBooster(signal.LevelId);
        });
        signalBus.Subscribe<LevelSaveClearSignal>(signal =>
        {
            if (!signal.IsWin) ClearBooster(signal.LevelId);
        });
    }

    public bool IsModuleAvailable() =>
        Rules.IsEnabled && levelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount() >= Rules.LevelToAvailable;

    /// <summary>
    /// With NumberOfRejectsInRow at 5, four refusals make SkipCount &gt;= 4 true, and the fifth
    /// offer is free.
    /// </summary>
    public bool IsFreeRoll() => Storage.IsFirstPopupShow || Storage.SkipCount >= Rules.NumberOfRejectsInRow - 1;

    /// <summary>
    /// Goes from hard exclusions to pauses and last to the question whether anything can be drawn.
    /// That last step calls GenerateBooster, which may empty ClaimedBoosters and save, so asking
    /// can change the storage.
    /// </summary>
    public bool CanShow(BaseLevelData levelData, ELevelMode levelMode, EStartLevelAction action)
    {
        var levelId = levelData.GetLevelId();
        if (!IsModuleAvailable() || tutorialChecker.IsTutorialWillShow(levelData, levelMode) || Storage.ActivatedBoostersList.ContainsKey(levelId)) return false;
        // A start that goes on with a begun level gets no offer; a restart isn't held up by the
        // save.
        if (action == EStartLevelAction.StartLevel && saveLevelsController.GetSaveLevelData(levelId) is { LevelStarted: true }) return false;
        // A level without an entry counts as -1 and the limit is at least 0, so it is never stuck.
        // With a limit of 3, the third loss makes it so, which lifts the rest, the winning streak
        // and the cooldown below.
        var isStuck = Storage.LevelRestartsCountDictionary.GetValueOrDefault(levelId, -1) >= Math.Max(Rules.RestartSameLevelInRow, 0);
        // The rest holds for starts and restarts, the winning streak for starts alone.
        if (!isStuck && (IsResting() || action == EStartLevelAction.StartLevel && GetsOnWithoutHelp())) return false;
        // The cooldown matters only after a refusal; a claim sets SkipCount back to 0.
        if (Storage.SkipCount > 0 && !isStuck && !IsCooldownOver()) return false;
        return GenerateBooster(levelData, IsFreeRoll() ? EPreLevelBoosterGetAction.Free : EPreLevelBoosterGetAction.Rw, levelMode) is not null;
    }

    /// <summary>All that the level could take and won't have anyway.</summary>
    public List<LevelBoosterConfig> GetFittingBoosters(BaseLevelData levelData, ELevelMode levelMode)
    {
        // Until it is taken, a session is only an offer.
        var session = sessionBoosterCore.IsActiveProperty.CurrentValue ? sessionBoosterCore.GetActivatedLevelBoosters() : [];
        // Compared by type and not by id, so another booster of a type already held drops out as
        // well.
        var held = levelBoosterCore.GetActivatedLevelBoosters()
            .Concat(session.Concat(timedBoosterCore.GetLevelBoostersToActivate()).Select(boosters.GetLevelBoosterConfig))
            .Select(config => config?.BoosterType).ToHashSet();
        // CanActivateBoosterOnLevel is given no level: levelBoosterCore must know level and mode
        // by now, as PreLevelBoosterOffer sees to before it asks.
        return [.. provider.GetAllPreLevelBoosterConfigs().Where(config => !held.Contains(config.BoosterType)
            && levelBoosterCore.CanActivateBoosterOnLevel(config.BoosterType) && config.CanActivateOnLevel(levelData, levelMode))];
    }

    /// <summary>Draws one. Each that fits is given once before any comes again.</summary>
    /// <param name="shown">On the reel now. Whoever has it turned once more gets another one, if there is any.</param>
    public LevelBoosterConfig? GenerateBooster(BaseLevelData levelData, EPreLevelBoosterGetAction action, ELevelMode levelMode, LevelBoosterConfig? shown = null)
    {
        var fitting = GetFittingBoosters(levelData, levelMode);
        var candidates = fitting.FindAll(config => provider.GetBoosterIdList(action).Contains(config.ID));
        // The default steps in only if it fits the level itself; otherwise there is nothing to
        // offer. It passes by the claimed list and the one shown, so it can come twice.
        if (candidates.Count == 0) return provider.GetDefaultConfig() is { } config && fitting.Contains(config) ? config : null;
        // A lone candidate stays even if it is the one shown, or the draw would have nothing left.
        if (candidates.Count > 1) candidates.RemoveAll(config => config == shown);
        var fresh = candidates.FindAll(config => !Storage.ClaimedBoosters.Contains(config.ID));
        if (fresh.Count == 0)
        {
            // A new round: if A and B are the candidates and both were claimed, the list is
            // emptied and either can come. The ids of other actions are forgotten with them.
            fresh = candidates;
            Storage.ClaimedBoosters.Clear();
            storageModel.Save();
        }
        return fresh.Random();
    }

    public void MarkShown()
    {
        (Storage.LastShowLevelsCount, Storage.LastShowTimeStamp) = (Storage.StartedLevelsCount, TimeExtensions.GetNowTimestamp());
        Storage.ShowCount++;
        storageModel.Save();
    }

    /// <summary>The reel turns for it. Should the game end before the player has taken it, the level begins with it all the same.</summary>
    public void PromiseBooster(string levelId, string boosterId)
    {
        // Neither the refusals nor the claimed list change yet; that waits for ClaimBooster.
        Storage.ActivatedBoostersList[levelId] = new() { BoosterId = boosterId, IsPromised = true };
        storageModel.Save();
    }

    public void KeepPromise(string levelId)
    {
        // ClaimBooster writes a new record without IsPromised, so a second call for the level does
        // nothing.
        if (Storage.ActivatedBoostersList.GetValueOrDefault(levelId) is { IsPromised: true } promised) ClaimBooster(levelId, promised.BoosterId);
    }

    public void ClaimBooster(string levelId, string boosterId)
    {
        (Storage.IsFirstPopupShow, Storage.SkipCount) = (false, 0);
        // Together with ShowCount this gives the usage rate that picks the cooldown.
        Storage.UsedCount++;
        if (!Storage.ClaimedBoosters.Contains(boosterId)) Storage.ClaimedBoosters.Add(boosterId);
        Storage.ActivatedBoostersList[levelId] = new() { BoosterId = boosterId };
        storageModel.Save();
        levelBoosterCore.AddBooster(boosterId, BoosterGivers.Reel);
    }

    public void SkipBooster()
    {
        Storage.IsFirstPopupShow = false;
        Storage.SkipCount++;
        storageModel.Save();
    }

    /// <summary>
    /// Timestamps count seconds: 30 minutes are 1800. ShowCount keeps the initial timestamp of -1
    /// from being taken for a real offer.
    /// </summary>
    bool IsResting() => Storage.ShowCount > 0 && TimeExtensions.GetNowTimestamp() - Storage.LastShowTimeStamp < Rules.RestMinutes * 60L;

    bool GetsOnWithoutHelp() => Rules.WinsWithoutOffer > 0 && statistics.Data.Statistics.WinStreak >= Rules.WinsWithoutOffer;

    bool IsCooldownOver()
    {
        // One booster taken in three offers gives 33. Without any offer the rate is 0, which
        // avoids dividing by zero.
        var rate = Storage.ShowCount == 0 ? 0 : Math.Clamp((int)MathF.Round((float)Storage.UsedCount / Storage.ShowCount * 100), 0, 100);
        // Either the minutes or the started levels are enough. A rate that no row covers has no
        // cooldown that could end, so the answer is false.
        return provider.GetUsageCooldown(rate) is { } cooldown
            && (TimeExtensions.GetNowTimestamp() - Storage.LastShowTimeStamp >= cooldown.CooldownMinutes * 60L
                || Storage.StartedLevelsCount - Storage.LastShowLevelsCount >= cooldown.CooldownLevels);
    }

    /// <summary>These levels begin anew.</summary>
    void DropBoostersOfFailedLevels()
    {
        // Works on a copy, since ClearBooster removes entries from the dictionary during the loop.
        foreach (var (levelId, booster) in Storage.ActivatedBoostersList.Where(level => level.Value.IsLevelFailed).ToArray())
        {
            levelBoosterCore.RemoveBooster(booster.BoosterId, BoosterGivers.Reel);
            ClearBooster(levelId);
        }
    }

    void OnLevelStarted(string levelId)
    {
        // Keeps the losses of earlier tries; only a level without an entry begins at 0.
        Storage.LevelRestartsCountDictionary.TryAdd(levelId, 0);
        Storage.StartedLevelsCount++;
        storageModel.Save();
    }

    void SetFailed(string levelId, bool isFailed, bool isKnown = false)
    {
        // A loss adds one and a revival takes it back. A known loss leaves the count alone but
        // still marks the booster's record, which DropBoostersOfFailedLevels reads at the next
        // load.
        if (!isKnown) CountRestart(levelId, isFailed ? 1 : -1);
        Storage.ActivatedBoostersList.GetValueOrDefault(levelId)?.IsLevelFailed = isFailed;
        storageModel.Save();
    }

    void CountRestart(string levelId, int count)
    {
        // Levels without an entry from OnLevelStarted aren't counted.
        if (Storage.LevelRestartsCountDictionary.ContainsKey(levelId)) Storage.LevelRestartsCountDictionary[levelId] += count;
    }

    void ClearBooster(string levelId)
    {
        Storage.ActivatedBoostersList.Remove(levelId);
        storageModel.Save();
    }
}

/// <summary>Comes before the steps that give boosters for a while: what the reel showed was chosen beside those.</summary>
public sealed class PreLevelBoosterLevelStartProcessor(PreLevelBoosterCore core) : BoosterLevelStartProcessor(order: 15)
{
    protected override void Prepare(BaseLevelData levelData, ELevelMode levelMode) => core.KeepPromise(levelData.GetLevelId());
}
