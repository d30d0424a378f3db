/*
 * Decides when a level offers a bonus for a video, and keeps the limits, pauses and bonuses in
 * effect in the saved storage. Entering a level registers its triggers; when one fires, a bonus
 * that is new and useful is drawn at random and announced through BonusCreatedCommand, for which
 * the screen builds a button. Tick runs the offers' clocks, and the button calls Claim after a
 * watched video. Whatever ends an offer goes through Remove, whose IsOver mark tells the button to
 * go. PostLoadInit must run before any of this, since it subscribes to the level's signals.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;

namespace Zarnock.Game.Features.Offers;

/// <summary>
/// Offers a bonus for a video in the middle of a level, at a moment when it would help: within limits for the level and the day, and with pauses
/// between the offers. What was taken stays with the level for as long as it can be taken up again.
/// </summary>
public sealed class ImpulsiveRewardedCore(
    ImpulsiveRewardedRemoteConfig config, ImpulsiveRewardedStorageModel storageModel, ImpulsiveRewardedTriggerFactory triggerFactory, Container container,
    SignalBus signalBus, HintStorageModel hints, GameController gameController, TutorialProgressProvider tutorials, ILevelBoosterCore levelBoosterCore,
    LevelModeProvider levelModeProvider, ILevelModeInfoProvider levelModeInfoProvider, GameHost host)
    : IImpulsiveRewardedCore, IPreLoadInit, ITickable, IEverySecondTickable, ILateDisposable
{
    /// <summary>
    /// The first set lives as long as the core, the second as long as a level. Between levels
    /// m_triggers is cleared and not disposed, because a disposed CompositeDisposable would at once
    /// dispose whatever is added to it.
    /// </summary>
    readonly CompositeDisposable m_subscriptions = [], m_triggers = [];
    readonly List<ImpulsiveRewardedBonus> m_spawnedBonuses = [];
    /// <summary>
    /// Empty while no level is being played. It is the key for both dictionaries in the storage.
    /// </summary>
    string m_currentLevelId = "";
    bool m_isAdShowing;

    public ReactiveCommand<ImpulsiveRewardedBonus> BonusCreatedCommand { get; } = new();
    public ReactiveCommand<IImpulsiveRewardedBonus> BonusActivatedCommand { get; } = new();
    public int Order => 0;

    ImpulsiveRewardedRemoteData Rules => config.RemoteData;
    ImpulsiveRewardedStorage Storage => storageModel.Data;
    // The reports ask the level, which asks this.
    ImpulsiveRewardedAnalytics Analytics => field ??= container.Resolve<ImpulsiveRewardedAnalytics>();
    /// <summary>What the player can't see doesn't run out meanwhile.</summary>
    bool IsFrozen => m_isAdShowing || host.IsPaused;
    long Today => TimeExtensions.GetTimestampFromDate(host.Time.LocalNow.Date);
    /// <summary>
    /// A count from another day reads as 0, so nothing has to reset it at midnight. With 3 stored
    /// yesterday, the next ShowBonus stores 1 together with today's stamp.
    /// </summary>
    int ShowedToday => Storage.LastUsedDayTimestamp == Today ? Storage.CurrentShowedInDay : 0;

    public bool IsBonusActive(string levelId, EImpulsiveRewardedBonusType bonusType) => Storage.ActiveBonusesDictionary.GetValueOrDefault(levelId)?.Contains(bonusType) == true;

    public void PostLoadInit()
    {
        // A level that was lost and not revived before the game closed gives up its bonuses here.
        storageModel.ForgetLostLevel();
        signalBus.Listen<LevelEnterSignal>(m_subscriptions, signal => Enter(signal.LevelId));
        signalBus.Listen<LevelExitSignal>(m_subscriptions, _ => Leave());
        signalBus.Listen<LevelCompletedSignal>(m_subscriptions, signal => End(signal.LevelId));
        signalBus.Listen<LevelEndSignal>(m_subscriptions, signal => End(signal.LevelId));
        signalBus.Listen<LevelRestartedSignal>(m_subscriptions, signal => End(signal.LevelId));
        // Failing only marks the level, because a revival may follow and must find the bonuses
        // still there. The mark is acted on at the next entry or start.
        signalBus.Listen<LevelFailedSignal>(m_subscriptions, signal => storageModel.SetLostLevel(signal.LevelId));
        signalBus.Listen<LevelReviveSignal>(m_subscriptions, _ => storageModel.SetLostLevel(""));
        signalBus.Listen<AdsShowStatusChangedSignal>(m_subscriptions, signal => m_isAdShowing = signal.IsAdsShowing);
    }

    public void LateDispose()
    {
        m_triggers.Dispose();
        m_subscriptions.Dispose();
    }

    public void Tick()
    {
        // Runs backwards because Remove takes items out of the list. The freeze is asked again for
        // each offer.
        for (var i = m_spawnedBonuses.Count - 1; i >= 0 && !IsFrozen; i--)
        {
            if (m_spawnedBonuses[i].Tick(host.Time.Delta)) continue;
            Remove(m_spawnedBonuses[i]);
            Analytics.SetDataForRewardedAnalytics(null);
        }
    }

    public void EverySecondTick()
    {
        // Pauses don't run down during an ad or while the host is paused, just as the offers' own
        // clocks don't.
        if (IsFrozen || !IsCoolingDown) return;
        (Storage.LastShowCooldown, Storage.LastActivatedCooldown) = (Math.Max(Storage.LastShowCooldown - 1, 0), Math.Max(Storage.LastActivatedCooldown - 1, 0));
        storageModel.SaveLater();
    }

    /// <summary>The video was watched. False for an offer that is over. Hints are for the caller to give.</summary>
    public bool Claim(ImpulsiveRewardedBonus bonus)
    {
        // Guards against an offer that ended while its video ran. Leave ends the offers of its
        // level, so one that passes here belongs to m_currentLevelId.
        if (bonus.IsOver) return false;
        Remove(bonus);
        // Hints are used up at once, while the other types stay in effect for the level and must
        // be found by IsBonusActive.
        if (bonus.BonusType != EImpulsiveRewardedBonusType.Hints)
            Storage.ActiveBonusesDictionary[m_currentLevelId] = [.. Storage.ActiveBonusesDictionary.GetValueOrDefault(m_currentLevelId, []), bonus.BonusType];
        Storage.LastActivatedCooldown = Rules.CooldownBetweenView;
        storageModel.Save();
        Analytics.SendClaimEvents(bonus);
        // Sent after the storage has changed, so a listener that asks IsBonusActive already gets
        // the new answer.
        BonusActivatedCommand.Execute(bonus);
        return true;
    }

    public void DebugActivateBonus(EImpulsiveRewardedBonusType type)
    {
        // Passes over triggers, limits and pauses, but still needs a level and a type that isn't
        // offered or in effect. A type missing from the rules is offered for 20 seconds. The offer
        // counts towards the limits like any other.
        if (m_currentLevelId != "" && IsNew(type)) ShowBonus(Rules.Bonuses.Find(bonus => bonus.BonusType == type) ?? new() { BonusType = type, Duration = 20 }, "cheats");
    }

    public void DebugClearCooldowns() => Storage.LastShowCooldown = Storage.LastActivatedCooldown = 0;

    public void DebugClearLimits() => (Storage.CurrentShowedInDay, Storage.CurrentShowedInLevel) = (0, []);

    /// <summary>
    /// The two pauses run side by side, so the longer one decides. With 60 left after showing and
    /// 120 after claiming, offers wait for 120 counted seconds.
    /// </summary>
    bool IsCoolingDown => Storage.LastShowCooldown > 0 || Storage.LastActivatedCooldown > 0;

    void Enter(string levelId)
    {
        // Drops the triggers and offers of a level that was not left by a signal, or they would
        // fire for the new one.
        Leave();
        m_currentLevelId = levelId;
        storageModel.ForgetLostLevel();
        // With AvailableLevel at 30 and 29 levels completed, no trigger is registered and the
        // level makes no offers.
        if (!Rules.IsEnabled || levelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount() < Rules.AvailableLevel) return;
        // Triggers are records and compare by value, so one that several bonuses share is listened
        // to once. OnTriggerActivated then chooses among those bonuses.
        foreach (var trigger in Rules.Bonuses.SelectMany(bonus => bonus.Triggers).Distinct()) triggerFactory.Create(trigger, m_triggers, name => OnTriggerActivated(trigger, name));
    }

    /// <summary>
    /// The level's count of offers and its bonuses are dropped, and nothing more is offered until
    /// the next LevelEnterSignal.
    /// </summary>
    void End(string levelId)
    {
        storageModel.ForgetLevel(levelId);
        Leave();
    }

    void Leave()
    {
        m_currentLevelId = "";
        m_triggers.Clear();
        // Works on a copy, since Remove changes the list.
        foreach (var bonus in m_spawnedBonuses.ToArray()) Remove(bonus);
        if (IsCoolingDown) storageModel.Save();
    }

    void OnTriggerActivated(ImpulsiveRewardedBonusTriggerData trigger, string triggerName)
    {
        // Without a field controller the comparison is true as well, so nothing is offered before
        // there is a field.
        if (!CanShowBonus() || gameController.FieldController?.IsFieldCompleted() != false) return;
        var candidates = Rules.Bonuses.FindAll(bonus => bonus.Triggers.Contains(trigger) && IsNew(bonus.BonusType) && IsOfUse(bonus));
        if (candidates.Count > 0) ShowBonus(candidates.Random(), triggerName);
    }

    /// <summary>
    /// Limits compare what was already shown: with LimitPerDay at 5, the fifth offer passes and the
    /// sixth doesn't. The default of 0 allows none.
    /// </summary>
    bool CanShowBonus() => levelModeProvider.GetCurrentLevelMode() is not (ELevelMode.SolitaireEvent or ELevelMode.SolitaireEndless)
        && !tutorials.IsAnyTutorialActive() && !IsCoolingDown && ShowedToday < Rules.LimitPerDay
        && !(Storage.CurrentShowedInLevel.TryGetValue(m_currentLevelId, out var showed) && showed >= Rules.LimitPerLevel);

    bool IsNew(EImpulsiveRewardedBonusType type) => !IsBonusActive(m_currentLevelId, type) && !m_spawnedBonuses.Exists(bonus => bonus.BonusType == type);

    /// <summary>
    /// Hints need a count at or below the bonus's threshold. Its default of -1 shuts out even a
    /// player with 0 hints.
    /// </summary>
    bool IsOfUse(ImpulsiveRewardedBonusRemoteData bonus) => bonus.BonusType switch
    {
        EImpulsiveRewardedBonusType.HighlightCells => !levelBoosterCore.IsBoosterActive(EGameBoosterType.HighlightSameCiphers),
        EImpulsiveRewardedBonusType.Hints => hints.Data.HintCount <= bonus.CurrentHintsCount,
        _ => true,
    };

    /// <summary>
    /// The offer is listed, counted and saved before it is announced, so its pause and limits hold
    /// even if it is ignored.
    /// </summary>
    void ShowBonus(ImpulsiveRewardedBonusRemoteData data, string triggerName)
    {
        var bonus = new ImpulsiveRewardedBonus(data, triggerName);
        Analytics.SendRewardedRequestEvent(bonus);
        Analytics.SetDataForRewardedAnalytics(bonus);
        m_spawnedBonuses.Add(bonus);
        Storage.CurrentShowedInLevel[m_currentLevelId] = Storage.CurrentShowedInLevel.GetValueOrDefault(m_currentLevelId) + 1;
        (Storage.CurrentShowedInDay, Storage.LastUsedDayTimestamp, Storage.LastShowCooldown) = (ShowedToday + 1, Today, Rules.CooldownBetweenShow);
        storageModel.Save();
        BonusCreatedCommand.Execute(bonus);
    }

    /// <summary>
    /// The button is not told directly; it reads IsOver in its next update and pops out.
    /// </summary>
    void Remove(ImpulsiveRewardedBonus bonus)
    {
        bonus.IsOver = true;
        m_spawnedBonuses.Remove(bonus);
    }
}
