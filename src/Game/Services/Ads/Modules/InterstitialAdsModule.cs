/*
 * Gates interstitials in three steps and keeps count of them. CanShowInterstitial holds the rules
 * for the player as a whole, FindEntry picks the settings entry for a placement and mode, and
 * IsInterstitialAvailable checks that entry's switch, level and wait. ShowInterstitial goes
 * through all three and hands over to the show behaviour, whose callback leads to
 * OnInterstitialShowed, where waits and counts are updated and saved. PostLoadInit has to run
 * before the first request, since the session count is stored and would otherwise go on from the
 * last session.
 */
using MemoryPack;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

/// <summary>Decides whether a moment of the game gets an interstitial: not too early in a player's life, not too often, and only where the settings name one.</summary>
public sealed class InterstitialAdsModule(IAds ads, IMediationSdk sdk, AdsConfig adsConfig, AdModuleDataProvider dataProvider, IInterstitialBehaviour showBehaviour,
    InterstitialAdStorageModel storageModel, NoAdsProvider noAdsProvider, EndlessStorageModel endlessStorageModel, UserOnlineCheckController playTime,
    TimeController timeController, IAppLifecycleEvents lifecycleEvents, SignalBus signalBus) : IInterstitialAdsModule, IPreLoadInit, ILateDisposable
{
    /// <summary>
    /// Holds for one request only: ShowInterstitial clears it whatever the outcome, and so does the
    /// end of an interstitial.
    /// </summary>
    bool m_skipNextInterstitial;

    public int Order => 0;

    /// <summary>Nothing speaks against one, at whatever moment.</summary>
    public bool CanShowInterstitial => sdk.IsInitialized && !noAdsProvider.IsNoAds() && adsConfig.RemoteAdsData is { } data
        && IsOver(dataProvider.GetRewardedAdCooldownData())
        && IsBelow(Storage.CurrentShowedInterstitialInSessionCount, data.InterstitialLimitSession) && IsBelow(CountToday(), data.InterstitialLimitDay)
        && endlessStorageModel.CurrentLevelNumber > data.InterstitialStartLevel && playTime.GetSecondsSpendOnline() >= data.InterstitialStartTime;

    /// <summary>No booster was used a short while ago.</summary>
    public bool IsHintCooldownCompleted => IsOver(dataProvider.GetInterstitialInLevelHintCooldownData());

    InterstitialAdStorage Storage => storageModel.Data;
    /// <summary>
    /// Null when the settings have no global wait; IsOver then lets everything pass and Restart
    /// does nothing.
    /// </summary>
    GlobalInterstitialAdCooldownData? Global => dataProvider.GetGlobalInterstitialAdCooldownData();

    public void PostLoadInit()
    {
        (Storage.CurrentShowedInterstitialInSessionCount, Storage.IsFirstLaunch) = (0, false);
        // The wait begins at launch, so the first interstitial of a session has to sit it out too.
        if (Global is { IsFirstSessionAdCooldownActive: true }) Restart(Global);
        lifecycleEvents.ApplicationPause += OnApplicationPause;
        signalBus.Subscribe<BoosterUsedSignal>(OnBoosterUsed);
    }

    public void LateDispose() => lifecycleEvents.ApplicationPause -= OnApplicationPause;

    public void ShowInterstitial(EInterstitialShowPlacement showPlacement, ELevelMode levelMode, Action? onClosed)
    {
        // Read and cleared before the rules are asked, so a skip is used up even by a request that
        // would have been refused anyway.
        var isSkipped = m_skipNextInterstitial;
        m_skipNextInterstitial = false;
        if (isSkipped || !CanShowInterstitial || FindEntry(showPlacement, levelMode) is not { } entry || !IsInterstitialAvailable(entry))
        {
            onClosed?.Invoke();
        }
        else if (!ads.IsInterstitialAvailable)
        {
            // It is refused, and so reported as missed.
            showBehaviour.ShowInterstitial(EInterstitialBehaviour.Default, entry.Id, entry.Id, onClosed);
        }
        else
        {
            // The matching false is fired by OnInterstitialShowed. The branches above fire
            // neither.
            signalBus.Fire(new AdsShowStatusChangedSignal(true));
            // The bookkeeping stands first in the combined delegate, so onClosed already sees the
            // new counts and waits. A null onClosed adds nothing to it.
            showBehaviour.ShowInterstitial(entry.Behaviour, entry.Id, entry.Id, (() => OnInterstitialShowed(entry, showPlacement)) + onClosed);
        }
    }

    /// <summary>The endless solitaire has the moments of the campaign.</summary>
    public InterstitialAdCooldownData? FindEntry(EInterstitialShowPlacement showPlacement, ELevelMode levelMode) =>
        dataProvider.GetInterstitialCooldownData(showPlacement, levelMode == ELevelMode.SolitaireEndless ? ELevelMode.Endless : levelMode);

    /// <summary>It is switched on for this player, and its wait is over.</summary>
    public bool IsInterstitialAvailable(InterstitialAdCooldownData entry) =>
        entry.IsEnabled && entry.AvailableLevel < endlessStorageModel.CurrentLevelNumber && IsOver(entry.SharesGlobalCooldown ? Global : entry);

    public void ClearCooldown(EInterstitialShowPlacement showPlacement, ELevelMode levelMode)
    {
        var entry = FindEntry(showPlacement, levelMode);
        // An in-level entry under the global wait has only its own clock stopped, and the global
        // one is left running. Any other entry has its own wait begun again; a missing one is
        // ignored by Restart.
        if (entry is InLevelInterstitialAdCooldownData { SharesGlobalCooldown: true }) ads.StopCooldown(entry.Id);
        else Restart(entry);
    }

    public void SetSkipInterstitial(bool skip) => m_skipNextInterstitial = skip;

    /// <summary>Past all rules, and counted nowhere.</summary>
    public void DebugShowInterstitial(EInterstitialShowPlacement showPlacement)
    {
        if (FindEntry(showPlacement, ELevelMode.Endless) is not { } entry) return;
        ads.StopCooldown(entry.Id);
        showBehaviour.ShowInterstitial(entry.Behaviour, entry.Id, entry.Id, null);
    }

    /// <summary>
    /// A limit of 3 lets counts 0 to 2 pass, 0 lets none pass, and a negative one doesn't count.
    /// </summary>
    static bool IsBelow(int count, int limit) => limit < 0 || count < limit;

    void OnInterstitialShowed(InterstitialAdCooldownData entry, EInterstitialShowPlacement showPlacement)
    {
        // The global wait takes over from the entry's own. An entry that doesn't share it leaves
        // the global clock untouched.
        if (entry.SharesGlobalCooldown)
        {
            ads.StopCooldown(entry.Id);
            Restart(Global);
        }
        m_skipNextInterstitial = false;
        // Has to come before LastShowedDay is set, because CountToday compares with it. After 5 on
        // an earlier day this gives 0 + 1; in the other order it would give 6.
        Storage.CurrentShowedInterstitialInDayCount = CountToday() + 1;
        Storage.CurrentShowedInterstitialInSessionCount++;
        Storage.LastShowedDay = GetToday();
        storageModel.Save();
        signalBus.Fire(new InterstitialShowedSignal(showPlacement, entry.Id));
        signalBus.Fire(new AdsShowStatusChangedSignal(false));
    }

    void OnApplicationPause(bool isPaused)
    {
        // Only the return to the game counts, not the leaving of it.
        if (!isPaused && Global is { IsBackgroundAdCooldownActive: true }) Restart(Global);
    }

    void OnBoosterUsed() => Restart(dataProvider.GetInterstitialInLevelHintCooldownData());

    DateTime GetToday() => TimeExtensions.GetDateTimeFromTimestamp(timeController.GetCurrentTimestamp()).Date;

    /// <summary>
    /// A count from another day is read as 0, so nothing has to reset it at midnight.
    /// </summary>
    int CountToday() => Storage.LastShowedDay == GetToday() ? Storage.CurrentShowedInterstitialInDayCount : 0;

    /// <summary>
    /// A wait that the settings don't name holds nothing back.
    /// </summary>
    bool IsOver(BaseAdCooldownData? cooldown) => cooldown is null || ads.IsCooldownCompleted(cooldown.Id);

    void Restart(BaseAdCooldownData? cooldown)
    {
        if (cooldown is not null) ads.ClearCooldown(cooldown.Id);
    }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class InterstitialAdStorage
{
    /// <summary>On <see cref="LastShowedDay"/>.</summary>
    [MemoryPackOrder(0)] public int CurrentShowedInterstitialInDayCount { get; set; }
    /// <summary>
    /// Stored with the rest, but set to 0 by PostLoadInit at each start.
    /// </summary>
    [MemoryPackOrder(1)] public int CurrentShowedInterstitialInSessionCount { get; set; }
    [MemoryPackOrder(2)] public DateTime LastShowedDay { get; set; }
    /// <summary>
    /// True only in fresh data, until PostLoadInit clears it.
    /// </summary>
    [MemoryPackOrder(3)] public bool IsFirstLaunch { get; set; } = true;
    [MemoryPackOrder(4)] public bool UseLocalTimeForDevBuilds { get; set; }
}

[StoredAs("Zarnock.Ads.InterstitialAdStorageModel")]
public sealed class InterstitialAdStorageModel : BinaryDataModel<InterstitialAdStorage>, IAutoBindDataModel, IAutoLoadDataModel;
