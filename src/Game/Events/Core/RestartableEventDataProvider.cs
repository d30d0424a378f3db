namespace Zarnock.Game.Events;

/// <summary>An event that may be begun again after it is over.</summary>
public interface IRestartableEvent
{
    string EventName { get; }
    bool CanRestart();
}

public sealed class RestartableEventDataProvider(List<IRestartableEvent> events)
{
    public bool CanRestartEvent(string eventName) => events.Find(restartable => restartable.EventName == eventName)?.CanRestart() ?? false;
}
