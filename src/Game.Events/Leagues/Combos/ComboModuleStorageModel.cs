using System.Diagnostics.CodeAnalysis;
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Leagues;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ComboModuleStorage
{
    /// <summary>By the ids of levels in progress.</summary>
    [MemoryPackOrder(0)] public Dictionary<string, ComboModuleStorageItem> ComboModuleStorageItems { get; set; } = [];
}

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
    [HappenedAt, MemoryPackOrder(8)] public int LastComboChangeTimestamp { get; set; }
    [MemoryPackOrder(9)] public List<float> ComboTimeList { get; set; } = [];

    /// <summary>In another language the level is another one.</summary>
    [MemoryPackOrder(10)] public string CurrentLanguage { get; set; } = "";
}

[StoredAs("Zarnock.Combos.ComboModuleStorageModel")]
public sealed class ComboModuleStorageModel : BinaryDataModel<ComboModuleStorage>, IAutoBindDataModel, IAutoLoadDataModel, ILevelSaveListener
{
    /// <summary>It doesn't save.</summary>
    public void TryUpdateComboItem(string levelId, ComboModuleStorageItem item) => Data.ComboModuleStorageItems[levelId] = item;

    public bool TryGetComboItem(string levelId, [NotNullWhen(true)] out ComboModuleStorageItem? item) => Data.ComboModuleStorageItems.TryGetValue(levelId, out item);

    void ILevelSaveListener.Forget(string levelId) => RemoveComboItem(levelId);

    public void RemoveComboItem(string levelId)
    {
        if (Data.ComboModuleStorageItems.Remove(levelId)) Save();
    }
}
