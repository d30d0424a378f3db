/*
 * Keeps the player's switch for local notifications, which is on until something changes it, as a
 * stored data model.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

public sealed class NotificationsData
{
    public bool IsLocalNotificationsEnabled { get; set; } = true;
}

[StoredAs("Zarnock.Notifications.NotificationsDataModel")]
public sealed class NotificationsDataModel : DataModel<NotificationsData>, IAutoBindDataModel, IAutoLoadDataModel;
