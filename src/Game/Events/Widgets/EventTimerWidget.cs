/*
 * Counts down to a date with one tick a second from the time module. Begin registers the widget
 * and draws at once; each tick redraws, and the first one at or after the end unregisters it and
 * raises OnTimerExpired. Stop, HideWidget and destruction end the count without that event.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Events;

/// <summary>Shows how long an event lasts yet, and tells once when its time is up.</summary>
public sealed class EventTimerWidget : UiComponent, IEverySecondTickable
{
    [Wired] internal Glyphora m_timerText = null!;
    internal CanvasGroup? m_canvasGroup;
    bool m_timerStarted;

    public event Action? OnTimerExpired;

    [Inject] ITimeModule TimeModule { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    /// <summary>
    /// Compared with Time.UtcNow, so it has to be in UTC. Before the first Begin it is the earliest
    /// date, and the timer counts as expired.
    /// </summary>
    public DateTime CurrentEventDate { get; private set; }
    public bool IsTimerExpired => Time.UtcNow >= CurrentEventDate;

    /// <summary>For an event that has not begun.</summary>
    public void PreInitialize(EventScheduleData entry) => Begin(entry.GetParsedEndTime());

    public void Initialize(EventStorageData data) => Begin(data.EndDateTime);

    public void Begin(DateTime end)
    {
        CurrentEventDate = end;
        // A second Begin only replaces the date, so the widget isn't registered twice. A date
        // already past shows 00:00 now, but the event waits for the next tick.
        if (!m_timerStarted) TimeModule.AddSecondsLoop(this);
        m_timerStarted = true;
        m_canvasGroup?.Alpha = 1;
        UpdateTimer();
    }

    /// <summary>Says something else instead.</summary>
    public void Stop(string text)
    {
        Stop();
        m_timerText.SetText(text);
    }

    public void HideWidget()
    {
        Stop();
        m_canvasGroup?.Alpha = 0;
    }

    public void EverySecondTick()
    {
        if (!m_timerStarted) return;
        UpdateTimer();
        if (!IsTimerExpired) return;
        // Stopped before the event, so a listener may call Begin for the next date without having
        // it undone here.
        Stop();
        OnTimerExpired?.Invoke();
    }

    protected override void OnDestroyed() => Stop();

    void Stop()
    {
        if (m_timerStarted) TimeModule.RemoveSecondsLoop(this);
        m_timerStarted = false;
    }

    void UpdateTimer() => m_timerText.SetTimerText(IsTimerExpired ? "00:00" : TimeConverterUtil.ConvertToString(CurrentEventDate - Time.UtcNow));
}
