/*
 * A debug page that starts a chosen book at once and lets a developer set its prices, gifts and
 * offer. LoadAndStartEvent asks for the bundle, waits a while for it, then builds a schedule entry
 * around the page's values and forces it to start. The values are read only when that entry is
 * made, so later changes on the page do not reach a book that already runs. The currency count is
 * different: it reads and writes the storage directly.
 */
using System.ComponentModel;
using Newtonsoft.Json;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyDebugInitializer(Container container) : BaseModuleDebugController<ThematicForCurrencyDebug>(container)
{
    public override string DebugName => ThematicForCurrencyDebug.DebugMenuName;
}

/// <summary>Starts a book at once, with the prices and gifts that stand on this page.</summary>
public sealed class ThematicForCurrencyDebug : BaseModuleDebug
{
    public const string DebugMenuName = "Thematic For Currency";
    /// <summary>
    /// BundleChecks limits how often the bundle is looked for, and Days is how long the started
    /// book lasts.
    /// </summary>
    const int BundleChecks = 3, Days = 3;

    /// <summary>
    /// Title is what the page shows; Name is what the bundle loader and the schedule entry are
    /// given.
    /// </summary>
    static readonly (string Title, string Name)[] s_events =
        [("King Thrushbeard", "KingThrushbeardForCurrency"), ("The Fair", "Fair"), ("Thumbelina", "ThumbelinaForCurrency")];

    [Inject] readonly ThematicForCurrencyEventStorageModel m_storage = null!;
    [Inject] readonly EventsStorageModel m_eventsStorage = null!;
    [Inject] readonly IEventBundleLoaderCore m_bundles = null!;
    [Inject] readonly EventStartProcessor m_startProcessor = null!;
    [Inject] readonly ThematicForCurrencyOfferController m_offer = null!;
    [Inject] readonly ThematicForCurrencyFreeRewardController m_freeReward = null!;
    [Inject] readonly GameTime m_time = null!;

    int m_currentEventIndex;
    /// <summary>
    /// Belongs to the latest start, so that a new one can stop the wait of the one before.
    /// </summary>
    CancellationTokenSource? m_start;

    [Category(DebugMenuName), DisplayName("Currency Count")]
    public int CurrencyCount
    {
        get => m_storage.Data.CurrencyCount;
        set
        {
            // Sets the count outright and does not add to it. No analytics event is sent from
            // here.
            m_storage.SetCurrencyCount(value);
            OnPropertyChanged();
        }
    }

    [Category(DebugMenuName), DisplayName("Event Name")] public string EventName => s_events[m_currentEventIndex].Title;
    /// <summary>
    /// The price of a level, passed on as a list with this one entry.
    /// </summary>
    [Category(DebugMenuName)] public int TargetCurrencyCount { get; set; } = 10;
    [Category(DebugMenuName)] public int CurrencyPerLevelCount { get; set; } = 5;
    [Category(DebugMenuName)] public int WelcomeGiftCurrencyCount { get; set; } = 10;
    [Category(DebugMenuName)] public int FreeRewardCurrencyCount { get; set; } = 10;
    [Category(DebugMenuName)] public int FreeRewardCooldownMinutes { get; set; } = 60;
    [Category(DebugMenuName)] public int OfferPurchasingCount { get; set; } = 1;
    [Category(DebugMenuName)] public int OfferCurrencyCount { get; set; } = 100;
    [Category(DebugMenuName)] public int OfferHintsCount { get; set; } = 5;
    /// <summary>
    /// 3600 minutes are 60 hours, so by default the offer is shorter than the 72 hours the book
    /// lasts.
    /// </summary>
    [Category(DebugMenuName)] public int OfferLifetimeMinutes { get; set; } = 3600;
    [Category(DebugMenuName)] public int OfferReshowCooldownMinutes { get; set; } = 60;
    [Category(DebugMenuName)] public int OfferReshowCount { get; set; } = 2;
    [Category(DebugMenuName)] public float OfferSalePercent { get; set; } = 30;
    [Category(DebugMenuName)] public bool FreeRestartLevelEnabled { get; set; } = true;
    [Category(DebugMenuName)] public string OfferProductId { get; set; } = "id_thematic_offer_4.99";

