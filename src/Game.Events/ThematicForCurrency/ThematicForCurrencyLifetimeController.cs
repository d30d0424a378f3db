using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyLifetimeController(
    SignalBus signals, EventsModuleDataProvider events, GameTime time, EventScheduleRemoteConfig schedule, ThematicForCurrencyEventStorageModel storage)
    : BaseEventLifetimeController(signals, events, time)
{
    public bool IsActive => IsEventActiveReactive.CurrentValue;

    /// <summary>There is no level left to buy.</summary>
    public bool IsEventCompleted => ActiveEventStorageData?.IsAllCurrencyCollected ?? true;

    protected override bool IsAvailable => true;
    protected override EEventCategory EventCategory => EEventCategory.ThematicForCurrency;

    /// <summary>For a run whose bundle, and with it its category, came only after the game had started.</summary>
    public void Adopt(EventStorageData data)
    {
        if (!IsActive) InitializeActiveEvent(data);
    }

    protected override void InitializeActiveEvent(EventStorageData? data)
    {
        if (data is not null && schedule.GetEventById(data.EventId) is { } entry && entry.EventVersion != storage.Data.ConfigVersion)
            storage.SetCustomDataJson(entry.CustomData, entry.EventVersion);
        base.InitializeActiveEvent(data);
    }
}
