/*
 * Works out the player's group from levels won, boosters used or money spent. Each segment fetches
 * the category for the placement, answers −1 without one, and otherwise lets the category turn its
 * measured value into a group. The level and booster segments feed UserSegmentationModel from
 * signals between Initialize and LateDispose, while the purchase segment reads the purchase
 * history when asked. Only the purchase segment changes saved data in GetGroup.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;

namespace Zarnock.Game.Meta;

/// <summary>How many levels the player wins on a day with levels.</summary>
public sealed class LevelActivitySegment(UserSegmentationModel segmentationModel, UserSegmentationProvider segmentationProvider, SignalBus signalBus)
    : IUserSegment, ILateDisposable
{
    public SegmentationType SegmentationType => SegmentationType.LevelActivity;

    public void Initialize() => signalBus.Subscribe<LevelCompletedSignal>(segmentationModel.CountLevel);
    public void LateDispose() => signalBus.Unsubscribe<LevelCompletedSignal>(segmentationModel.CountLevel);

    public int GetGroup(SegmentationPlacement placement)
    {
        if (segmentationProvider.GetCategoryData(SegmentationType, placement) is not { } category) return -1;
        // Today is day 0, so a duration of 3 covers today and the two days before. Days without
        // levels drop out: 4, 0 and 2 levels give 6 / 2 = 3. Math.Max is there because Range
        // throws on a negative count.
        var days = Enumerable.Range(0, Math.Max(category.DaysActivityDuration, 0))
            .Select(daysAgo => segmentationModel.GetLevelActivityData(daysAgo)?.CompletedLevels ?? 0).Where(levels => levels > 0).ToArray();
        // The cast comes before the division to keep the fraction: 5 levels on 2 days give 2.5,
        // not 2. No days count as 0, which avoids dividing by zero.
        return category.GetGroup(days.Length == 0 ? 0 : (float)days.Sum() / days.Length);
    }
}

/// <summary>How many boosters the player uses.</summary>
public sealed class BoosterUsingSegment(UserSegmentationModel segmentationModel, UserSegmentationProvider segmentationProvider, SignalBus signalBus,
    EventsStorageModel eventsModel, GameTime time) : IUserSegment, ILateDisposable
{
    public SegmentationType SegmentationType => SegmentationType.BoosterUsing;

    public void Initialize() => signalBus.Subscribe<BoosterUsedSignal>(segmentationModel.CountBooster);
    public void LateDispose() => signalBus.Unsubscribe<BoosterUsedSignal>(segmentationModel.CountBooster);

    public int GetGroup(SegmentationPlacement placement)
    {
        if (segmentationProvider.GetCategoryData(SegmentationType, placement) is not { } category) return -1;
        return category.GetGroup(placement == SegmentationPlacement.RegattaUsingBoosters
            ? CountTodayInRegatta()
            : segmentationModel.GetBoosterUsingData(category.DaysActivityDuration)?.BoostersCount ?? 0);
    }

    /// <summary>
    /// Counts the uses of today that lie between the start of the regatta and now, both ends
    /// included. It is 0 without a regatta or without a booster today.
    /// </summary>
    int CountTodayInRegatta() => eventsModel.Data.Events.Find(data => data.EventName == "Regatta") is { } regatta && segmentationModel.GetBoosterUsingData(0) is { } today
        ? today.UsingDates.Select(TimeExtensions.GetDateTimeFromTimestamp).Count(date => date >= regatta.StartDateTime && date <= time.UtcNow)
        : 0;
}

/// <summary>How much the player spends at a time. Who has paid once never counts as less than group 1, and sinks by one group for each period without a purchase.</summary>
public sealed class PurchaseActivitySegment(UserSegmentationModel segmentationModel, UserSegmentationProvider segmentationProvider,
    UserPurchaseHistoryProvider purchaseHistory, GameTime time) : IUserSegment
{
    public SegmentationType SegmentationType => SegmentationType.PurchaseActivity;

    public void Initialize() { }

    public int GetGroup(SegmentationPlacement placement)
    {
        if (segmentationProvider.GetCategoryData(SegmentationType, placement) is not { } category) return -1;
        var (kept, period) = (segmentationModel.GetPurchaseSegmentationData(placement), category.DaysActivityDuration);
        var group = category.GetGroup(purchaseHistory.GetUserAverageCheckValue(time.UtcNow.AddDays(-period)));
        // A group equal to or above the kept one is taken at once; a lower one only sends the
        // player down through Lower. Math.Max(period, 1) keeps Lower from dividing by zero.
        // Without purchases the computed group stands, and may be 0.
        if (purchaseHistory.HasAnyPurchases()) group = Math.Max(group >= kept.Group ? group : Lower(kept, Math.Max(period, 1)), 1);
        // kept belongs to the model, so this and the timestamp set in Lower are both written by
        // the Save below.
        kept.Group = group;
        segmentationModel.Save();
        return group;
    }

    int Lower(PurchaseSegmentationData kept, int period)
    {
        var (lowered, bought) = (TimeExtensions.GetDateTimeFromTimestamp(kept.LastLoweringTimestamp), purchaseHistory.GetLastPurchasingDate());
        // Counts whole periods since the later of the last purchase and the last lowering. With
        // group 4, a period of 7 and 15 days gone, 15 / 7 = 2 steps lead to group 2.
        var steps = (time.UtcNow - (lowered > bought ? lowered : bought)).Days / period;
        if (steps <= 0) return kept.Group;
        // Restarts the count. Without it the next call would take the same steps off again.
        kept.LastLoweringTimestamp = TimeExtensions.GetNowTimestamp();
        return kept.Group - steps;
    }
}
