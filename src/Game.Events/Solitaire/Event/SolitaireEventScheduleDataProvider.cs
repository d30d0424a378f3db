using Zarnock.Game.App;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventScheduleDataProvider(SolitaireDataProvider dataProvider, ICompletedLevelsCountProvider completedLevels)
    : GatedEventScheduleDataProvider(EEventCategory.Solitaire)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListSolitaire;

    protected override bool IsAvailable() => base.IsAvailable() && completedLevels.GetCompletedLevelsCount() >= dataProvider.GetLevelToAvailable();

    protected override bool IsAvailableEvent(EventScheduleData entry, DateTime now) =>
        base.IsAvailableEvent(entry, now) && dataProvider.IsEventAvailable(entry.EventName);
}
