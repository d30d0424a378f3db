namespace Zarnock.Game.Events;

/// <summary>Turns a file of a style that is on the device into something of the running game.</summary>
public interface IEventReskinDataCreator
{
    void CreateData(EventStyle style);
}
