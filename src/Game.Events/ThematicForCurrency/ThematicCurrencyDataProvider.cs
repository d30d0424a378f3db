/*
 * Decides how many tokens a level of another mode offers and keeps what the player takes from it
 * until the level is won. The generator asks for the amounts, and takings are stored under the
 * level's id. On a win ApplyClaimedCurrencyAtLevel moves them into the wallet and remembers them
 * in LastClaimedCurrencyCount, so it has to run before a result reads that property. Amounts read
 * as zero once the event is completed, while adding and applying need it to be active.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using static Zarnock.Game.Events.ThematicForCurrency.ThematicForCurrencyConstants.Analytics;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The tokens on the boards of other modes. What is taken from a level is the player's only when that is won.</summary>
public interface IThematicCurrencyDataProvider : IEventCurrencyWallet
{
    /// <summary>What the last won level has brought.</summary>
    int LastClaimedCurrencyCount { get; }

    /// <summary>For the level that is played now.</summary>
    int GetCurrencyPerLevelCount();
}

public sealed class ThematicCurrencyDataProvider(
    ThematicForCurrencySettingsProvider settings, ThematicForCurrencyLifetimeController lifetime, LevelModeProvider levelModeProvider,
    MonthlyStorageModel monthlyStorage, ThematicForCurrencyEventStorageModel storage, AnalyticsProvider analytics, Container container)
    : IThematicCurrencyDataProvider
{
    /// <summary>
    /// Made on first use and then kept. It is given this provider, because it calls back for the
    /// amounts.
    /// </summary>
    public BaseCurrencyGenerator Generator => field ??= container.Create<ThematicForCurrencyGenerator>(this);
    public int LastClaimedCurrencyCount { get; private set; }

    public int GetCurrencyPerLevelCount()
    {
        if (lifetime.IsEventCompleted) return 0;
        var data = settings.GetThematicForCurrencyCustomData();
        // Endless levels offer tokens whenever the event is not completed, monthly ones only if
        // the selected day is listed; a missing list counts as no day.
        var hasTokens = levelModeProvider.GetCurrentLevelMode() switch
        {
            ELevelMode.Endless => true,
            ELevelMode.MonthlyEvent => data.MonthlyDatesWithCurrency?.Exists(IsSelectedDay) == true,
            _ => false,
        };
        return hasTokens ? data.CurrencyPerLevelCount : 0;
    }

    public int GetClaimedCurrencyAtLevelCount(string levelId) => lifetime.IsEventCompleted ? 0 : storage.GetClaimedCurrencyAtLevelCount(levelId);

    public void AddClaimedCurrencyAtLevel(string levelId, int count)
    {
        if (lifetime.IsActive) storage.AddClaimedCurrencyAtLevel(levelId, count);
    }

    public void RemoveClaimedCurrencyAtLevel(string levelId) => storage.RemoveClaimedCurrencyAtLevel(levelId);

    public void ApplyClaimedCurrencyAtLevel(string levelId)
    {
        if (!lifetime.IsActive) return;
        // The count is read before the entry is removed, as afterwards it would be lost. Removing
        // it also keeps a second call for the same level from paying again: with 20 in the wallet
        // and 5 taken, the first call makes 25 and a repeat adds 0.
        LastClaimedCurrencyCount = GetClaimedCurrencyAtLevelCount(levelId);
        storage.RemoveClaimedCurrencyAtLevel(levelId);
        storage.SetCurrencyCount(storage.Data.CurrencyCount + LastClaimedCurrencyCount);
        var placement = levelModeProvider.GetCurrentLevelMode() == ELevelMode.MonthlyEvent ? "monthly_event" : "endless";
        analytics.SendGetItemEvent(CurrencyRewardType, CurrencyItemId, "level", LastClaimedCurrencyCount, placement, "");
    }

    bool IsSelectedDay(string date) => TimeExtensions.ParseDateTime(date) == monthlyStorage.LastSelectedLevelData;
}

public sealed class ThematicForCurrencyGenerator(ThematicCurrencyDataProvider currency) : BaseCurrencyGenerator
{
    /// <summary>
    /// A board cannot hold more tokens than it has free cells: with 5 per level and 3 free cells, 3
    /// are placed.
    /// </summary>
    protected override int GetCurrencyPerLevelCount(int freeCellsCount) => Math.Min(freeCellsCount, currency.GetCurrencyPerLevelCount());

    protected override int GetClaimedCurrency(string eventName, string levelId) => currency.GetClaimedCurrencyAtLevelCount(levelId);
}
