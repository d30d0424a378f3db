using Zarnock.Game.App;

namespace Zarnock.Game.Events;

public sealed class EventsReskinLocalizationCreator(EventsReskinFilesProvider files) : IEventReskinDataCreator
{
    public void CreateData(EventStyle style)
    {
        if (files.GetDataFile(style, names => names.LocalizationFileName) is { } path) Terms.Import(File.ReadAllText(path));
    }
}
