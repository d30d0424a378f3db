/*
 * Sorts events of the quote choice category as they are initialised: the remote config can have
 * one disposed of at once, and otherwise the base class takes it up.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceLifetimeController(SignalBus signals, EventsModuleDataProvider events, GameTime time, QuoteChoiceRemoteConfig config)
    : BaseEventLifetimeController(signals, events, time)
{
    protected override bool IsAvailable => true;
    protected override EEventCategory EventCategory => EEventCategory.QuoteChoice;

    protected override void InitializeActiveEvent(EventStorageData? data)
    {
        // Both flags have to be set; ForceFinish alone, or null data, still goes to the base
        // class.
        if (data is not null && config.ForceFinishEventData is { ForceFinish: true, QuietFinish: true }) DisposeActiveEvent(data.EventId);
        else base.InitializeActiveEvent(data);
    }
}
