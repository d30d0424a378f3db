/*
 * Decides how a run ends: by the shared rules, as expired if the remote config forces the finish,
 * or straight through PutAway if that finish is also to be quiet.
 */
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceFinishBehaviour(QuoteChoiceRemoteConfig config, QuoteChoiceEventController controller) : BaseEventFinishBehaviour
{
    const int Priority = QuoteChoiceConstants.EventPanelPriority + 1;

    public override void TryFinishEvent(EventStorageData data)
    {
        if (!config.ForceFinishEventData.ForceFinish) base.TryFinishEvent(data);
        else if (!config.ForceFinishEventData.QuietFinish) FinishEventAsExpired(data);
        else PutAway(data);
    }

    public override void PutAway(EventStorageData data)
    {
        // Runs before the base, because ClearEvent has to come before the event is finished.
        controller.ClearEvent(releaseAddressableContent: true);
        base.PutAway(data);
    }

    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, Priority);
    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data);
}
