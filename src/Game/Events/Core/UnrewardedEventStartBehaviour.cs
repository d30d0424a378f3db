namespace Zarnock.Game.Events;

/// <summary>Starts an event that needs nothing fetched, settles its own rewards, and has a switch in its settings.</summary>
public abstract class UnrewardedEventStartBehaviour : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        if (IsEnabled(entry.EventId)) base.TryStartEvent(entry);
    }

    protected abstract bool IsEnabled(string eventId);

    protected override bool IsCachedEventCanStart(EventStorageData data) => IsEnabled(data.EventId) && base.IsCachedEventCanStart(data);
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => true;

    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return true;
    }
}
