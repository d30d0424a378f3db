/*
 * Starts the counter from the CounterCurrency kept in the event's record.
 */
namespace Zarnock.Game.Events;

public sealed class EventCounterPanel : BaseEventCounterPanel
{
    protected override int GetInitialCount(EventStorageData data) => data.CounterCurrency;
}
