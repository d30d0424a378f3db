using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Utilities;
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
        LifeTimeDisposables.Add(EventActivity.Subscribe(_ => UpdateState()));
    }

    protected override void InternalShow() => UpdateState();

    protected override void InternalHide() => SetRunning(false);

    protected override void InternalDeinitialization()
    {
        base.InternalDeinitialization();
        if (m_isViewVisible == true && Node.ActiveSelf) m_view.HideWidget();
    }

    protected void SetViewVisible(bool isVisible)
    {
        SetRunning(isVisible && IsShown);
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
            m_timer ??= Observable.Interval(s_refreshInterval).Subscribe(_ => OnTimerTick());
            return;
        }
        m_timer?.Dispose();
        m_timer = null;
    }
}

/// <summary>Begins an event again that was lost or won, and tells how long that is possible.</summary>
public abstract class UnlockEventButtonController<TView> : EventMenuOfferButtonController<TView> where TView : UnlockEventMenuOfferWidget
{
    protected abstract bool CanRestartEvent();
    protected abstract TimeSpan GetDurationToRestart();
    protected abstract void ShowUnlockPopup();

    protected sealed override void UpdateState()
    {
        var duration = GetDurationToRestart();
        var isVisible = duration > TimeSpan.Zero && CanRestartEvent();
        if (isVisible) View.SetTimerText(TimeConverterUtil.ConvertToStringWithoutZeros(duration));
        SetViewVisible(isVisible);
    }

    protected sealed override void OnTimerTick() => UpdateState();

    protected sealed override void OnButtonClick() => ShowUnlockPopup();
}

public class UnlockEventMenuOfferWidget : MenuOfferItemWidget
{
    [Wired] internal Glyphora m_timerText = null!;

    public void SetTimerText(string text)
    {
        if (m_timerText.SetTimerText(text)) RecalculateLayout();
    }
}
