using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events;

/// <summary>Announces the next run of an event that wears no style, and tells once that a run ends tomorrow.</summary>
/// <param name="terms">What the names of its texts begin with.</param>
class CurrencyEventNotifications(CustomNotificationManager manager, string eventName, string terms) : IPreLoadInit
{
    public int Order => 0;

    public void PostLoadInit()
    {
        var texts = new RegularEventNotificationJsonData { Title = $"{terms}.title", SubTitle = $"{terms}.description", Priority = 30 };
        manager.AddNotificationConfig(EventStartNotification.Create(texts, $"notification_{terms}_start_plain", eventName, new EventWithoutSkinCondition(eventName)));
        manager.AddNotificationConfig(EventEndNotification.Create(texts.Title, $"notification_{terms}_end", eventName));
    }
}
