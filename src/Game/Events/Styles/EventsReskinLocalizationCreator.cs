using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Puts the words of a style in place of the event's own.</summary>
public sealed class EventsReskinLocalizationCreator(EventsReskinFilesProvider files) : IEventReskinDataCreator
{
    public void CreateData(EventStyle style)
    {
        if (files.GetDataFile(style, names => names.LocalizationFileName) is { } path) Terms.Import(File.ReadAllText(path), owner: style.EventName);
    }
}
