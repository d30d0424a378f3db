using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>A run whose time is up ends without a popup while another follows, and the last as any event does. A full chest waits to be opened.</summary>
public sealed class AdaptiveChestEventFinishBehaviour(AdaptiveChestEventProvider provider, AdaptiveChestEventController controller, UIManager uiManager)
    : RegularEventFinishBehaviour
{
    public override void TryFinishEvent(EventStorageData data)
    {
        if (provider.IsEventEnabled) base.TryFinishEvent(data);
        else FinishEventAsExpired(data);
    }

    public override void TryForceFinishEvent(EventStorageData data)
    {
        // Whoever looks at the chest is told by its panel.
        var isSeen = uiManager.IsShow(Panels.GetResourcesPanelGuid(data.EventName, EEventResourcesType.EventPanel));
        if (!isSeen && IsEventExpired(data) && !IsEventCompleted(data)) FinishEventAsExpired(data);
    }

    public override void PutAway(EventStorageData data)
    {
        controller.EndRun(isPlayerWin: false);
        base.PutAway(data);
    }

    protected override void FinishEventAsExpired(EventStorageData data)
    {
        if (!provider.IsEventEnabled || !provider.CanRestartEvent(provider.Rules.RestartDelay)) base.FinishEventAsExpired(data);
        else if (!IsBeingTold(data)) PutAway(data);
    }
}
