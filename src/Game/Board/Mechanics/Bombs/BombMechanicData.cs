using MemoryPack;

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
