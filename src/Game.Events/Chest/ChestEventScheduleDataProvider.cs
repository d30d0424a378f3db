/*
 * Supplies the campaign's schedule logic with the chest entries of the schedule.
 */
namespace Zarnock.Game.Events.Chest;

public sealed class ChestEventScheduleDataProvider() : CampaignEventScheduleDataProvider(EEventCategory.Chest)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListChest;
}
