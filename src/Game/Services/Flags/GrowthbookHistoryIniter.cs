/*
 * Adds a newly met experiment group to the stored history when the first
 * GrowthbookGroupAssignedSignal of a run comes. Initialize starts the listening and the callback
 * ends it, so later groups of the same run are not written down. The callback reads the history,
 * stops if the group is known, and otherwise appends an item with the date and the player's
 * attributes.
 */
using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Notes the first group of each run, unless the player was in it before.</summary>
sealed class GrowthbookHistoryIniter(IGrowthbookAttributesProvider attributesProvider, GrowthbookHistoryStorageModel storageModel, SignalBus signalBus,
    ProjectDebugConfig debugConfig, IRemoteConfigsMapper mapper, GameTime time) : IInitializable
{
    IDisposable? m_untilFirst;

    public void Initialize() => m_untilFirst = signalBus.Listen<GrowthbookGroupAssignedSignal>(GrowthbookTrackingCallback);

    void GrowthbookTrackingCallback(GrowthbookGroupAssignedSignal signal)
    {
        // The listening ends before ReadHistory, which can throw, and also when the group proves
        // to be known: either way this run takes no second signal.
        m_untilFirst?.Dispose();
        var history = storageModel.ReadHistory();
        if (history.Exists(known => known.GroupId == signal.SegmentName))
        {
            Log.Info($"[GrowthbookHistoryIniter] History with group id {signal.SegmentName} already saved");
            return;
        }
        var item = new GrowthbookHistoryItemData
        {
            GroupId = signal.SegmentName, ExperimentKey = signal.TestName, SegmentId = signal.SegmentId,
            DateTime = time.UtcNow.ToString("dd/MM/yyyy", CultureInfo.CurrentCulture), Attributes = attributesProvider.GetAttributes(),
        };
        // This happens while the settings are being filled, and the turn of that switch may not have come yet.
        mapper.SetRemoteConfigsValue(debugConfig);
        // The list pattern fails on an empty history, so a player's first group is saved without a
        // report. With A stored and B arriving, the report tells of A->B.
        if (debugConfig.EnableSendChangingGrowthbookGroupInfo && history is [.., var last]) Report(last, item);
        // The new item goes to the end, which is where the report above looks for the group before
        // it.
        storageModel.SaveHistory([.. history, item]);
        Log.Info($"[GrowthbookHistoryIniter] Saved history with group id {item.GroupId} and parametres {item}");
    }

    static void Report(GrowthbookHistoryItemData from, GrowthbookHistoryItemData to) => ProjectDebug.CrashReporter?.Report(
        $"[GB-Group] GroupId: {from.GroupId}->{to.GroupId}, SegmentId: {from.SegmentId}->{to.SegmentId}, ExperimentKey: {from.ExperimentKey}->{to.ExperimentKey}.");
}
