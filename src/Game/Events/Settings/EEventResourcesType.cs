/*
 * Keys by which an event's panels, widgets and other templates are looked up.
 */
namespace Zarnock.Game.Events;

public enum EEventResourcesType
{
    EventMenuButton = 0,
    EventResultWidget = 1,
    EventPanel = 2,
    EventFinishPanel = 3,
    EventCounterPanel = 4,
    EventNotificationPanel = 5,
    EventTutorialPanel = 6,
    UnlockPopup = 7,
    EventCurrency = 8,
    Custom = 9,
}