    [Category(DebugMenuName)] public void SelectPreviewEventName() => Select(-1);
    [Category(DebugMenuName)] public void SelectNextEventName() => Select(1);
    [Category(DebugMenuName)] public void ResetFreeRewardTimer() => m_freeReward.ResetClaimRewardDateTime();
    [Category(DebugMenuName)] public void ResetOfferPurchasingCounter() => m_offer.ResetOfferPurchasingCount();

    [Category(DebugMenuName)]
    public void LoadAndStartEvent()
    {
        // The token is watched only during the waits. A press in that time drops the earlier
        // start, while one that has got past its waits has already been carried out.
        m_start?.Cancel();
        TryStartEvent(s_events[m_currentEventIndex].Name, (m_start = new()).Token).Forget();
    }

    void Select(int way)
    {
        // The length is added because % keeps the sign in C#. From index 0 a step of -1 gives (0 -
        // 1 + 3) % 3 = 2, the last book; without it the index would be -1 and the array access
        // would throw.
        m_currentEventIndex = (m_currentEventIndex + way + s_events.Length) % s_events.Length;
        OnPropertyChanged(nameof(EventName));
    }

    async Task TryStartEvent(string eventName, CancellationToken token)
    {
        m_bundles.TryLoadEventBundle(EEventCategory.ThematicForCurrency, eventName, force: true);
        var checks = 0;
        // Waits first and looks afterwards, so even a bundle that is already there costs 2
        // seconds. After the third look, about 6 seconds in, the start goes on whether or not the
        // bundle has come.
        do await Wait.Seconds(2, token);
        while (++checks < BundleChecks && !m_bundles.IsBundleLoaded(EEventCategory.ThematicForCurrency, eventName));

        // The number is saved before the event starts, so a later start, even after a restart of
        // the game, gets a new event id and is not taken for an earlier book.
        var number = ++m_eventsStorage.Data.DebugEventsStartedCount;
        m_eventsStorage.Save();
        // The book begins now and ends three days later, with the id made from the number, such as
        // debug_event_7.
        var entry = EventScheduleData.Between(m_time.UtcNow, m_time.UtcNow.AddDays(Days), eventName, $"debug_event_{number}");
        (entry.Currency, entry.CustomData) = ("0", JsonConvert.SerializeObject(MakeCustomData()));
        // The settings travel as JSON text inside the entry, so they must be set before this call.
        m_startProcessor.ForceStartEvent(entry, isDebug: true);
    }

    /// <summary>
    /// Copies the page into the form that is serialized. A property added to the page has no effect
    /// on the book until it is copied here too.
    /// </summary>
    ThematicForCustomData MakeCustomData() => new()
    {
        TargetCurrencyCount = [TargetCurrencyCount],
        CurrencyPerLevelCount = CurrencyPerLevelCount,
        WelcomeGiftCurrencyCount = WelcomeGiftCurrencyCount,
        FreeRewardCurrencyCount = FreeRewardCurrencyCount,
        FreeRewardCooldownMinutes = FreeRewardCooldownMinutes,
        FreeRestartLevelEnabled = FreeRestartLevelEnabled,
        OfferPurchasingCount = OfferPurchasingCount,
        OfferCurrencyCount = OfferCurrencyCount,
        OfferHintsCount = OfferHintsCount,
        OfferLifetimeMinutes = OfferLifetimeMinutes,
        OfferReshowCooldownMinutes = OfferReshowCooldownMinutes,
        OfferReshowsCount = OfferReshowCount,
        OfferSalePercent = OfferSalePercent,
        OfferProductId = OfferProductId,
    };
}
