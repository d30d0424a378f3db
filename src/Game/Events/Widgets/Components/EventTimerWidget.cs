using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Utilities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Components;

/// <summary>A label that finds a running event by itself, by its name or its category, and shows the time that it has left.</summary>
public sealed class EventTimerWidget : UIWidget
{
    [Wired] internal Glyphora m_timerText = null!;
    internal EEventCategory m_eventCategory = EEventCategory.None;
    internal string m_eventName = "";

    /// <summary>Without such an event it goes, instead of showing no time.</summary>
    internal bool m_disableOnExpired = true;

    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] TimeController TimeController { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    protected override void InternalInitialization()
    {
        var running = Events.GetCurrentEvents().Find(data => data.EventName == m_eventName || Events.GetEventCategory(data.EventName) == m_eventCategory);
        if (running is not null) LifeTimeDisposables.Add(TimeController.CurrentTimestamp.Subscribe(_ => m_timerText.SetTimerText(running.EndDateTime - Time.UtcNow)));
        else if (m_disableOnExpired) Node.ActiveSelf = false;
        else m_timerText.SetTimerText(TimeSpan.Zero);
    }
}
