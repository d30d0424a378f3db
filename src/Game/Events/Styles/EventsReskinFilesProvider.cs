using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Tells where styles lie, on the server and on this device.</summary>
public sealed class EventsReskinFilesProvider(EventsReskinConfig config)
{
    public string GetEventStylePath(EventStyle style) => Folders.PathInside(Folders.PathInside(EventBundlePaths.Root, style.EventName), style.StyleId);

    /// <summary>Empty for an event whose styles the server doesn't have.</summary>
    public string GetRemotePath(EventStyle style) =>
        Array.Find(config.RemoteData.RemotePathData, data => data.EventName == style.EventName) is { } remote
            ? remote.Path + Uri.EscapeDataString(style.StyleId) + remote.FileFormat
            : "";

    public bool IsResourcesExist(EventStyle style) => Directory.Exists(GetEventStylePath(style));
    public void ClearStyleFiles(EventStyle style) => PellorFileSystemUtils.TryDeleteDirectory(GetEventStylePath(style));

    /// <summary>Null for an event of whose styles nothing is made.</summary>
    public EventsReskinFilesData? GetFilesData(EventStyle style) => config.LocalConfig.FilesData.Find(data => data.EventName == style.EventName);

    /// <summary>The path of one of a style's files, by its name among those of the settings.</summary>
    public string? GetDataFile(EventStyle style, Func<EventsReskinFilesData, string> name) =>
        GetFilesData(style) is { } files ? Path.Combine(GetEventStylePath(style), files.DataFolderName, name(files)) : null;

    /// <summary>All that are on the device.</summary>
    public List<EventStyle> GetLoadedStyles() =>
    [
        .. from eventName in NamesIn(EventBundlePaths.Root).Except(config.LocalConfig.IgnoreEvents)
           from styleId in NamesIn(Path.Combine(EventBundlePaths.Root, eventName))
           select new EventStyle(eventName, styleId),
    ];

    static IEnumerable<string> NamesIn(string folder) => Directory.Exists(folder) ? new DirectoryInfo(folder).GetDirectories().Select(inner => inner.Name) : [];
}
