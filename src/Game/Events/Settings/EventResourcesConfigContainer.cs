using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

public enum EEventResourcesType
{
    EventMenuButton = 0,
    EventResultWidget = 1,
    EventPanel = 2,
    EventFinishPanel = 3,
    EventCounterPanel = 4,
    EventNotificationPanel = 5,
    EventTutorialPanel = 6,
    UnlockPopup = 7,
    EventCurrency = 8,
    Custom = 9,
}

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

public sealed class EventResourcesItemConfig
{
    internal List<EventResourcesItemData> m_eventResourcesItemData = [];

    public string EventName { get; set; } = "";

    /// <summary>Empty when there is no such panel.</summary>
    public string GetPanelGuid(EEventResourcesType type) =>
        Find(type) is { } item ? UIPanelsGuidUtils.GetGuidByPanelType(item.Template.ComponentType) : "";

    public ITemplate<T>? GetTemplate<T>(EEventResourcesType type) where T : class => Find(type)?.Template as ITemplate<T>;

    EventResourcesItemData? Find(EEventResourcesType type) => m_eventResourcesItemData.Find(item => item.ResourcesType == type);
}

public sealed class EventResourcesItemData
{
    public EEventResourcesType ResourcesType { get; set; }

    /// <summary>What it is for, when its type is <c>Custom</c>.</summary>
    public string CustomResourcesType { get; set; } = "";

    /// <summary>The class of its template.</summary>
    public string AssetReferenceGUID { get; set; } = "";

    /// <summary>Always the same object: pools know their templates by it.</summary>
    public ITemplate Template
    {
        get => field ??= (ITemplate)Activator.CreateInstance(GameTypes.Find<ITemplate>(AssetReferenceGUID), nonPublic: true)!;
        internal init;
    }
}
