using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Events;

/// <summary>Knows the pictures of the events that run.</summary>
[Unfinished("there are no events yet")]
public sealed class EventVisualController
{
    public EventVisualConfigItem? GetVisualConfig(string eventName) => null;
}

public sealed class EventVisualConfigItem
{
    public Sprite? CurrencyIcon { get; set; }
}
