/*
 * Holds the won pictures as binary saved data, one item to an id; CollectionController changes
 * them through the model and then saves.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CollectionStorage
{
    /// <summary>By the ids of the pictures.</summary>
    [MemoryPackOrder(0)] public Dictionary<string, CollectionStorageItem> PictureCollection { get; set; } = [];

    /// <summary>
    /// Setting by key overwrites, where Add would throw for a picture already won.
    /// </summary>
    public void AddPicture(CollectionStorageItem item) => PictureCollection[item.PictureId] = item;
}

[StoredAs("Project.SourceCode.EventsModule.Data.CollectionStorageModel")]
public sealed class CollectionStorageModel : BinaryDataModel<CollectionStorage>, IAutoBindDataModel, IAutoLoadDataModel;
