namespace Zarnock.Game.Events;

/// <summary>The events of the next days are others than before.</summary>
public sealed record EventScheduleUpdatedSignal;

/// <summary>The player has won currency of an event.</summary>
public sealed record EventCurrencyCollectedSignal(int Count);
