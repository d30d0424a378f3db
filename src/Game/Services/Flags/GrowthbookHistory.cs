using System.Globalization;
using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

/// <summary>A group that the player came into, and what was known of him then.</summary>
public sealed class GrowthbookHistoryItemData
{
    public string GroupId { get; set; } = "";
    public string ExperimentKey { get; set; } = "";
    public int SegmentId { get; set; }
    public string DateTime { get; set; } = "";
    public Dictionary<string, object?> Attributes { get; set; } = [];

    public override string ToString() =>
        $"GroupId {GroupId}\n ExperimentKey {ExperimentKey}\nSegmentId {SegmentId}\nDateTime {DateTime}\nAttributes {JsonConvert.SerializeObject(Attributes)}\n";
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class GrowthbookHistoryStorage
{
    /// <summary>The groups, the oldest first, as packed JSON.</summary>
    [MemoryPackOrder(0)] public string? CompressedGrowthbookHistory { get; set; } = "";

    /// <summary>The list of the player's days no longer holds dates, but numbers.</summary>
    [MemoryPackOrder(1)] public bool SignUpListHasAlreadyBeenCleared { get; set; }
}

[StoredAs("Zarnock.Flags.GrowthbookHistoryStorageModel")]
public sealed class GrowthbookHistoryStorageModel : BinaryDataModel<GrowthbookHistoryStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <exception cref="Exception">What is stored can't be read.</exception>
    public List<GrowthbookHistoryItemData> ReadHistory() => string.IsNullOrEmpty(Data.CompressedGrowthbookHistory)
        ? []
        : JsonConvert.DeserializeObject<List<GrowthbookHistoryItemData>>(Data.CompressedGrowthbookHistory.DecompressFromBase64()) ?? [];

    public void SaveHistory(List<GrowthbookHistoryItemData> history)
    {
        Data.CompressedGrowthbookHistory = JsonConvert.SerializeObject(history, Formatting.Indented).CompressToBase64();
        Save();
    }
}

/// <summary>Notes the first group of each run, unless the player was in it before.</summary>
sealed class GrowthbookHistoryIniter(IGrowthbookAttributesProvider attributesProvider, GrowthbookHistoryStorageModel storageModel, SignalBus signalBus,
    ProjectDebugConfig debugConfig, IRemoteConfigsMapper mapper, GameTime time) : IInitializable, ILateDisposable
{
    public void Initialize() => signalBus.Subscribe<GrowthbookGroupAssignedSignal>(GrowthbookTrackingCallback);
    public void LateDispose() => signalBus.Unsubscribe<GrowthbookGroupAssignedSignal>(GrowthbookTrackingCallback);

    void GrowthbookTrackingCallback(GrowthbookGroupAssignedSignal signal)
    {
        LateDispose();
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
        if (debugConfig.EnableSendChangingGrowthbookGroupInfo && history is [.., var last]) Report(last, item);
        storageModel.SaveHistory([.. history, item]);
        Log.Info($"[GrowthbookHistoryIniter] Saved history with group id {item.GroupId} and parametres {item}");
    }

    static void Report(GrowthbookHistoryItemData from, GrowthbookHistoryItemData to) => ProjectDebug.CrashReporter?.Report(
        $"[GB-Group] GroupId: {from.GroupId}->{to.GroupId}, SegmentId: {from.SegmentId}->{to.SegmentId}, ExperimentKey: {from.ExperimentKey}->{to.ExperimentKey}.");
}
