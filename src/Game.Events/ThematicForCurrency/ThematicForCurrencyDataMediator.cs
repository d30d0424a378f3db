/*
 * Puts the stored token count behind two interfaces, one for reading and changing the wallet and
 * one for buying the next level. The mediator keeps no state of its own: the count and the number
 * of the last bought level live in the storage model, and prices come from the settings. The
 * reward types connect the same wallet to the common reward flow, where the presenter reads the
 * count and adds what was won.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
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
        // A wallet that is too small is left untouched, and nothing is marked or reported.
        if (Count < count) return false;
        // The level is marked as bought before the count changes, so whoever reacts to the new
        // count already finds the mark. After 4 completed levels the number stored is 5.
        storage.SetLastPurchasedLevelNumber(books.GetCurrentCompletedLevelsCount() + 1);
        storage.SetCurrencyCount(Count - count);
        analytics.SendGameSpendItemEvent(CurrencyRewardType, CurrencyItemId, count, "unlock_level");
        return true;
    }

    /// <summary>
    /// Having exactly the price is enough: 10 tokens buy a level that costs 10.
    /// </summary>
    public bool IsLevelAvailableToPurchase() => settings.IsCurrentLevelStartFree() || Count >= settings.CurrentLevelCost;

    /// <summary>
    /// A free start succeeds without reaching TrySpendCurrency, so it takes no tokens, leaves the
    /// last bought level number alone and sends no report. Otherwise the result tells whether the
    /// price was paid.
    /// </summary>
    public bool TryPurchaseLevel() => settings.IsCurrentLevelStartFree() || TrySpendCurrency(settings.CurrentLevelCost);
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
