using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Game.Ui;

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

public sealed class EventVisualConfigItem
{
    internal List<EventVisualColorItem> m_eventVisualColorItems = [];

    public string Id { get; set; } = "";
    public Sprite? CurrencyIcon { get; set; }
    public Color TextColor { get; set; } = Kit.Ink;
    public Color ProgressBarColor { get; set; } = Kit.Plum;
    public Vector2 CurrencyReviveSize { get; set; } = new(150, 150);
    public string TokenNameLocalizationKey { get; set; } = "";

    // On a cell.
    public Sprite? CurrencyInGameIcon { get; set; }
    public Color InGameTextColor { get; set; } = Kit.Plum;
    public Vector2 CurrencyInGameSize { get; set; } = new(0, 44);
    public Vector2 CurrencyInGamePosition { get; set; } = new(0, -15);

    public EventVisualColorItem? GetColorItem(string id) => m_eventVisualColorItems.Find(item => item.Id == id);
}

public sealed record EventVisualColorItem(string Id = "", Color Color = default);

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
