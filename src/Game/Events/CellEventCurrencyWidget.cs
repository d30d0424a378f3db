using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events;

/// <summary>What an event gives to who solves a cell, on that cell.</summary>
[Unfinished("all of it")]
public sealed class CellEventCurrencyWidget : UiComponent
{
    public EventCurrencyData Data { get; } = new();

    public void PlaySelectAnimation() { }
    public void SetDeselectState() { }
    public void SetBackActive(bool isActive) { }
}
