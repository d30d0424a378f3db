/*
 * Lets a developer start, fill and end events by hand. EventTypeIndex picks a name from the
 * settings; StartEvent turns that name and the other editable values into a schedule entry and
 * passes it to the start processor. Currency and the finishing commands work on the stored
 * EventStorageData instead: ChangeFirst alters the first stored event, and Add raises currency,
 * saves and tells the rest of the game. A category with its own AddProgress delegate is given
 * progress through that delegate, not through Add.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;
using CategoryAttribute = System.ComponentModel.CategoryAttribute;

namespace Zarnock.Game.Events;

public sealed class EventModuleDebugController(Container container) : BaseModuleDebugController<EventModuleDebugGame>(container)
{
    public override string DebugName => "Events Module";
}

/// <summary>Starts, fills and ends events at once.</summary>
public sealed class EventModuleDebugGame : BaseModuleDebug
{
    const string Server = "0. EVENTS MODULE. SERVER", Life = "1. EVENTS MODULE";
    const string Currency = "2. EVENTS MODULE. ADD CURRENCY", Clear = "3. EVENTS MODULE. CLEAR DATA";

    [Inject] readonly EventSettingsConfig m_settings = null!;
    [Inject] readonly EventsStorageModel m_storage = null!;
    [Inject] readonly RewardStorageModel m_rewards = null!;
    [Inject] readonly EventStartProcessor m_startProcessor = null!;
    [Inject] readonly EventCurrencyProcessor m_currencyProcessor = null!;
    [Inject] readonly PopupStackController m_popupStack = null!;
    [Inject] readonly CollectionController m_collection = null!;
    [Inject] readonly List<IEventLevelNumbers> m_levelNumbers = null!;
    [Inject] readonly EventCategories m_categories = null!;
    [Inject] readonly Container m_container = null!;
    [Inject] readonly IEventBundleLoaderCore m_bundles = null!;
    [Inject] readonly SignalBus m_signals = null!;
    [Inject] readonly GameTime m_time = null!;

    [Category(Server)] public string EventBundleName { get; set; } = "";
    [Category(Server)] public EEventCategory EventCategory { get; set; } = EEventCategory.Thematic;

    /// <summary>Among all known names; after the last comes the first.</summary>
    [Category(Life)]
    public int EventTypeIndex
    {
        get;
        set
        {
            var count = m_settings.GetAllEventNames().Length;
            // Wraps at both ends: with 5 names, going on from 4 sets 5, which is kept as 0, and
            // going back from 0 sets -1, which is kept as 4. With no names the index can become
            // -1, for which EventTypeName gives an empty string.
            field = value < 0 ? count - 1 : value < count ? value : 0;
            OnPropertyChanged();
            // EventTypeName is computed from the index, so its own change has to be announced too.
            TryUpdateEventNames();
        }
    }

    [Category(Life)] public string EventTypeName => m_settings.GetAllEventNames().ElementAtOrDefault(EventTypeIndex) ?? "";
    [Category(Life)] public int EventDaysDuration { get; set; } = 3;
    [Category(Life)] public string EventTargetCurrency { get; set; } = "200";
    [Category(Life)] public string EventPriorityAward { get; set; } = "";
    [Category(Life)] public string EventCustomDataJson { get; set; } = "";
    [Category(Life)] public string EventId { get; set; } = "";
    [Category(Currency)] public int AddEventCurrencyCountValue { get; set; }

    [Category(Server)] public void DownloadEventBundle() => m_bundles.TryLoadEventBundle(EventCategory, EventBundleName, force: true);
    [Category(Server)] public void TryUpdateEventNames() => OnPropertyChanged(nameof(EventTypeName));
    [Category(Life)] public void PreviousEventName() => EventTypeIndex--;
    [Category(Life)] public void NextEventName() => EventTypeIndex++;

    [Category(Life)]
    public void StartEvent()
    {
        // An empty name means that the index matches no known event. Leaving here keeps the
        // counter below unchanged.
        if (EventTypeName == "")
        {
            Log.Error($"Не могу стартовать ивент под индексом {EventTypeIndex}. Проверьте исходные данные");
            return;
        }
        // Raised and saved before the start, so that generated ids differ even after a restart: a
        // stored count of 4 gives debug_event_5. A typed EventId replaces the generated one, but
        // the count still rises.
        var number = ++m_storage.Data.DebugEventsStartedCount;
        m_storage.Save();
        var entry = EventScheduleData.Between(
            m_time.UtcNow, m_time.UtcNow.AddDays(EventDaysDuration), EventTypeName, EventId != "" ? EventId : $"debug_event_{number}");
        (entry.Currency, entry.PriorityAward, entry.CustomData) = (EventTargetCurrency, EventPriorityAward, EventCustomDataJson);
        m_startProcessor.ForceStartEvent(entry, isDebug: true);
    }

    [Category(Life)]
    public void FinishFirstEventAsCompleted() => ChangeFirst(data =>
    {
        // Without a delegate only the missing part is added: a maximum of 200 with 150 in hand
        // gives 50 more.
        if (AddProgressOf(data.EventName) is { } add) add(m_container, 1000);
        else Add(data, m_currencyProcessor.GetMaxCurrency(data) - data.GetCurrentCurrencyCount());
    });

    [Category(Life)] public void FinishEventAsExpired() => ChangeFirst(data => data.EndDateTime = m_time.UtcNow.AddDays(-1));

    [Category(Currency)]
    public void AddEventsCurrencyCount()
    {
        // The event must already be in storage under the chosen name; otherwise nothing is
        // changed.
        if (m_storage.Data.GetEvent(EventTypeName) is not { } data) return;
        if (AddProgressOf(EventTypeName) is { } add) add(m_container, AddEventCurrencyCountValue);
        else Add(data, AddEventCurrencyCountValue);
    }

    [Category(Clear)]
    public void ClearAllEventsData()
    {
        // The debug start count is not reset, so generated ids go on from where they were.
        // Received rewards and the collection live in storages of their own and have to be cleared
        // separately.
        var stored = m_storage.Data;
        (stored.CompletedEvents, stored.Events, stored.EventsToStart, stored.SpecialEventsData) = ([], [], [], []);
        (stored.StartedEventsNumber, stored.DateStartEvents) = (0, DateTime.MinValue);
        m_storage.Save();
        m_rewards.Data.ReceivedRewardIdDictionary.Clear();
        m_rewards.Save();
        m_collection.ClearStorage();
    }

    /// <summary>
    /// Null when the category has no delegate; the callers then fall back to Add.
    /// </summary>
    Action<Container, int>? AddProgressOf(string eventName) => m_categories[m_settings.GetEventCategory(eventName)].AddProgress;

    /// <summary>
    /// The balance and the total collected grow together. They are saved before the level numbers
    /// change and the signal is fired.
    /// </summary>
    void Add(EventStorageData data, int count)
    {
        data.CounterCurrency += count;
        data.AllCollectedCurrency += count;
        m_storage.Save();
        foreach (var numbers in m_levelNumbers) numbers.AddCurrentEventNumber(data.EventName, count);
        m_signals.TryFire(new EventUpdatedSignal(data.EventName));
    }

    /// <summary>
    /// Works on the first event in the list, whatever name is chosen above, and does nothing when
    /// the list is empty. The callback only has to alter the data, since saving follows it. The
    /// popup cooldown is cancelled before the stack is asked to update, and that update is not
    /// awaited.
    /// </summary>
    void ChangeFirst(Action<EventStorageData> change)
    {
        if (m_storage.Data.Events is not [var first, ..]) return;
        change(first);
        m_storage.Save();
        m_popupStack.CancelCooldown();
        m_popupStack.UpdatePopupStackState().Forget();
    }
}
