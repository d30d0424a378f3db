namespace Zarnock.Game.App;

/// <summary>Calls others once a second or once a minute of game time. What is bound as <see cref="IEverySecondTickable"/> is called anyway.</summary>
public interface ITimeModule
{
    void AddSecondsLoop(IEverySecondTickable receiver);
    void AddMinutesLoop(IEveryMinuteTickable receiver);
    void RemoveSecondsLoop(IEverySecondTickable receiver);
    void RemoveMinutesLoop(IEveryMinuteTickable receiver);
}

public interface IEverySecondTickable
{
    void EverySecondTick();
}

public interface IEveryMinuteTickable
{
    void EveryMinuteTick();
}

/// <summary>How far the game's clock can be trusted.</summary>
public enum TimeStatus
{
    /// <summary>Confirmed by a server.</summary>
    Valid = 0,
    PossibleValid = 1,
    NotValid = 2,
    NotInitialized = 3,
}
