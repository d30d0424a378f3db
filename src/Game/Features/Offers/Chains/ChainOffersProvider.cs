/*
 * Answers what the module needs to know about chains: whether they are unlocked, which one belongs
 * to today and what a step gives. It joins the settings, the saved chain and the player's level
 * progress, and keeps no state of its own. Chains are looked up in the settings stored with a
 * running one, if there are any, but the schedule is read from the present ones.
 */
using System.Globalization;
using Zarnock.Engine.Loop;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Features.Offers;

/// <summary>Tells which chain belongs to a day, and what the steps of the running one give and wait for.</summary>
public sealed class ChainOffersProvider(ChainOffersConfig config, ChainOffersDataModel model, RewardsProvider rewardsProvider, ILevelModeInfoProvider levelModeInfoProvider,
    GameTime time)
{
    public DateTime GetCurrentDate() => time.UtcNow;

    public ChainOffersRemoteData GetRemoteData() => model.Data.CacheData?.RemoteData ?? config.RemoteData;

    public ChainOffersCacheData GetDataForCache() => new() { RemoteData = config.RemoteData };

    /// <summary>
    /// The comparison is strict: with 5 levels asked for, the player must stand at level 6 or
    /// later.
    /// </summary>
    public bool IsOffersUnlocked() =>
        GetRemoteData() is { IsEnabled: true } data && data.CompletedEndlessLevelsToUnlock < levelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetCurrentLevelNumber();

    /// <summary>A day of the week goes before a date.</summary>
    public ChainOfferSchedule? GetAvailableOfferSchedule()
    {
        // Within each search the first matching entry wins, so the order of the schedule matters.
        // The invariant culture keeps "/" as it is; another culture could put its own separator
        // there and the text would not match.
        if (!IsOffersUnlocked()) return null;
        var (schedule, today) = (config.ScheduleData.Schedule, GetCurrentDate());
        return Array.Find(schedule, entry => entry.ActiveDays.Contains(today.DayOfWeek))
            ?? Array.Find(schedule, entry => entry.ExtraDates.Contains(today.ToString("dd/MM/yyyy", CultureInfo.InvariantCulture)));
    }

    public ChainOfferParams? GetOfferParamsById(string? offerId) => Array.Find(GetRemoteData().Offers, offer => offer.OfferId == offerId);

    /// <summary>
    /// Callers must expect null, which they take as nothing to give.
    /// </summary>
    public RewardData? GetAvailableRewardData(ChainOfferRewardParams step) => rewardsProvider.GetFirstAvailableReward(step.Rewards);
}
