using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Duels;

/// <summary>Has the content of a run fetched from the day before it begins.</summary>
public sealed class DuelTowersPreloadContentProcessor(
    SignalBus signals, DuelTowersDataProvider dataProvider, DuelTowersStorageModel storage, DuelTowersContentLoader contentLoader,
    EventScheduleRemoteConfig schedule, EventsModuleDataProvider events, GameTime time) : IPreLoadInit, ILateDisposable
{
    readonly CompositeDisposable m_subscriptions = [];

    public int Order => -100;

    bool IsRunning => events.IsAnyEventActive(EEventCategory.DuelTowers);

    public void PostLoadInit()
    {
        m_subscriptions.Clear();
        signals.Listen<EventFinishedSignal>(m_subscriptions, signal =>
        {
            if (signal.EventName == DuelTowersConstants.EventName) TryPreloadContent();
        });
        m_subscriptions.Add(contentLoader.ContentLoadedCommand.Subscribe(_ => OnContentLoaded()));
        TryPreloadContent();
    }

    public void LateDispose() => m_subscriptions.Dispose();

    void TryPreloadContent()
    {
        if (!dataProvider.IsModuleEnabled) return;
        if (!IsRunning)
        {
            var next = schedule.EventScheduleDataListDuelTowers.Find(entry => entry.IsNearAt(time.UtcNow, days: 1) && !events.IsEventFinished(entry.EventId));
            if (next is null) return;
            storage.SetCustomDataJson(next.CustomData ?? "");
        }
        contentLoader.TryLoadContent();
    }

    /// <summary>A run that is due, its invitation, or a chest that is won may have waited for it: the menu is to ask again.</summary>
    void OnContentLoaded()
    {
        var isAwaited = events.GetEventByCategory(EEventCategory.DuelTowers) is { } run ? run.IsFirstStart || run.IsAllCurrencyCollected : dataProvider.IsModuleAvailable;
        if (isAwaited) signals.TryFire(new EventScheduleUpdatedSignal());
    }
}
