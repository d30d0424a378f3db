using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>Starts an event that needs nothing fetched, settles its own rewards, and has a switch in its settings.</summary>
/// <param name="firstPanel">The one that waits among the menu's popups.</param>
public abstract class UnrewardedEventStartBehaviour(EEventResourcesType firstPanel) : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        if (IsEnabled(entry.EventId)) base.TryStartEvent(entry);
    }

    public override void TryStartCachedEvent(EventStorageData data)
    {
        if (!IsCachedEventCanStart(data)) Panels.RemoveFromStack(data.EventName, firstPanel);
        base.TryStartCachedEvent(data);
    }

    protected abstract bool IsEnabled(string eventId);

    protected override bool IsCachedEventCanStart(EventStorageData data) => IsEnabled(data.EventId) && base.IsCachedEventCanStart(data);
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => true;

    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return true;
    }

    protected override PopupStackData GetStartEventPopupData(string eventId, string eventName) => firstPanel == EEventResourcesType.EventNotificationPanel
        ? Panels.GetStackData(firstPanel, new EventStartNotificationPanelData(eventName, eventId), GetPriority())
        : base.GetStartEventPopupData(eventId, eventName);
}
