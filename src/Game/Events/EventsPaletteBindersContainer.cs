using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events;

/// <summary>Gives everything below it the colours of an event.</summary>
[Unfinished("events have no colours of their own yet")]
public sealed class EventsPaletteBindersContainer : Component
{
    public void SetEventName(string eventName) { }

    /// <summary>In the colours of the current palette.</summary>
    public void Initialize() { }

    /// <summary>In those of one run of the event.</summary>
    public void InitializeById(string eventId) { }
}
