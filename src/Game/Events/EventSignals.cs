namespace Zarnock.Game.Events;

/// <summary>The events of the next days are others than before.</summary>
public sealed record EventScheduleUpdatedSignal;
