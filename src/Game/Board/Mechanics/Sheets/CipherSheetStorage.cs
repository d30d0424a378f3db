using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Board;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CipherSheetStorage
{
    [MemoryPackOrder(0)] public bool TutorialCompleted { get; set; }

    /// <summary>The levels in progress, by their ids.</summary>
    [MemoryPackOrder(1)] public Dictionary<string, CipherSheetStorageItem> LevelItems { get; set; } = [];
}

/// <summary>How far the player has come through the sheets of a level.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CipherSheetStorageItem
{
    /// <summary>The one on top; −1 before the first and after the last.</summary>
    [MemoryPackOrder(0)] public int CurrentSheetIndex { get; set; } = -1;
    [MemoryPackOrder(1)] public bool SheetCompleted { get; set; }
    [MemoryPackOrder(2)] public bool IsLevelFailed { get; set; }
}

[StoredAs("Zarnock.Board.CipherSheetStorageModel")]
public sealed class CipherSheetStorageModel : BinaryDataModel<CipherSheetStorage>, IAutoBindDataModel, IAutoLoadDataModel;
