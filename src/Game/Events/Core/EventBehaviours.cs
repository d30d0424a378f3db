using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

public sealed class RegularEventStartBehaviour(RegularEventImageController images) : BaseEventStartBehaviour
{
    protected override int GetPriority() => 30;
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => images.IsEventImageLoaded(entry, rewardId);
}

public class RegularEventFinishBehaviour : BaseEventFinishBehaviour
{
    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, 80);
    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, 40);

    /// <summary>Who has gathered nothing isn't told that it is too late.</summary>
    protected override void FinishEventAsExpired(EventStorageData data)
    {
        if (data.AllCollectedCurrency > 0 || data.GetCurrentCurrencyCount() > 0) base.FinishEventAsExpired(data);
        else EventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
    }
}

/// <summary>Such events are held no more: one that an old save has ends without a word.</summary>
public sealed class SpecialEventFinishBehaviour(IEventModule eventModule) : IEventFinishBehaviour
{
    public void TryFinishEvent(EventStorageData data) => eventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
    public void TryForceFinishEvent(EventStorageData data) { }
}
