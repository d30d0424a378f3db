using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The combo of one level.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ComboModuleStorageItem
{
    [MemoryPackOrder(0)] public bool IsComboActive { get; set; }

    /// <summary>−1 while none runs.</summary>
    [MemoryPackOrder(1)] public int ComboValue { get; set; } = -1;

    /// <summary>Right letters in a row.</summary>
    [MemoryPackOrder(2)] public int LetterDecryptedCount { get; set; }

    /// <summary>Since the last change.</summary>
    [MemoryPackOrder(3)] public float TimerSeconds { get; set; }

    // For the analytics, of the present stage.
    [MemoryPackOrder(4)] public int ComboTriggersCount { get; set; }
    [MemoryPackOrder(5)] public int ComboDecrementsCount { get; set; }
    [MemoryPackOrder(6)] public double ComboModifierMax { get; set; }
    [MemoryPackOrder(7)] public List<double> ComboMultipliers { get; set; } = [];
    [HappenedAt, MemoryPackOrder(8)] public StoredTimestamp LastComboChangeTimestamp { get; set; }
    [MemoryPackOrder(9)] public List<float> ComboTimeList { get; set; } = [];

    /// <summary>Of the game when this was saved. Nobody asks for it: a level that has another text in a new language begins anew.</summary>
    [MemoryPackOrder(10)] public string CurrentLanguage { get; set; } = "";
}
