/*
 * Sorts the player by the number of boosters used. From Initialize on, each BoosterUsedSignal is
 * counted in the model; GetGroup reads a count back and lets the category choose the group, or
 * gives -1 where the placement has no category. Without a record the count is 0, which may still
 * belong to a group.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Meta;

/// <summary>How many boosters the player uses.</summary>
public sealed class BoosterUsingSegment(UserSegmentationModel segmentationModel, UserSegmentationProvider segmentationProvider, SignalBus signalBus,
    EventsStorageModel eventsModel, GameTime time) : IUserSegment
{
    public SegmentationType SegmentationType => SegmentationType.BoosterUsing;

    public void Initialize() => signalBus.Subscribe<BoosterUsedSignal>(segmentationModel.CountBooster);

    public int GetGroup(SegmentationPlacement placement)
    {
        if (segmentationProvider.GetCategoryData(SegmentationType, placement) is not { } category) return -1;
        return category.GetGroup(placement == SegmentationPlacement.RegattaUsingBoosters
            ? CountTodayInRegatta()
            : segmentationModel.GetBoosterUsingData(category.DaysActivityDuration)?.BoostersCount ?? 0);
    }

    /// <summary>
    /// Both ends are included. With a regatta begun today at 10:00 and boosters used at 9:00, 11:00
    /// and 12:00, the result at 13:00 is 2.
    /// </summary>
    int CountTodayInRegatta() => eventsModel.Data.Events.Find(data => data.EventName == "Regatta") is { } regatta && segmentationModel.GetBoosterUsingData(0) is { } today
        ? today.UsingDates.Select(static date => TimeExtensions.GetDateTimeFromTimestamp(date)).Count(date => date >= regatta.StartDateTime && date <= time.UtcNow)
        : 0;
}
