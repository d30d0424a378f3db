namespace Zarnock.Game.Events.Duels;

/// <summary>One run at a time, for players who have come far enough.</summary>
public sealed class DuelTowersScheduleDataProvider(DuelTowersDataProvider dataProvider, EventsModuleDataProvider events)
    : GatedEventScheduleDataProvider(EEventCategory.DuelTowers)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListDuelTowers;

    protected override bool GetFirstAvailableEvent() => true;

    protected override bool IsAvailable() =>
        dataProvider.IsModuleAvailable && !events.IsAnyEventActive(EEventCategory.DuelTowers) && base.IsAvailable();
}
