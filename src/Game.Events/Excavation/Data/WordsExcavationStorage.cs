using MemoryPack;
using Newtonsoft.Json;
using R3;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Excavation;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class WordsExcavationStorage
{
    /// <summary>The player's pickaxes.</summary>
    [MemoryPackOrder(0)] public int CurrencyCount { get; set; }

    [MemoryPackOrder(1)] public int CurrentStageIndex { get; set; }
    [MemoryPackOrder(2)] public bool IsInfoPanelShown { get; set; }
    [MemoryPackOrder(3)] public int OfferPurchasingCount { get; set; }

    /// <summary>The hits that the blocks of the current stage still take. This and the next three begin anew with each stage.</summary>
    [MemoryPackOrder(4), JsonIgnore] public Dictionary<Coordinate, int>? FieldCells { get; set; }

    [MemoryPackOrder(5)] public List<int>? CompletedWordsIndexes { get; set; }
    [MemoryPackOrder(6)] public List<Coordinate>? CollectedRewardsCoordinates { get; set; }
    [MemoryPackOrder(7)] public int HitsCount { get; set; }
    [HappenedAt(IsLocal = true), MemoryPackOrder(8)] public StoredTimestamp OfferAutoShownDateTimestamp { get; set; }

    /// <summary>Whose letters lie under the blocks. Empty in older saves.</summary>
    [MemoryPackOrder(9)] public string Language { get; set; } = "";

    /// <summary>The pickaxes that the current stage has cost, less those that were found in it.</summary>
    [MemoryPackOrder(10)] public int StageCost { get; set; }

    /// <summary>For snapshots: JSON has no keys but texts.</summary>
    [MemoryPackIgnore, JsonProperty(nameof(FieldCells), ObjectCreationHandling = ObjectCreationHandling.Replace)]
    internal List<WordsExcavationFieldCellData>? ListedCells
    {
        get => FieldCells?.Select(cell => new WordsExcavationFieldCellData { Coordinate = cell.Key, Strength = cell.Value }).ToList();
        set => FieldCells = value?.ToDictionary(cell => cell.Coordinate, cell => cell.Strength);
    }
}
