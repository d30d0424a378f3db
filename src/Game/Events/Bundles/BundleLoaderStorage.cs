using MemoryPack;
using Zarnock.Engine.Assets;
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

    /// <exception cref="FormatException">It is no table.</exception>
    public void KeepLocalization(string table)
    {
        var (known, added) = (CsvFile.Read(Localization ?? ""), CsvFile.Read(table));
        if (added.Count == 0) return;
        if (known.Count == 0) known = added[..1];
        // Books of another version may have more languages, or the same in another order.
        string[] languages = [.. known[0].Values.Skip(1).Union(added[0].Values.Skip(1))];
        var kept = Arrange(known).Concat(Arrange(added).Where(static row => Array.Exists(row, static value => value.Contains(KeptMark))));
        Localization = CsvFile.Write([[known[0].Values[0], .. languages], .. kept.GroupBy(static row => row[0]).Select(static term => term.Last())]);

        IEnumerable<string[]> Arrange(List<CsvFile.Row> rows) => rows.Skip(1).Select(row =>
            (string[])[row.Values[0], .. languages.Select(language => row.Values.ElementAtOrDefault(Array.IndexOf(rows[0].Values, language)) ?? "")]);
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
