using Zarnock.Engine;

namespace Zarnock.Game.Events;

/// <summary>Opens the panels of events.</summary>
[Unfinished("there are no events yet")]
public sealed class EventPanelShowProcessor
{
    public void ShowEventPanel(string eventName, string eventId) { }
}
