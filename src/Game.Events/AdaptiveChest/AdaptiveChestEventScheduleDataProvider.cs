/*
 * Offers the calendar's adaptive chests to the campaign scheduling, and none of them while the
 * remote switch is off.
 */
namespace Zarnock.Game.Events.AdaptiveChest;

public sealed class AdaptiveChestEventScheduleDataProvider(AdaptiveChestEventProvider provider) : CampaignEventScheduleDataProvider(EEventCategory.AdaptiveChest)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListAdaptiveChest;

    protected override bool IsAvailable() => provider.IsEventEnabled && base.IsAvailable();
}
