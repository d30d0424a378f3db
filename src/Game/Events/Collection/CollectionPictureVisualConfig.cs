/*
 * Chooses the ground colour for an event's pictures from a list of entries, each with conditions
 * on event name and year. GetPictureData takes the first entry that fits, or else the default.
 * Entries come in bulk, as from EventCollectionInitialization, or singly for a named event.
 */
using MemoryPack;
using Zarnock.Engine;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>On what ground the pictures of each event stand in the collection.</summary>
public sealed class CollectionPictureVisualConfig
{
    internal List<CollectionPictureVisualData> m_collectionPictureVisualData = [];
    internal CollectionPictureVisualData m_defaultData = new();

    /// <summary>
    /// Order decides: where two entries fit the same event and year, the earlier one wins.
    /// </summary>
    public CollectionPictureVisualData GetPictureData(string eventName, int year) =>
        m_collectionPictureVisualData.Find(data => data.IsConditionHandled(eventName, year)) ?? m_defaultData;

    /// <summary>
    /// Appends without a search for what is there, so an earlier entry that fits still comes first.
    /// </summary>
    public void AddPictureData(params IEnumerable<CollectionPictureVisualData> entries) => m_collectionPictureVisualData.AddRange(entries);

    /// <summary>In the place of what the event had.</summary>
    public void AddPictureData(string eventName, CollectionPictureVisualData data)
    {
        // The class defines no equality, so this finds only the very same object, which then keeps
        // its place in the list.
        if (m_collectionPictureVisualData.Contains(data)) return;
        // The year plays no part: an entry for 2023 gives way to one for 2024.
        var known = m_collectionPictureVisualData.FindIndex(other => other.ConditionDataList.Exists(condition => condition.EventName == eventName));
        if (known >= 0) m_collectionPictureVisualData.RemoveAt(known);
        m_collectionPictureVisualData.Add(data);
    }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CollectionPictureVisualData
{
    [MemoryPackOrder(0)] public Color BackgroundColor { get; set; } = Kit.PaleSky;
    [MemoryPackOrder(1)] public List<CollectionPictureConditionData> ConditionDataList { get; set; } = [];

    /// <summary>
    /// One fitting condition is enough. With Year 2024 and IgnoreYear false, 2024 fits and 2025
    /// doesn't; an empty list fits nothing.
    /// </summary>
    public bool IsConditionHandled(string eventName, int year) =>
        ConditionDataList.Exists(condition => condition.EventName == eventName && (condition.IgnoreYear || condition.Year == year));
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CollectionPictureConditionData
{
    [MemoryPackOrder(0)] public string EventName { get; set; } = "";
    [MemoryPackOrder(1)] public bool IgnoreYear { get; set; }
    [MemoryPackOrder(2)] public int Year { get; set; }
}
