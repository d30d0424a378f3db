/*
 * Keeps the time of the last announcer show in a version-tolerant binary record, whose explicit
 * member order lets fields be added later without breaking older saves.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Play;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class AnnouncerStorage
{
    /// <summary>By the player's own clock; −1 for never.</summary>
    [HappenedAt(IsLocal = true), MemoryPackOrder(0)] public StoredTimestamp LastAnnouncerShowTimeStamp { get; set; } = -1;
}

[StoredAs("Zarnock.Play.AnnouncerStorageModel")]
public sealed class AnnouncerStorageModel : BinaryDataModel<AnnouncerStorage>, IAutoBindDataModel, IAutoLoadDataModel;
