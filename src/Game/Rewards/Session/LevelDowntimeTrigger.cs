/*
 * Measures how long a level has gone without input and calls the given action once the configured
 * wait is over. Signals keep the state up to date: whether a level runs, whether an advertisement
 * shows, and which pausing panels are open. Tick reads that state together with the input and
 * either clears the wait or lengthens it, so it has to be called regularly. Dispose ends the
 * listening.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>Fires when the player has done nothing in a level for a while. Popups, advertisements, lessons and a minimised window begin the wait anew.</summary>
public sealed class LevelDowntimeTrigger : IDisposable
{
    readonly CompositeDisposable m_subscriptions = [];
    readonly HashSet<AbstractUiPanel> m_pausingPanels = [];
    readonly SessionBoosterTriggerData m_triggerData;
    readonly Action m_fire;
    readonly TutorialProgressProvider m_tutorials;
    readonly GameHost m_host;
    /// <summary>
    /// m_hasFired holds the action back after it ran, until the wait is cleared. Without it the
    /// action would run again on each further idle tick.
    /// </summary>
    bool m_isLevel, m_isAdShowing, m_hasFired;
    float m_idleTime;

    public LevelDowntimeTrigger(SessionBoosterTriggerData triggerData, Action fire, SignalBus signalBus, TutorialProgressProvider tutorials, GameHost host)
    {
        (m_triggerData, m_fire, m_tutorials, m_host) = (triggerData, fire, tutorials, host);
        signalBus.Listen<LevelPreviewsShowedSignal>(m_subscriptions, _ => Begin());
        signalBus.Listen<LevelReviveSignal>(m_subscriptions, _ => Begin());
        signalBus.Listen<LevelFailedSignal>(m_subscriptions, _ => m_isLevel = false);
        signalBus.Listen<LevelEndSignal>(m_subscriptions, _ => m_isLevel = false);
        signalBus.Listen<LevelExitSignal>(m_subscriptions, _ => m_isLevel = false);
        signalBus.Listen<AdsShowStatusChangedSignal>(m_subscriptions, signal => m_isAdShowing = signal.IsAdsShowing);
        signalBus.Listen<HidePanelSignal>(m_subscriptions, signal => m_pausingPanels.Remove(signal.Panel));
        signalBus.Listen<ShowPanelSignal>(m_subscriptions, signal =>
        {
            // Hiding removes whatever panel the signal names, which does nothing for one that was
            // not added here. As a set, it counts a panel that is shown twice once.
            if (signal.Panel is IGameplayPauseElement or HintFadePanel) m_pausingPanels.Add(signal.Panel);
        });
    }

    public void Tick()
    {
        // The wait is cleared here, not frozen: after an interruption the full TriggerValue has to
        // pass again, and the trigger may fire anew.
        if (!m_isLevel || m_isAdShowing || m_host.IsPaused || m_pausingPanels.Count > 0 || m_tutorials.TutorialIsProgress.Value || HasInput(InputState.Current))
        {
            (m_idleTime, m_hasFired) = (0, false);
            return;
        }
        m_idleTime += m_host.Time.Delta;
        // With a TriggerValue of 20, ticks adding up to 19.9 do nothing, and the one that reaches
        // 20 fires.
        if (m_hasFired || m_idleTime < m_triggerData.TriggerValue) return;
        m_hasFired = true;
        m_fire();
    }

    public void Dispose() => m_subscriptions.Dispose();

    /// <summary>A further stage begins without the level having been left.</summary>
    void Begin() => (m_isLevel, m_idleTime, m_hasFired) = (true, 0, false);

    /// <summary>
    /// Presses come as events, but a held button or a resting finger is read as a state, so a long
    /// drag keeps the wait at zero.
    /// </summary>
    static bool HasInput(InputState input)
    {
        for (var i = 0; i < input.Events.Count; i++)
            if (input.Events[i].Kind is InputEventKind.KeyDown or InputEventKind.MouseDown) return true;
        return input.IsDown(PointerButton.Primary) || input.Touches.Count > 0;
    }
}
