using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Has the content of a run on the device a day before it begins, and in the player's language while it lasts.</summary>
public sealed class QuoteChoicePreloadContentProcessor(
    EventScheduleRemoteConfig schedule, EventsModuleDataProvider events, QuoteChoiceStorageModel storage, QuoteChoiceDataProvider provider,
    QuoteChoiceContentLoader content, QuoteChoiceLifetimeController lifetime, SignalBus signals, GameTime time)
    : IPreLoadInit, IInitializable, ILateDisposable
{
    readonly CompositeDisposable m_subscriptions = [];

    public int Order => -100;

    public void Initialize()
    {
        signals.Listen<EventFinishedSignal>(m_subscriptions, OnEventFinished);
        signals.Listen<LanguageChangedSignal>(m_subscriptions, _ => OnLanguageChanged());
        m_subscriptions.Add(content.ContentLoadedCommand.Subscribe(_ => OnContentLoaded()));
    }

    public void LateDispose() => m_subscriptions.Dispose();

    public void PostLoadInit()
    {
        var runs = schedule.EventScheduleDataListQuoteChoice.FindAll(IsNear);
        if (!provider.IsModuleEnabled || runs is []) return;

        // The next has its turn when this one is over.
        storage.Prepare(runs.Find(run => run.EventId == storage.Data.CurrentEventId) ?? runs[^1]);
        content.TryLoadContent();
    }

    bool IsNear(EventScheduleData entry) =>
        (entry.IsNearAt(time.UtcNow, days: 1) || events.IsEventStartedById(entry.EventId)) && !events.IsEventFinished(entry.EventId);

    /// <summary>The menu may have asked for its popups a moment too soon, and invites nobody without it.</summary>
    void OnContentLoaded()
    {
        if (provider.IsModuleAvailable && events.GetEventByCategory(EEventCategory.QuoteChoice) is not { IsFirstStart: false }) signals.TryFire(new EventScheduleUpdatedSignal());
    }

    void OnEventFinished(EventFinishedSignal signal)
    {
        if (signal.EventName == QuoteChoiceConstants.EventName) PostLoadInit();
    }

    /// <summary>What was read ahead of a run is in the old language as well.</summary>
    void OnLanguageChanged()
    {
        if (!lifetime.IsEventActiveReactive.CurrentValue && !content.IsContentLoadedReactiveProperty.CurrentValue) return;

        content.ClearLoadedBundle();
        content.TryLoadContent();
    }
}
