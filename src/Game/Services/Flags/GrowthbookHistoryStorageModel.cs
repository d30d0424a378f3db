using MemoryPack;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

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
        : JsonTree.Parse<JArray>(Data.CompressedGrowthbookHistory.DecompressFromBase64()).ToObject<List<GrowthbookHistoryItemData>>()!;

    public void SaveHistory(List<GrowthbookHistoryItemData> history)
    {
        Data.CompressedGrowthbookHistory = JsonConvert.SerializeObject(history, Formatting.Indented).CompressToBase64();
        Save();
    }
}
