using MemoryPack;

namespace Zarnock.Game.Events;

/// <summary>What is known of each event by its name. Events that come in bundles add theirs.</summary>
public sealed class EventSettingsConfig
{
    internal List<EventCategorySettings> m_eventCategorySettingsList = [];

    public EventItemSettings? GetEventItemSettings(string eventName) => Find(eventName)?.GetItemSettings(eventName);
    public EEventCategory GetEventCategory(string eventName) => Find(eventName)?.m_eventCategory ?? EEventCategory.None;
    public int GetEventPriority(string eventName) => GetEventItemSettings(eventName)?.Priority ?? -1;
    public string GetTitleKey(string eventName) => GetLocalizationKey(eventName, "title_key_1");

    /// <summary>The term of one of an event's texts; empty when it has none.</summary>
    public string GetLocalizationKey(string eventName, string itemId) =>
        GetEventItemSettings(eventName)?.LocalizationItemList.Find(item => item.ItemId == itemId)?.LocalizationKey ?? "";

    public EventCategorySettings? GetCategorySettings(EEventCategory category) =>
        m_eventCategorySettingsList.Find(block => block.m_eventCategory == category);

    public string[] GetEventNames(EEventCategory category) => [.. GetCategorySettings(category)?.GetEventIds() ?? []];

    /// <summary>The names of all events that can still be started.</summary>
    public string[] GetAllEventNames() =>
        [.. m_eventCategorySettingsList.Where(block => block.m_eventCategory != EEventCategory.Special).SelectMany(block => block.GetEventIds())];

    /// <summary>What is known already stays. A category that the settings don't list takes none.</summary>
    public void AddSettings(EEventCategory category, params IEnumerable<EventItemSettings> items)
    {
        if (GetCategorySettings(category) is not { } block) return;
        foreach (var item in items)
            if (block.GetItemSettings(item.EventId) is null) block.m_eventsSettings.Add(item);
    }

    /// <summary>The same for one that they need not list.</summary>
    public void AddCategory(EEventCategory category, IEnumerable<EventItemSettings> items)
    {
        if (GetCategorySettings(category) is null) m_eventCategorySettingsList.Add(new() { m_eventCategory = category });
        AddSettings(category, items);
    }

    EventCategorySettings? Find(string eventName) => m_eventCategorySettingsList.Find(block => block.GetItemSettings(eventName) is not null);
}

public sealed class EventCategorySettings
{
    internal EEventCategory m_eventCategory = EEventCategory.Regular;
    internal List<EventItemSettings> m_eventsSettings = [];

    public IEnumerable<string> GetEventIds() => m_eventsSettings.Select(item => item.EventId);
    public EventItemSettings? GetItemSettings(string eventName) => m_eventsSettings.Find(item => item.EventId == eventName);
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventItemSettings
{
    /// <summary>The event's name, not the id of one of its runs.</summary>
    [MemoryPackOrder(0)] public string EventId { get; set; } = "";

    [MemoryPackOrder(1)] public List<EventLocalizationItem> LocalizationItemList { get; set; } = [];
    [MemoryPackOrder(2)] public int Priority { get; set; }
    [MemoryPackOrder(3)] public string AnalyticsPlacement { get; set; } = "";
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventLocalizationItem
{
    [MemoryPackOrder(0)] public string ItemId { get; set; } = "";
    [MemoryPackOrder(1)] public string LocalizationKey { get; set; } = "";
}
