using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events;

/// <summary>Which panels and widgets show an event: those of its category, unless it has its own.</summary>
public sealed class EventResourcesConfigContainer
{
    public List<EventResourcesData> EventResourcesDataList { get; set; } = [];

    public EventResourcesItemConfig? GetEventConfigData(EEventCategory category, string eventName) =>
        EventResourcesDataList.Find(data => data.EventCategory == category) is { } found
            ? found.ItemsList.Find(item => item.EventName == eventName) ?? found.DefaultItem
            : null;

    /// <summary>A category that the settings list keeps what they say.</summary>
    public void AddCategory(EEventCategory category, IReadOnlyDictionary<EEventResourcesType, ITemplate> templates)
    {
        if (EventResourcesDataList.Exists(data => data.EventCategory == category)) return;
        var items = templates.Select(static entry => new EventResourcesItemData { ResourcesType = entry.Key, Template = entry.Value });
        EventResourcesDataList.Add(new() { EventCategory = category, DefaultItem = new() { m_eventResourcesItemData = [.. items] } });
    }
}

public sealed class EventResourcesData
{
    public EEventCategory EventCategory { get; set; }
    public EventResourcesItemConfig? DefaultItem { get; set; }
    public List<EventResourcesItemConfig> ItemsList { get; set; } = [];
}
