namespace Zarnock.Game.Events;

/// <summary>How the currency of events looks. An event may look different with each of its sets of rewards.</summary>
public sealed class EventVisualConfigContainer
{
    public List<EventVisualData> EventVisualDatas { get; set; } = [];

    public EventVisualConfigItem? GetVisualConfig(string eventName, string id) =>
        EventVisualDatas.Find(data => data.EventName == eventName) is { } found
            ? found.ConfigItems.Find(item => item.Id == id) ?? found.DefaultConfig
            : null;
}

public sealed class EventVisualData
{
    public string EventName { get; set; } = "";
    public EventVisualConfigItem? DefaultConfig { get; set; }
    public List<EventVisualConfigItem> ConfigItems { get; set; } = [];
}

/// <summary>Knows the looks of the events that run. One without a look of its own has that of its category.</summary>
public sealed class EventVisualController(
    EventVisualConfigContainer visuals, RewardEventController rewards, EventsModuleDataProvider events, EventCategories categories)
{
    public EventVisualConfigItem? GetVisualConfig(string eventName) => events.GetEventByName(eventName) is { } data
        ? visuals.GetVisualConfig(eventName, rewards.GetReward(eventName, data.RewardConfigId)?.VisualId ?? "")
            ?? visuals.GetVisualConfig($"{events.GetEventCategory(eventName)}", "")
            ?? categories[events.GetEventCategory(eventName)].Look
        : null;
}
