/*
 * Stores how far a player has come in the first stream. The MemoryPackOrder numbers identify the
 * members in saved data, so existing ones must keep their numbers.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventFirstStreamStorage
{
    /// <summary>Negative until it has begun.</summary>
    [HappenedAt, MemoryPackOrder(0)] public StoredTimestamp StartFirstStreamTimeStamp { get; set; } = -1;

    /// <summary>
    /// Turns false when the stream is switched off, while WasEnabled stays true.
    /// </summary>
    [MemoryPackOrder(1)] public bool IsEnabled { get; set; }
    [MemoryPackOrder(2)] public bool WasEnabled { get; set; }
    [MemoryPackOrder(3)] public List<string> UnlockedEventsList { get; set; } = [];
    /// <summary>
    /// Ids whose button has already had its first focus.
    /// </summary>
    [MemoryPackOrder(4)] public List<string> FocusedEventsList { get; set; } = [];

    /// <summary>The settings with which it began, for as long as it lasts.</summary>
    [MemoryPackOrder(5)] public EventFirstStreamRemoteData? CachedRemoteData { get; set; }
}

/// <summary>
/// The storage name is a fixed text, so renaming the class does not change it.
/// </summary>
[StoredAs("Project.SourceCode.EventsModule.Data.EventFirstStreamStorageModel")]
public sealed class EventFirstStreamStorageModel : BinaryDataModel<EventFirstStreamStorage>, IAutoBindDataModel, IAutoLoadDataModel;
