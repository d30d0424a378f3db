/*
 * Ends a duel run as the remote force-finish settings say: the usual way, as expired, or quietly
 * through PutAway.
 */
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersFinishBehaviour(DuelTowersDataProvider dataProvider, DuelTowersContentLoader contentLoader, DuelTowersStorageModel storage)
    : BaseEventFinishBehaviour
{
    const int Priority = 50;

    public override void TryFinishEvent(EventStorageData data)
    {
        // The order of the cases matters: QuietFinish is looked at only when ForceFinish is set.
        switch (dataProvider.GetForceFinishEventData())
        {
            case { ForceFinish: false }:
                base.TryFinishEvent(data);
                break;
            case { QuietFinish: false }:
                FinishEventAsExpired(data);
                break;
            default:
                PutAway(data);
                break;
        }
    }

    public override void PutAway(EventStorageData data)
    {
        // The duel's own assets and stored progress go before the base class puts the event away,
        // so each caller of PutAway clears them, not just the quiet finish.
        contentLoader.ReleaseAllAssets(releaseAddressableContent: true);
        storage.ResetAllData();
        base.PutAway(data);
    }

    /// <summary>The chest stands on the towers, and waits for them.</summary>
    protected override void FinishEventAsCompleted(EventStorageData data)
    {
        // A call that comes too early does nothing and requests no load, so the finish has to be
        // tried again.
        if (contentLoader.IsReady) base.FinishEventAsCompleted(data);
    }

    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, Priority);

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data);
}
