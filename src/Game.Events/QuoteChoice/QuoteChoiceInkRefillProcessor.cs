using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Keeps the ink that each spin costs. It comes back period by period, also while the game is closed or the machine sleeps.</summary>
public sealed class QuoteChoiceInkRefillProcessor(
    QuoteChoiceDataProvider provider, QuoteChoiceStorageModel storage, EventsModuleDataProvider events, AnalyticsProvider analytics, GameTime time)
    : IPreLoadInit, IEverySecondTickable
{
    readonly ReactiveProperty<float> m_refillValue = new();
    readonly ReactiveProperty<TimeSpan> m_refillTimerValue = new();
    readonly Subject<Unit> m_refilled = new();
    bool m_isWatching;

    /// <summary>Null while the ink is full, or has never been filled.</summary>
    (DateTime End, TimeSpan Length)? m_period;

    public int Order => 0;

    /// <summary>How much of the period is over, 0 to 1.</summary>
    public ReadOnlyReactiveProperty<float> RefillValue => m_refillValue;
    public ReadOnlyReactiveProperty<TimeSpan> RefillTimerValue => m_refillTimerValue;
    public Observable<Unit> RefillCommand => m_refilled;

    QuoteChoiceStorage Stored => storage.Data;
    int Missing => Math.Max(provider.GetMaxInkCount() - Stored.CurrentInkCount, 0);
    int PeriodSeconds => provider.GetInkRefillDuration() * 60;
    long Now => TimeExtensions.GetTimestampFromDate(time.UtcNow);

    public void PostLoadInit()
    {
        if (m_isWatching || !provider.IsModuleEnabled) return;

        m_isWatching = true;
        // Two saves tell that a run has begun, and with how much ink. The game may have ended between them.
        if (Stored.CurrentInkCount == QuoteChoiceStorage.Never && events.IsEventStartedByName(QuoteChoiceConstants.EventName)) SetInk(provider.GetMaxInkCount());
        CatchUp();
        ForceUpdateProgress();
    }

    public void EverySecondTick()
    {
        if (!m_isWatching) return;

        CatchUp();
        ForceUpdate();
    }

    public int GetInkCountToRefill() => Math.Clamp(provider.GetInkCountToRefill(), 0, Missing);

    /// <summary>A period that runs goes on.</summary>
    public void SpendInk(int count) => SetInk(Stored.CurrentInkCount - count);

    public void SetInk(int count)
    {
        Stored.CurrentInkCount = count;
        if (Stored.InkRefillStartTimestamp == QuoteChoiceStorage.Never) Stored.InkRefillStartTimestamp = Now;
        ForceUpdateProgress();
        storage.Save();
    }

    /// <summary>The next period begins now.</summary>
    public void RefillInk(bool byRewarded) => Add(GetInkCountToRefill(), periodStart: Now, byRewarded ? "rewarded" : "time");

    /// <summary>Refills, if the period is over.</summary>
    public void ForceUpdate()
    {
        if (m_period is not { } period) return;

        UpdateTimerValues();
        if (time.UtcNow >= period.End) RefillInk(byRewarded: false);
    }

    /// <summary>Takes up what is stored.</summary>
    public void ForceUpdateProgress()
    {
        var isRefilling = Stored.CurrentInkCount >= 0 && Missing > 0;
        if (!isRefilling) Stored.InkRefillStartTimestamp = QuoteChoiceStorage.Never;

        var length = TimeSpan.FromSeconds(PeriodSeconds);
        m_period = isRefilling ? (TimeExtensions.GetDateTimeFromTimestamp(Stored.InkRefillStartTimestamp) + length, length) : null;
        UpdateTimerValues();
    }

    /// <summary>What is over of the last period counts for the next.</summary>
    void CatchUp()
    {
        var (start, length) = (Stored.InkRefillStartTimestamp, PeriodSeconds);
        if (start == QuoteChoiceStorage.Never || length <= 0 || Now - start <= length) return;

        var periods = (Now - start) / length;
        Add((int)Math.Min(periods * GetInkCountToRefill(), Missing), start + periods * length, "time");
    }

    void Add(int amount, long periodStart, string currencyType)
    {
        Stored.InkRefillStartTimestamp = periodStart;
        SetInk(Stored.CurrentInkCount + amount);
        analytics.SendGetItemEvent(QuoteChoiceConstants.Ink, QuoteChoiceConstants.Ink, currencyType, amount, QuoteChoiceConstants.Placement, "");
        m_refilled.OnNext(default);
    }

    /// <summary>Who waits for the time finds its share there already.</summary>
    void UpdateTimerValues() => (m_refillValue.Value, m_refillTimerValue.Value) = m_period switch
    {
        null => (1, TimeSpan.Zero),
        var (end, length) when end > time.UtcNow => ((float)Math.Max(1 - (end - time.UtcNow) / length, 0), end - time.UtcNow),
        _ => (0, TimeSpan.Zero),
    };
}
