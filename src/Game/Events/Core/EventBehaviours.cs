/*
 * Supplies the start and finish behaviours that categories plug in; the regular pair serves a
 * category that names none. The base classes drive the regular ones, which choose the image to
 * wait for and the panel to show. The special one shows no panel and goes straight to the event
 * module.
 */
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

public sealed class RegularEventStartBehaviour(RegularEventImageController images) : BaseEventStartBehaviour
{
    public override void Prepare(EventScheduleData entry)
    {
        if (IsNew(entry) && HasRewardForEvent(entry, out var rewardId)) IsResourcesLoaded(entry, rewardId);
    }

    protected override int GetPriority() => 30;
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => images.IsEventImageLoaded(entry, rewardId);
}

public class RegularEventFinishBehaviour : BaseEventFinishBehaviour
{
    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, 80);
    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data);
}

/// <summary>Such events are held no more: one that an old save has ends without a word.</summary>
public sealed class SpecialEventFinishBehaviour(IEventModule eventModule) : IEventFinishBehaviour
{
    /// <summary>
    /// Neither end date nor progress is looked at, so the run ends the first time the finish
    /// processor reaches it.
    /// </summary>
    public void TryFinishEvent(EventStorageData data) => PutAway(data);
    public void TryForceFinishEvent(EventStorageData data) { }
    public bool HasPrize(EventStorageData data) => false;
    public void PutAway(EventStorageData data) => eventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
    public string Describe(EventStorageData data) => "";
}
