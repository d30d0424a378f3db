/*
 * Runs a booster session from its offer through its end to the next pause. A defeat, an idle level
 * or the menu's popup stack leads to CreatePanelData, whose callbacks lead to Choose on an answer
 * and to OnOfferClosed when the panel has gone. EverySecondTick ends a session that has run out
 * and may queue its ids in m_reoffer. The state that outlasts a restart is in
 * SessionBoosterStorageModel. SessionBoosterLevelStartProcessor passes the active ids to a level
 * that starts.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Rewards;

/// <summary>
/// Offers some boosters free for a number of minutes. While they last, every level that starts gets them; then comes a pause, or, so many times
/// a day, the same offer again.
/// </summary>
public sealed class SessionBoosterCore(
    SessionBoosterStorageModel storageModel, SessionBoosterDataProvider provider, SessionBoosterRestartProvider restartProvider, SessionBoosterAnalytics analytics,
    GameBoosterCore gameBoosterCore, GameBoosterDataProvider boosters, UIManager uiManager, IPopupAllowance allowance, PopupStackProvider popups, SignalBus signalBus,
    GameTime time,
    Container container)
    : IPreLoadInit, ITickable, IEverySecondTickable, ILateDisposable
{
    /// <summary>
    /// Follows Storage.IsActivated for observers, so code that changes the stored flag has to set
    /// this as well.
    /// </summary>
    readonly ReactiveProperty<bool> m_isActive = new();
    readonly CompositeDisposable m_subscriptions = [];
    readonly List<LevelDowntimeTrigger> m_downtimeTriggers = [];
    /// <summary>What is offered again as soon as the player is not in the middle of something.</summary>
    List<string>? m_reoffer;
    /// <summary>The offer came with a defeat: its level gets the boosters if it is revived.</summary>
    bool m_isLevelFailed;

    public ReadOnlyReactiveProperty<bool> IsActiveProperty => m_isActive;
    /// <summary>The offer has left the screen, and the boosters may show themselves.</summary>
    public ReactiveCommand PlayActivationCommand { get; } = new();
    public int Order => 0;

    SessionBoosterStorage Storage => storageModel.Data;
    /// <summary>
    /// Minutes become seconds, the unit of the stored timestamps: 30 minutes are 1800.
    /// </summary>
    int Cooldown => provider.RemoteData.CooldownMinutes * 60;

    public IReadOnlyList<string> GetActivatedLevelBoosters() => Storage.ActivatedBoostersList;

    /// <summary>
    /// OfType drops nulls, so an id for which no config comes back is left out.
    /// </summary>
    public List<BaseGameBoosterConfig> GetActivatedBoostersConfigs() => [.. Storage.ActivatedBoostersList.Select(boosters.GetBoosterConfig).OfType<BaseGameBoosterConfig>()];

    /// <summary>
    /// The order matters: the day's counters are renewed first, then a session that ran out while
    /// the game was closed is ended without a new offer. If the module is off by now, a session
    /// still running is dropped, its boosters being released before ResetData discards their ids.
    /// Only then is the state published.
    /// </summary>
    public void PostLoadInit()
    {
        ResetDay();
        TryDeactivateBoosters(mayReoffer: false);
        if (Storage.IsActivated && !provider.IsModuleEnabled())
        {
            Storage.ActivatedBoostersList.ForEach(Release);
            storageModel.ResetData();
        }
        m_isActive.Value = Storage.IsActivated;

        signalBus.Listen<LevelCompletedSignal>(m_subscriptions, _ => CountLevel());
        signalBus.Listen<LevelReviveSignal>(m_subscriptions, _ => OnRevived());
        signalBus.Listen<PopupTriggerSignal>(m_subscriptions, OnPopupTriggered);
        foreach (var trigger in provider.Triggers) CreateTrigger(trigger);
    }

    public void LateDispose() => m_subscriptions.Dispose();

    public void Tick()
    {
        foreach (var trigger in m_downtimeTriggers) trigger.Tick();
    }

    public void EverySecondTick()
    {
        // A session that ends here can be offered again within the same call. Otherwise m_reoffer
        // waits, and the conditions are tried again every second.
        if (m_isActive.Value) TryDeactivateBoosters(mayReoffer: true);
        if (m_reoffer is not { } ids || !restartProvider.CanRestartBooster || !allowance.HasRoom) return;
        m_reoffer = null;
        allowance.Spend();
        ShowOffer(new() { TriggerType = ESessionBoosterTriggerType.Reactivate, GameBoostersList = ids });
    }

    void CreateTrigger(SessionBoosterTriggerData trigger)
    {
        // That of the menu takes its turn among the other offers.
        if (trigger.TriggerType == ESessionBoosterTriggerType.LevelFailed) signalBus.Listen<LevelFailedSignal>(m_subscriptions, _ => Fire());
        if (trigger.TriggerType != ESessionBoosterTriggerType.LevelDowntime) return;
        m_downtimeTriggers.Add(container.Create<LevelDowntimeTrigger>(trigger, (Action)Fire));
        // Sharing the subscriptions lets LateDispose end the trigger's own listening too.
        m_subscriptions.Add(m_downtimeTriggers[^1]);

        void Fire()
        {
            // The check for an open panel is needed because the provider stays ready until the
            // offer is answered, so a second trigger could put another offer on top.
            if (provider.IsReadyForActivation() && uiManager.TryGetPanel<SessionBoosterActivationPanel>() is null) ShowOffer(trigger);
        }
    }

    void OnPopupTriggered(PopupTriggerSignal signal)
    {
        if (signal.TriggerType != PopupTriggerType.UpdateStack || !provider.IsReadyForActivation()) return;
        if (provider.Triggers.FirstOrDefault(trigger => trigger.TriggerType == ESessionBoosterTriggerType.EnterMenu) is { } menu)
            signal.AddPopupInfo(new(PopupCategoryType.SessionBooster, Priority: 0, uiManager.GetGuidByPanelType<SessionBoosterActivationPanel>(), CreatePanelData(menu)));
    }

    void ShowOffer(SessionBoosterTriggerData offer) =>
        uiManager.ShowUnasked(uiManager.GetGuidByPanelType<SessionBoosterActivationPanel>(), CreatePanelData(offer), popups).Forget();

    /// <summary>
    /// Besides building the data, this notes whether a defeat caused the offer and stores the
    /// offered ids before there is an answer. IsActivated stays false meanwhile, so a filled list
    /// alone doesn't mean that a session runs.
    /// </summary>
    SessionBoosterPopupPanelData CreatePanelData(SessionBoosterTriggerData offer)
    {
        m_isLevelFailed = offer.TriggerType == ESessionBoosterTriggerType.LevelFailed;
        Storage.ActivatedBoostersList = [.. offer.GameBoostersList];
        storageModel.Save();
        return new(provider.RemoteData.HasChoice, isTaken => Choose(offer, isTaken), () => OnOfferClosed(offer));
    }

    void Choose(SessionBoosterTriggerData offer, bool isTaken)
    {
        // That of an earlier session has waited too long.
        m_reoffer = null;
        analytics.SendPopupActionEvent(offer.GameBoostersList, isTaken ? "take" : "no");
        Storage.ActivatedBoostersList = isTaken ? [.. offer.GameBoostersList] : [];
        if (isTaken)
        {
            (Storage.IsActivated, Storage.IsBoostersActivated) = (true, true);
            // Taken at 1000 with a duration of 30 minutes, the session ends at 2800.
            Storage.DeactivateTimestamp = provider.Now + (int)provider.GetDuration().TotalSeconds;
            // The count starts each day at -1, so the first session taken makes it 0. With a limit
            // of 2, CanReactivate holds at 0 and 1 and fails at 2, which allows two repeats.
            Storage.ReactivateCount++;
        }
        else (Storage.CooldownEndedTimestamp, m_isLevelFailed) = (provider.Now + Cooldown, false);
        storageModel.Save();
        m_isActive.Value = isTaken;
        // After a refusal the list is empty, so nothing is reported or added.
        foreach (var id in Storage.ActivatedBoostersList)
        {
            analytics.SendGetItemEvent(id, offer.TriggerType);
            gameBoosterCore.AddBooster(id, BoosterGivers.Session);
        }
    }

    /// <summary>
    /// Runs after Choose, and does nothing if the offer was refused. Local boosters are started at
    /// once only for an offer made inside a running level; after a defeat they wait for OnRevived.
    /// </summary>
    void OnOfferClosed(SessionBoosterTriggerData offer)
    {
        if (!m_isActive.Value) return;
        gameBoosterCore.ActivateBoosters(EBoosterCategory.Global).Forget();
        // Those that are taken in the menu arrive with the next level.
        if (offer.TriggerType == ESessionBoosterTriggerType.LevelDowntime) gameBoosterCore.ActivateBoosters(EBoosterCategory.Local).Forget();
        PlayActivationCommand.Execute(default);
    }

    /// <summary>
    /// The flag is cleared at the first revival, so that a later one doesn't activate the boosters
    /// of the same offer again.
    /// </summary>
    void OnRevived()
    {
        if (!m_isActive.Value || !m_isLevelFailed) return;
        m_isLevelFailed = false;
        gameBoosterCore.ActivateBoosters().Forget();
    }

    void TryDeactivateBoosters(bool mayReoffer)
    {
        // A negative timestamp means that no end is set.
        if (!Storage.IsActivated || Storage.DeactivateTimestamp < 0 || provider.Now < Storage.DeactivateTimestamp) return;
        // The old list is kept here because the storage gets a new one below, while releasing and
        // offering again still need the ids.
        var ids = Storage.ActivatedBoostersList;
        // The pause counts from the planned end, not from the moment it is noticed, and so must be
        // worked out before the timestamp is cleared. An end at 5000 with a pause of 600 gives
        // 5600; a player who returns at 9000 has no pause left.
        Storage.CooldownEndedTimestamp = Storage.DeactivateTimestamp + Cooldown;
        (Storage.IsActivated, Storage.IsBoostersActivated, Storage.DeactivateTimestamp, Storage.ActivatedBoostersList) = (false, false, -1, []);
        storageModel.Save();
        uiManager.HidePanel<SessionBoosterActivationPanel>();
        uiManager.HidePanel<SessionBoosterInfoPanel>();
        m_isActive.Value = false;
        ids.ForEach(Release);
        if (mayReoffer && provider.CanReactivate()) m_reoffer = ids;
    }

    void Release(string boosterId) => gameBoosterCore.RemoveBooster(boosterId, BoosterGivers.Session);

    /// <summary>
    /// Levels won during a session don't count towards the next one. The day is checked first, so
    /// that a win after midnight counts for the new day.
    /// </summary>
    void CountLevel()
    {
        if (m_isActive.Value) return;
        ResetDay();
        Storage.CurrentCompletedLevels++;
        storageModel.Save();
    }

    void ResetDay()
    {
        // Days change at local midnight: 22:30 UTC at an offset of two hours is 00:30, which
        // already belongs to the next date.
        var today = TimeExtensions.GetTimestampFromDate((TimeExtensions.GetDateTimeFromTimestamp(provider.Now) + time.Clock.LocalTimeZone.GetUtcOffset(time.UtcNow)).Date);
        if (today == Storage.CurrentDateTimestamp) return;
        (Storage.CurrentDateTimestamp, Storage.CurrentCompletedLevels, Storage.ReactivateCount) = (today, 0, -1);
        storageModel.Save();
    }
}

public sealed class SessionBoosterLevelStartProcessor(SessionBoosterCore sessionBoosterCore, LevelBoosterCore levelBoosterCore) : BoosterLevelStartProcessor(order: 20)
{
    protected override void Prepare(BaseLevelData levelData, ELevelMode levelMode)
    {
        // The list may also hold the ids of an unanswered offer, so the active state has to be
        // checked before they are added.
        if (!sessionBoosterCore.IsActiveProperty.CurrentValue) return;
        foreach (var id in sessionBoosterCore.GetActivatedLevelBoosters()) levelBoosterCore.AddBooster(id, BoosterGivers.Session);
    }
}
