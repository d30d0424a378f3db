using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Board;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BombMechanicData
{
    /// <summary>The level to which the index belongs.</summary>
    [MemoryPackOrder(0)] public string LevelId { get; set; } = "";
    /// <summary>The set of bombs that its next attempt gets.</summary>
    [MemoryPackOrder(1)] public int PresetIndex { get; set; }
    /// <summary>Stored, so that a bomb is reported once though the game is closed before it begins to count.</summary>
    [MemoryPackOrder(2)] public bool NeedSendActivateBombEvent { get; set; }
    [MemoryPackOrder(3)] public string? BombTutorialLevel { get; set; }
}

/// <summary>Gives each new attempt at a level the next of its sets of bombs.</summary>
[StoredAs("Zarnock.Board.BombMechanicDataModel")]
public sealed class BombMechanicDataModel : BinaryDataModel<BombMechanicData>, IAutoBindDataModel, IAutoLoadDataModel
{
    public int GetOrCreateCurrentPresetIndex(string levelId)
    {
        if (Data.LevelId == levelId) return Data.PresetIndex;
        (Data.LevelId, Data.PresetIndex) = (levelId, 0);
        Save();
        return 0;
    }

    public void IncreasePresetIndex(int maxPresetsCount)
    {
        Data.PresetIndex = maxPresetsCount < 1 ? 0 : (Data.PresetIndex + 1) % maxPresetsCount;
        Save();
    }
}
