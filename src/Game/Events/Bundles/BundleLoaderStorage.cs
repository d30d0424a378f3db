using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events;

/// <summary>What outlives the bundles of events that are over: enough to show their pictures in the collection.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class BundleLoaderStorage
{
    /// <summary>Marks the rows of an event's texts that are kept.</summary>
    const string KeptMark = "include_in_local";

    [MemoryPackOrder(0)] public bool MigrationCompleted { get; set; }
    [MemoryPackOrder(1)] public List<CollectionPictureVisualData> CollectionPictureVisualDataList { get; set; } = [];
    [MemoryPackOrder(2)] public List<CollectionPictureItemData> CollectionPictureItemDataList { get; set; } = [];
    [MemoryPackOrder(3)] public Dictionary<EEventCategory, List<EventItemSettings>> EventItemSettingsList { get; set; } = [];

    /// <summary>A table of translations.</summary>
    [MemoryPackOrder(4)] public string? Localization { get; set; }

    // Events come round again: what is recorded for the second time takes the place of the first.

    public void Keep(EEventCategory category, EventItemSettings settings)
    {
        EventItemSettingsList.TryAdd(category, []);
        Replace(EventItemSettingsList[category], settings, item => item.EventId);
    }

    public void Keep(CollectionPictureItemData picture) => Replace(CollectionPictureItemDataList, picture, item => item.Id);

    public void Keep(CollectionPictureVisualData visual) => Replace(CollectionPictureVisualDataList, visual,
        item => string.Join(' ', item.ConditionDataList.Select(condition => (condition.EventName, condition.IgnoreYear, condition.Year))));

    public void KeepLocalization(string table)
    {
        if (Lines(table) is not [var head, .. var rows]) return;
        var known = string.IsNullOrEmpty(Localization) ? [head] : Lines(Localization);
        Localization = string.Concat(known.Union(rows.Where(row => row.Contains(KeptMark))).Select(row => row + '\n'));

        static string[] Lines(string text) => text.Split(['\n', '\r'], StringSplitOptions.RemoveEmptyEntries);
    }

    static void Replace<T>(List<T> items, T item, Func<T, string> key)
    {
        var known = items.FindIndex(other => key(other) == key(item));
        if (known < 0) items.Add(item);
        else items[known] = item;
    }
}

[StoredAs("Project.SourceCode.EventsModule.Data.BundleLoaderStorageModel")]
public sealed class BundleLoaderStorageModel : BinaryDataModel<BundleLoaderStorage>, IAutoBindDataModel, IAutoLoadDataModel;
