/*
 * Holds the saved records of event settings, keyed by event id, which the fixation controllers
 * read and change through the model. The MemoryPack order numbers identify the members in stored
 * data, so they have to stay as they are.
 */
using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventSettingsFixationStorage
{
    /// <summary>By the ids of the events that run.</summary>
    [MemoryPackOrder(0)] public Dictionary<string, EventSettingsFixationStorageItemData> RecordedEventSettings { get; set; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventSettingsFixationStorageItemData
{
    [MemoryPackOrder(0)] public string Version { get; set; } = "";
    /// <summary>
    /// Lets EventSettingFixation find the controller from the record alone, without the event's
    /// name.
    /// </summary>
    [MemoryPackOrder(1)] public EEventCategory EventCategory { get; set; }

    /// <summary>As JSON.</summary>
    [MemoryPackOrder(2)] public string Settings { get; set; } = "";
}

[StoredAs("Project.SourceCode.EventsModule.Data.EventSettingsFixationStorageModel")]
public sealed class EventSettingsFixationStorageModel : BinaryDataModel<EventSettingsFixationStorage>, IAutoBindDataModel, IAutoLoadDataModel;
