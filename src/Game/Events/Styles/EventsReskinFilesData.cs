namespace Zarnock.Game.Events;

/// <summary>What the files in the styles of an event are called.</summary>
public sealed class EventsReskinFilesData
{
    public string EventName { get; set; } = "";
    public string LocalizationFileName { get; set; } = "Localization.csv";
    public string StyleFileName { get; set; } = "StyleConfig.txt";
    public string NotificationFileName { get; set; } = "Notifications.txt";
    public string SpritesFolderName { get; set; } = "Sprites";
    public string DataFolderName { get; set; } = "Data";
    public string SpritesFormat { get; set; } = ".png";
}
