using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Styles dress an event anew without a new version of the game. The calendar names them.</summary>
public sealed class EventsReskinConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("events_reskin_remote_data", typeof(EventsReskinRemoteData))] public EventsReskinRemoteData RemoteData = new();

    public EventsReskinLocalConfig LocalConfig = new();
}

public sealed class EventsReskinRemoteData
{
    public EventRemotePathData[] RemotePathData { get; set; } = [];
}

/// <summary>A style's archive has the address of the path, its id and the format, with nothing between them.</summary>
public sealed class EventRemotePathData
{
    public string EventName { get; set; } = "";
    public string Path { get; set; } = "";
    public string FileFormat { get; set; } = ".zip";
}

public sealed class EventsReskinLocalConfig
{
    public float ReloadResourcesCooldownMinutes { get; set; } = 1;

    /// <summary>Folders beside the styles that hold other things.</summary>
    public string[] IgnoreEvents { get; set; } = [];

    public List<EventsReskinFilesData> FilesData { get; set; } = [];
}

/// <summary>One style of one event.</summary>
public readonly record struct EventStyle(string EventName, string StyleId)
{
    /// <summary>That of its palette.</summary>
    public string VisualConfigId => $"{EventName}_{StyleId}";

    public bool IsNone => string.IsNullOrWhiteSpace(StyleId);

    public static EventStyle Of(EventScheduleData entry) => new(entry.EventName, entry.StyleId);
}

public sealed record EventStyleHasBeenLoadedSignal(string EventName, string StyleId);
