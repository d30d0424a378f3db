/*
 * Switches the menu button between two faces: that of a run, drawn by the base, and the countdown
 * to the next run. UpdateView chooses between them, and is called again when a run finishes and
 * when the restart widget says that the wait has ended. A run whose timer expires is handed to the
 * finish processor.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>The adaptive chest in the menu. Between its runs it stays, and counts down to the next.</summary>
public sealed class AdaptiveChestEventEnterButtonWidget : BaseEventEnterButtonWidget
{
    [Wired] internal AdaptiveChestEventRestartWidget m_restartWidget = null!;

    [Inject] AdaptiveChestEventProvider Provider { get; set; } = null!;
    [Inject] AdaptiveChestStorageModel Storage { get; set; } = null!;
    [Inject] EventFinishProcessor FinishProcessor { get; set; } = null!;

    public override bool NeedDestroyAfterFinish => !IsCountingDown;

    bool IsCountingDown => Provider.IsWaitingForRestart && Provider.GetDurationToRestart() > TimeSpan.Zero;

    public override void EventFinished()
    {
        // The button passes on to the coming run: with StartId "s7" and an ActivityCount of 2 its
        // id becomes "s7-2".
        EventId = Provider.GetEventIdForRestart();
        UpdateView();
    }

    protected override void UpdateView()
    {
        // Data of a run goes before the countdown, so both faces are never on together.
        var isWaiting = m_restartWidget.Node.ActiveSelf = GetEventData() is null && IsCountingDown;
        Node.ActiveSelf = true;
        if (isWaiting)
        {
            m_unlockedRoot.ActiveSelf = false;
            m_eventsPaletteBindersContainer?.SetEventName(EventName);
            // The palette goes by the chain's first run, as EventId may already be that of a later
            // one.
            m_eventsPaletteBindersContainer?.InitializeById(Storage.ActivityData.StartId);
            m_restartWidget.Initialize();
        }
        else
        {
            base.UpdateView();
        }
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        m_eventTimerWidget.OnTimerExpired += OnTimerExpired;
        m_restartWidget.WaitEnded += UpdateView;
    }

    void OnTimerExpired()
    {
        // Without data there is no run left to finish.
        if (GetEventData() is { } data) FinishProcessor.ForceFinishEvent(data);
    }
}
