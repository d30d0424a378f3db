using Zarnock.Engine.Loop;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.AdaptiveChest;

public sealed class AdaptiveChestEventStartBehaviour(
    AdaptiveChestEventProvider provider, IEventsReskinModule reskin, RewardEventController rewards, GameTime time) : BaseEventStartBehaviour
{
    protected override int GetPriority() => 30;

    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => true;

    /// <summary>A run lasts its hours from when it begins for this player, within the days that the calendar gives it.</summary>
    protected override DateTime GetEndDateTime(EventScheduleData entry)
    {
        var (last, own) = (base.GetEndDateTime(entry), time.UtcNow.AddHours(provider.GetAdaptiveChestRemoteData(entry.EventId).DurationHours));
        return own < last ? own : last;
    }

    /// <summary>Only where the calendar names a set of the plain chest is the reward known beforehand.</summary>
    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return string.IsNullOrEmpty(entry.PriorityAward) || rewards.TryGetRewardForEvent(EventsConstants.EventsNames.Chest, entry.PriorityAward, out rewardId);
    }

    protected override void OnEventHasStarted(EventScheduleData entry) => reskin.LoadSkinForEvent(entry.EventName, entry.StyleId);

    protected override PopupStackData GetStartEventPopupData(string eventId, string eventName) =>
        IsAnnounced(eventId) ? base.GetStartEventPopupData(eventId, eventName) : GetEventPanelData(eventId, eventName);

    protected override void ShowStartEventPanel(EventScheduleData entry, bool ignorePopupStack)
    {
        // Else its panel would have the invitation lying over it, which says the same.
        if (!IsAnnounced(entry.EventId) && Events.GetEventToStartByName(entry.EventName) is { } waiting)
        {
            waiting.IsFirstStart = false;
            Storage.Save();
        }
        base.ShowStartEventPanel(entry, ignorePopupStack);
    }

    /// <summary>Only the first run of a season is: the others are waited for. The calendar doesn't know those.</summary>
    bool IsAnnounced(string eventId) => Events.GetEventFromCalendarList().Any(entry => entry.EventId == eventId);
}
