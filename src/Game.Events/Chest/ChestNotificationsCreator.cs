/*
 * Turns the notification file of a style into a notification for the start of the event. A style
 * without such a file, or a file that yields no texts, adds nothing. The condition binds the
 * notification to both event and style.
 */
using Zarnock.Engine;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Chest;

/// <summary>Announces the next chest with the words of the style that it will wear.</summary>
sealed class ChestNotificationsCreator(CustomNotificationManager manager, EventsReskinFilesProvider files) : IEventReskinDataCreator
{
    public void CreateData(EventStyle style) => Log.Try(() =>
    {
        if (files.GetDataFile(style, names => names.NotificationFileName) is not { } path) return;
        var sameStyle = new EventWithSimilarSkinCondition(style.EventName, style.StyleId);
        if (EventStartNotification.ReadTexts(path) is { } texts)
            manager.AddNotificationConfig(EventStartNotification.Create(texts, "notification_chest_start", style.EventName, sameStyle));
    });
}
