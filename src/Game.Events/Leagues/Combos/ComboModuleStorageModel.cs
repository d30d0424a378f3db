/*
 * Keeps one combo for each level id in a binary save. Putting in an item changes memory alone and
 * leaves saving to the caller, whereas removing one saves at once.
 */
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

[StoredAs("Zarnock.Combos.ComboModuleStorageModel")]
public sealed class ComboModuleStorageModel : BinaryDataModel<ComboModuleStorage>, IAutoBindDataModel, IAutoLoadDataModel, ILevelSaveListener
{
    /// <summary>It doesn't save.</summary>
    public void TryUpdateComboItem(string levelId, ComboModuleStorageItem item) => Data.ComboModuleStorageItems[levelId] = item;

    /// <summary>
    /// Hands out the stored object, not a copy: what a caller changes in it is changed in Data too.
    /// </summary>
    public bool TryGetComboItem(string levelId, [NotNullWhen(true)] out ComboModuleStorageItem? item) => Data.ComboModuleStorageItems.TryGetValue(levelId, out item);

    void ILevelSaveListener.Forget(string levelId) => RemoveComboItem(levelId);

    public void RemoveComboItem(string levelId)
    {
        // Remove is false for an unknown id, so forgetting a level without a combo writes nothing.
        if (Data.ComboModuleStorageItems.Remove(levelId)) Save();
    }
}
