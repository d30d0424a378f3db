using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Turns a file of a style that is on the device into something of the running game.</summary>
public interface IEventReskinDataCreator
{
    void CreateData(EventStyle style);
}

public sealed class EventsReskinLocalizationCreator(EventsReskinFilesProvider files) : IEventReskinDataCreator
{
    public void CreateData(EventStyle style)
    {
        if (files.GetDataFile(style, names => names.LocalizationFileName) is { } path) Terms.Import(File.ReadAllText(path));
    }
}
