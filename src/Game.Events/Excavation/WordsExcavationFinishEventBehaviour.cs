/*
 * Decides how a run ends, from the word counts of the progress provider. A completed event leads
 * to the popup with the chest, an expired one to the finish panel, and a disabled one is put away
 * without going through the base's finish.
 */
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationFinishEventBehaviour(
    IWordsExcavationProgressProvider progress, WordsExcavationRemoteDataProvider remoteData, EventPanelShowProcessor panels) : BaseEventFinishBehaviour
{
    public override void TryFinishEvent(EventStorageData data)
    {
        if (remoteData.IsEventEnabled) base.TryFinishEvent(data);
        else PutAway(data);
    }

    public override string Describe(EventStorageData data) => Terms.Translate("Progress NM", progress.GetOpenedWordsCount(), progress.GetTotalWordsCount());

    /// <summary>
    /// One found word is enough to count as a participant; opening the event or hitting blocks
    /// without finding a word is not.
    /// </summary>
    protected override bool HasTakenPart(EventStorageData data) => progress.GetOpenedWordsCount() > 0;
    protected override bool IsEventCompleted(EventStorageData data) => progress.IsEventCompleted();

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data);

    protected override PopupStackData GetCompletedStackData(EventStorageData data)
    {
        var popup = panels.GetStackData(EEventResourcesType.Custom, new BaseFinishEventPanelData(data.EventName, data.EventId), priority: 0);
        // Neither a cooldown nor another popup's priority may hold this one back, since the
        // rewards for the win are given there.
        popup.IgnoreCooldown = popup.IgnorePriority = true;
        return popup;
    }
}
