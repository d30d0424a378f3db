using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationFinishEventBehaviour(
    IWordsExcavationProgressProvider progress, WordsExcavationRemoteDataProvider remoteData, EventPanelShowProcessor panels) : BaseEventFinishBehaviour
{
    public override void TryFinishEvent(EventStorageData data)
    {
        if (remoteData.IsEventEnabled) base.TryFinishEvent(data);
        else EventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
    }

    protected override bool IsEventCompleted(EventStorageData data) => progress.IsEventCompleted();

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, priority: 0);

    protected override PopupStackData GetCompletedStackData(EventStorageData data)
    {
        var popup = panels.GetStackData(EEventResourcesType.Custom, new BaseFinishEventPanelData(data.EventName, data.EventId), priority: 0);
        popup.IgnoreCooldown = popup.IgnorePriority = true;
        return popup;
    }
}
