using MemoryPack;

namespace Zarnock.Game.Events;

/// <summary>What a cell gives an event's player who solves it.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EventCurrencyData
{
    [MemoryPackOrder(0)] public string EventName { get; set; } = "";
    [MemoryPackOrder(1)] public int Count { get; set; }
}
