/*
 * Starts chest events without waiting for resources, and loads the skin of the entry's style once
 * the event has started.
 */
namespace Zarnock.Game.Events.Chest;

public sealed class ChestEventStartBehaviour(IEventsReskinModule reskin) : BaseEventStartBehaviour
{
    protected override int GetPriority() => 30;
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => true;
    protected override void OnEventHasStarted(EventScheduleData entry) => reskin.LoadSkinForEvent(entry.EventName, entry.StyleId);
}
