using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using static Zarnock.Game.Events.ThematicForCurrency.ThematicForCurrencyConstants.Analytics;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>What the player has to buy levels with.</summary>
public interface IThematicCurrencyCounter
{
    ReadOnlyReactiveProperty<int> CurrencyCountReactive { get; }

    void AddCurrency(int count);

    /// <summary>For the next level, which then counts as bought.</summary>
    bool TrySpendCurrency(int count);
}

public interface IThematicForCurrencyLevelPurchasing
{
    bool IsLevelAvailableToPurchase();
    bool TryPurchaseLevel();
}

public sealed class ThematicForCurrencyDataMediator(
    ThematicForCurrencyEventStorageModel storage, AnalyticsProvider analytics, ThematicForCurrencyEventController books,
    ThematicForCurrencySettingsProvider settings) : IThematicCurrencyCounter, IThematicForCurrencyLevelPurchasing
{
    public ReadOnlyReactiveProperty<int> CurrencyCountReactive => storage.CurrencyCountReactive;

    int Count => storage.Data.CurrencyCount;

    public void AddCurrency(int count) => storage.SetCurrencyCount(Count + count);

    public bool TrySpendCurrency(int count)
    {
        if (Count < count) return false;
        storage.SetLastPurchasedLevelNumber(books.GetCurrentCompletedLevelsCount() + 1);
        storage.SetCurrencyCount(Count - count);
        analytics.SendGameSpendItemEvent(CurrencyRewardType, CurrencyItemId, count, "unlock_level");
        return true;
    }

    public bool IsLevelAvailableToPurchase() => settings.IsCurrentLevelStartFree() || Count >= settings.CurrentLevelCost;

    public bool TryPurchaseLevel() => settings.IsCurrentLevelStartFree() || TrySpendCurrency(settings.CurrentLevelCost);
}

/// <summary>Tells with the reports of a level what it cost, and with those of the gift's video what that is for.</summary>
public sealed class ThematicForCurrencyAnalyticsParameters(LevelModeProvider levelModeProvider, Container container)
    : IAnalyticsEventParametersProvider, ICustomAnalyticsEventParameters
{
    bool m_isClaimCurrencyEvent;

    // Found late: the settings know the events, and those report.
    ThematicForCurrencySettingsProvider Settings => field ??= container.Resolve<ThematicForCurrencySettingsProvider>();

    public void SetClaimCurrencyEventStatus(bool isActive) => m_isClaimCurrencyEvent = isActive;

    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) =>
        analyticsEvent is EAnalyticsEvent.StartLevel or EAnalyticsEvent.CompleteLevel or EAnalyticsEvent.FailLevel or EAnalyticsEvent.MadeMistake
        && levelModeProvider.GetCurrentLevelMode() == ELevelMode.ThematicForCurrencyEvent
            ? new() { ["event_currency"] = Settings.CurrentLevelCost }
            : null;

    public Dictionary<string, object>? GetParameters(string analyticsName) => m_isClaimCurrencyEvent ? new() { ["reward_type"] = CurrencyRewardType } : null;
}

public sealed class ThematicCurrencyRewardApplyBehaviour(Container container, ThematicForCurrencyLifetimeController lifetime)
    : BaseEventCurrencyRewardBehaviour<ThematicCurrencyRewardPresenter, ThematicCurrencyRewardPanel>(container, lifetime);

public sealed class ThematicCurrencyRewardPresenter(UIManager uiManager, ICountersContainer counters, IThematicCurrencyCounter wallet)
    : BaseEventCurrencyRewardPresenter<ThematicCurrencyRewardPanel>(uiManager, counters, ThematicForCurrencyConstants.Ids.CounterId)
{
    protected override int GetActualCounter(string rewardId) => wallet.CurrencyCountReactive.CurrentValue;

    protected override void ApplyAndSaveReward(string rewardId, int rewardsCount) => wallet.AddCurrency(rewardsCount);
}

public sealed class ThematicCurrencyRewardPanel : BaseApplyRewardPanel;

sealed class ThematicCurrencyRewardPanelTemplate() : EventCurrencyRewardPanelTemplate<ThematicCurrencyRewardPanel>(RewardType.ThematicCurrency);
