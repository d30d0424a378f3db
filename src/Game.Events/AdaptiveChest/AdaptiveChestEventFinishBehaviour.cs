namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>A run whose time is up ends without a popup: the next may follow. A full chest waits to be opened.</summary>
public sealed class AdaptiveChestEventFinishBehaviour(AdaptiveChestEventProvider provider, AdaptiveChestEventController controller) : RegularEventFinishBehaviour
{
    public override void TryFinishEvent(EventStorageData data)
    {
        if (provider.IsEventEnabled) base.TryFinishEvent(data);
        else FinishEventAsExpired(data);
    }

    public override void TryForceFinishEvent(EventStorageData data)
    {
        if (IsEventExpired(data) && !IsEventCompleted(data)) FinishEventAsExpired(data);
    }

    public override void PutAway(EventStorageData data)
    {
        controller.EndRun(isPlayerWin: false);
        base.PutAway(data);
    }

    protected override void FinishEventAsExpired(EventStorageData data) => PutAway(data);
}
