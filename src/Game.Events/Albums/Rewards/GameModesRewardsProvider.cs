/*
 * Answers, for each place in the game that can give a pack, which pack it gives now, or null for
 * none. The lookups read the settings of the current album and end in Pack, which turns a rarity
 * into reward data. They change nothing, so screens may ask as often as they like;
 * GiveAlbumRewardForThematicEvent is the one that grants.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Albums;

/// <summary>Knows where in the game a pack of cards is to be won.</summary>
public sealed class GameModesRewardsProvider(
    IAlbumEventLifeTimeProvider lifetime, AlbumRemoteDataProvider remote, RewardApplyBehaviourFactory behaviours, AlbumAnalytics analytics,
    EventsModuleDataProvider events, ILevelModeInfoProvider modes, LevelModeProvider levelModeProvider, MonthlyStorageModel monthly,
    MonthlyLevelBundleProvider months, SaveLevelsController saveLevels, GameTime time)
    : IAlbumEndlessLevelsRewardProvider, IAlbumChestRewardProvider, IAlbumRegattaRewardProvider, IAlbumThematicEventRewardProvider,
        IAlbumMonthlyRewardProvider, IAlbumReviveCurrencyProvider, IAlbumShopProvider
{
    /// <summary>
    /// Looks at today alone, by the local date: a pack must be set for the day and its level still
    /// be unsolved.
    /// </summary>
    public bool HasAnyMonthlyRewards => GetAlbumRewardForMonthly(time.LocalNow.Date) is not null && IsUnsolved(time.LocalNow.Date);

    /// <summary>
    /// Null while the event is not active, even if settings are there; through this every lookup
    /// gives null outside the event.
    /// </summary>
    AlbumSettings? Album => lifetime.IsEventActiveReactiveProperty.CurrentValue ? remote.GetCurrentAlbumSettings() : null;
    int LevelNumber => modes.GetLevelModeInfo(ELevelMode.Endless).GetCurrentLevelNumber();

    public RewardData? GetEndlessLevelReward() => GetRewardOfLevel(LevelNumber);

    /// <summary>
    /// For use once the level number has moved on: at level 11 it asks about level 10.
    /// </summary>
    public RewardData? GetCompletedEndlessLevelReward() => GetRewardOfLevel(LevelNumber - 1);

    public RewardData? GetAlbumRewardForChest() => Pack(Album?.ChestRewardedPackRarity);

    /// <summary>
    /// The index counts from 0, and a place beyond the end of the list yields no pack.
    /// </summary>
    public RewardData? GetAlbumRewardForRegatta(int placeIndex) => Pack(Album?.RegattaRewardedPackRarity.ElementAtOrDefault(placeIndex));

    public RewardData? GetAlbumRewardForProduct(string productId) => Pack(Album?.ShopRewardPacks.Find(pack => pack.ProductId == productId)?.PackRarity);

    /// <summary>
    /// A date that is not in the list yields a default entry, whose rarity Pack turns into null.
    /// </summary>
    public RewardData? GetAlbumRewardForMonthly(DateTime levelDate) =>
        Album is null ? null : Pack(remote.GetMonthlyRewards().FirstOrDefault(day => day.Date == levelDate).PackRarity);

    public RewardData? GetAlbumRewardForThematicEvent(int pageIndex, string eventName) =>
        Album is null ? null : Pack(remote.GetThematicEventRewards(events.GetEventCategory(eventName)).ElementAtOrDefault(pageIndex));

    public RewardData? GetCurrentLevelReward() => levelModeProvider.GetCurrentLevelMode() switch
    {
        ELevelMode.MonthlyEvent => GetAlbumRewardForMonthly(monthly.LastSelectedLevelData),
        ELevelMode.Endless or ELevelMode.SolitaireEndless => GetEndlessLevelReward(),
        _ => null,
    };

    public RewardData? GiveAlbumRewardForThematicEvent(int pageIndex, string eventName)
    {
        // The same lookup as for the preview, so what is granted is what was shown, and without a
        // pack nothing is granted or reported.
        if (GetAlbumRewardForThematicEvent(pageIndex, eventName) is not { } pack) return null;
        behaviours.Grant(pack);
        analytics.SendGetPackEvent($"event_{eventName}");
        return pack;
    }

    /// <summary>
    /// A missing rarity fails the comparison just as 0 does, so callers can pass on either without
    /// a check.
    /// </summary>
    static RewardData? Pack(int? rarity) => rarity > 0 ? new() { RewardType = RewardType.AlbumPack, Value = rarity.Value } : null;

    /// <summary>
    /// With an interval of 5, level 10 brings a pack and level 11 none. The pattern demands an
    /// interval above 0 before the remainder is taken, which rules out a division by zero.
    /// </summary>
    RewardData? GetRewardOfLevel(int number) =>
        Album?.EndlessLevelsRewardData is { LevelsInterval: > 0 } every && number % every.LevelsInterval == 0 ? Pack(every.RewardedPackRarity) : null;

    /// <summary>Of a month that is not on the device nothing is known.</summary>
    bool IsUnsolved(DateTime day) => months.GetBundle(day.ToFileKey()) is { } month && !saveLevels.IsBundleCompleted(month.BundleId)
        && month.Levels.ElementAtOrDefault(day.Day - 1) is { } level && !saveLevels.IsLevelCompleted(level.GetLevelId());
}
