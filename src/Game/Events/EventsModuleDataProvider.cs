using Zarnock.Engine;

namespace Zarnock.Game.Events;

/// <summary>Tells which events run.</summary>
[Unfinished("there are no events yet")]
public sealed class EventsModuleDataProvider
{
    /// <summary>What the currency of a level is worth to a player who watches a video for it.</summary>
    public int ExtraEventCurrencyMultiplier => 3;

    /// <summary>The first running event whose currency lies on the cells of levels.</summary>
    public EventStorageData? GetFirstCurrencyEvent() => null;

    public EEventCategory GetEventCategory(string eventName) => EEventCategory.None;
}

/// <summary>An event that runs or is about to.</summary>
[Unfinished("its times and what the player has collected; it is not saved")]
public sealed class EventStorageData
{
    public string EventName { get; set; } = "";
    public string EventId { get; set; } = "";
}
