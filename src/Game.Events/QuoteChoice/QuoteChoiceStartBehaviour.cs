/*
 * Guards the ways in which a run can start. Scheduled and forced entries go through TryPrepare,
 * which stores their custom data before the base class takes over, while cached ones are checked
 * against the module and the content. StartEvent then records which run is the current one.
 */
namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>A run is announced once its content is there.</summary>
public sealed class QuoteChoiceStartBehaviour(QuoteChoiceDataProvider provider, QuoteChoiceStorageModel storage, QuoteChoiceContentLoader content)
    : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        if (TryPrepare(entry)) base.TryStartEvent(entry);
    }

    public override void TryStartForceEvent(EventScheduleData entry, bool isDebug)
    {
        if (TryPrepare(entry)) base.TryStartForceEvent(entry, isDebug);
    }

    public override void TryStartCachedEvent(EventStorageData data)
    {
        // A cached event that may not start is removed, but one that only lacks its content is
        // left in place, so a later call can still start it.
        if (!provider.IsModuleAvailable || !IsCachedEventCanStart(data)) RemoveCachedEvent(data);
        else if (IsContentLoaded()) base.TryStartCachedEvent(data);
    }

    protected override int GetPriority() => QuoteChoiceConstants.EventPanelPriority;
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => IsContentLoaded();

    /// <summary>Its sayings are all that it gives.</summary>
    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return true;
    }

    protected override void StartEvent(EventScheduleData entry, string rewardId, bool ignorePopupStack, bool isDebug)
    {
        // Saved before the base class starts the run. Prepare compares later entries with this id
        // and blanks it when they differ.
        storage.Data.CurrentEventId = entry.EventId;
        storage.Save();
        base.StartEvent(entry, rewardId, ignorePopupStack, isDebug);
    }

    bool TryPrepare(EventScheduleData entry)
    {
        // Checked before Prepare, which would otherwise overwrite the stored custom data for an
        // entry that is refused.
        if (!provider.IsModuleAvailable || !IsNew(entry)) return false;

        storage.Prepare(entry);
        return true;
    }

    bool IsContentLoaded()
    {
        // Asking also sets off the load. Readiness is read again afterwards, so false means not
        // yet.
        if (!content.IsReady) content.TryLoadContent();
        return content.IsReady;
    }
}
