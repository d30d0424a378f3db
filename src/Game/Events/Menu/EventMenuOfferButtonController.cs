/*
 * Keeps the view of a menu offer in step with one event. A change of the event or the language, or
 * the showing of the panel, calls UpdateState, where a subclass can decide and report through
 * SetViewVisible. That method shows or hides the view, while SetRunning lets the timer and the
 * taps work only when the view is visible and the panel shown.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>Drives the button of an event that stands among the menu's offers. While it is seen, its timer runs.</summary>
public abstract class EventMenuOfferButtonController<TView> : UIPanelWidget where TView : MenuOfferItemWidget
{
    static readonly TimeSpan s_refreshInterval = TimeSpan.FromSeconds(1);

    [Wired] internal TView m_view = null!;

    IDisposable? m_timer;

    /// <summary>Null until the view has been told.</summary>
    bool? m_isViewVisible;

    protected TView View => m_view;

    /// <summary>The event runs.</summary>
    protected abstract ReadOnlyReactiveProperty<bool> EventActivity { get; }

    protected abstract void UpdateState();
    protected abstract void OnTimerTick();
    protected abstract void OnButtonClick();
    protected virtual void OnViewShowing() { }

    protected override void InternalInitialization()
    {
        (m_isViewVisible, m_view.Interactable) = (null, false);
        LifeTimeDisposables.Add(m_view.EventButtonClick.Where(_ => IsShown).Subscribe(_ => OnButtonClick()));
        // A reactive property sends its present value on subscription, so UpdateState already runs
        // once here, and EventActivity has to be ready by then.
        LifeTimeDisposables.Add(EventActivity.Subscribe(_ => UpdateState()));
        Terms.Changed.Add(UpdateState);
    }

    protected override void InternalShow() => UpdateState();

    protected override void InternalHide() => SetRunning(false);

    protected override void InternalDeinitialization()
    {
        base.InternalDeinitialization();
        Terms.Changed.Remove(UpdateState);
        if (m_isViewVisible == true && Node.ActiveSelf) m_view.HideWidget();
    }

    protected void SetViewVisible(bool isVisible)
    {
        // Stands before the early return: InternalHide stops the timer but leaves the visibility
        // as it was, and the next showing must still restart it.
        SetRunning(isVisible && IsShown);
        // Null equals neither true nor false, so the first call after initialization always
        // reaches the view.
        if (m_isViewVisible == isVisible) return;
        m_isViewVisible = isVisible;
        if (isVisible)
        {
            OnViewShowing();
            m_view.ShowWidget();
        }
        else
        {
            m_view.HideWidget();
        }
        m_view.Interactable = isVisible && IsShown;
    }

    void SetRunning(bool isRunning)
    {
        m_view.Interactable = isRunning;
        if (isRunning)
        {
            // A running timer is kept, so repeated calls don't start a second one.
            m_timer ??= Observable.Interval(s_refreshInterval).Subscribe(_ => OnTimerTick());
            return;
        }
        m_timer?.Dispose();
        m_timer = null;
    }
}
