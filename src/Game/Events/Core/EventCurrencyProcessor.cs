using System.Globalization;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events;

/// <summary>The goal of an event that counts something of its own, such as its levels.</summary>
public interface IEventGoal
{
    int GetMaxCurrency(string eventName, string eventId);
}

/// <summary>Tells how much is to be collected in an event.</summary>
public sealed class EventCurrencyProcessor(EventSettingsConfig settings, EventCategories categories, Container container)
{
    public int GetStartMaxCurrency(EventScheduleData entry) => GoalOf(entry.EventName)?.GetMaxCurrency(entry.EventName, entry.EventId) ?? Named(entry);
    public int GetFinalMaxCurrency(EventScheduleData? entry) => entry is null ? 0 : GetStartMaxCurrency(entry);
    public int GetMaxCurrency(EventStorageData data) => GoalOf(data.EventName)?.GetMaxCurrency(data.EventName, data.EventId) ?? data.MaxCurrency;

    IEventGoal? GoalOf(string eventName) => categories[settings.GetEventCategory(eventName)].Goal?.Invoke(container);

    static int Named(EventScheduleData entry) =>
        int.TryParse(entry.Currency, CultureInfo.InvariantCulture, out var count) ? count : EventScheduleData.UsualCurrency;
}
