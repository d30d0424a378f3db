namespace Zarnock.Game.Events;

public sealed record EventStartedSignal(string EventName, string EventId);

/// <summary>An event is due, and runs once the player has been told of it.</summary>
public sealed record EventIsWaitingSignal(string EventName, string EventId);

/// <summary>The player has been told of an event.</summary>
public sealed record EventAnnouncedSignal(string EventName);

/// <summary>An event is over, and gone from the saves.</summary>
public sealed record EventFinishedSignal(string EventName, string EventId);

public sealed record EventPanelShowedSignal(EEventCategory EventCategory, string EventName, string EventId);

public sealed record EventPanelClosedSignal(string EventName);

/// <summary>The events of the next days are others than before.</summary>
public sealed record EventScheduleUpdatedSignal;

/// <summary>A reward has moved the player on in an event.</summary>
public sealed record EventUpdatedSignal(string EventName);

/// <summary>The player has won currency of an event.</summary>
public sealed record EventCurrencyCollectedSignal(int Count);

/// <summary>Currency lies on the board that was just built.</summary>
public sealed record EventCurrencyGeneratedSignal;

public sealed record CompleteThematicsEventChapterSignal;
