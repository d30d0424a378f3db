/*
 * Decides whether a duel run may start, and holds it back until its content is ready. New and
 * forced starts go through TryPrepare, which stores the run's settings before a download can be
 * requested; cached runs are checked by themselves. StartEvent then readies the progress.
 */
namespace Zarnock.Game.Events.Duels;

/// <summary>A run is announced once its towers are on the device: they tell its goal.</summary>
public sealed class DuelTowersStartBehaviour(DuelTowersDataProvider dataProvider, DuelTowersStorageModel storage, DuelTowersContentLoader contentLoader)
    : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        if (TryPrepare(entry)) base.TryStartEvent(entry);
    }

    public override void TryStartForceEvent(EventScheduleData entry, bool isDebug)
    {
        // When the content is missing, the check itself asks for it and nothing starts, so a later
        // call has to try again.
        if (TryPrepare(entry) && IsResourcesLoaded(entry, "")) base.TryStartForceEvent(entry, isDebug);
    }

    public override void TryStartCachedEvent(EventStorageData data)
    {
        // A cached run that can't go on is dropped along with its progress. One that only lacks
        // content stays, and loading is requested instead.
        if (!dataProvider.IsModuleAvailable || !IsCachedEventCanStart(data))
        {
            RemoveCachedEvent(data);
            storage.ResetAllData();
        }
        else if (contentLoader.IsReady) base.TryStartCachedEvent(data);
        else contentLoader.TryLoadContent();
    }

    protected override int GetPriority() => DuelTowersConstants.EventPanelPriority;

    /// <summary>The calendar names the rewards itself.</summary>
    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return true;
    }

    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId)
    {
        if (contentLoader.IsReady) return true;
        contentLoader.TryLoadContent();
        return false;
    }

    protected override void StartEvent(EventScheduleData entry, string rewardId, bool ignorePopupStack, bool isDebug)
    {
        // Comes before the base call, so that the event starts with cleared progress. The same
        // event id again leaves the progress as it was.
        storage.BeginRun(entry.EventId);
        base.StartEvent(entry, rewardId, ignorePopupStack, isDebug);
    }

    bool TryPrepare(EventScheduleData entry)
    {
        if (!dataProvider.IsModuleAvailable || Events.IsAnyEventActive(EEventCategory.DuelTowers)) return false;
        // Must come before loading, since the stored settings belong to the run whose levels are
        // fetched. Unchanged JSON isn't saved again.
        storage.SetCustomDataJson(entry.CustomData ?? "");
        return true;
    }
}
