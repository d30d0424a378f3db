using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Duels;

/// <summary>The time was up before the top was reached.</summary>
public sealed class DuelTowersFinishEventPanel : BaseEventFinishPanel
{
    [Inject] DuelTowersStorageModel Storage { get; set; } = null!;
    [Inject] DuelTowersContentLoader ContentLoader { get; set; } = null!;

    protected override void FinishEvent(bool sendCompletedEvent)
    {
        // Of a run that has ended otherwise nothing is left: what is there belongs to the next.
        if (GetEventData() is null) return;
        ContentLoader.ReleaseAllAssets(releaseAddressableContent: false);
        Storage.ResetAllData();
        base.FinishEvent(sendCompletedEvent);
    }
}

sealed class DuelTowersFinishEventPanelTemplate : Template<DuelTowersFinishEventPanel>
{
    protected override Node Build(DuelTowersFinishEventPanel panel) =>
        EventKit.TimeIsUp(panel, EventKit.Stage(UiRect.Box(100, 440), DuelKit.Chest(UiRect.Box(384, 352), out _)), reached: "duel.reached");
}
