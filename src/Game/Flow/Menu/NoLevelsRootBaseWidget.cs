/*
 * Says why levels are missing and tries to load them: at once when shown, again after each waiting
 * period, and on a press of the refresh button. m_isLoading holds back further attempts while one
 * runs. A finished attempt ends in OnLoadingCompleted, which raises BundleLoadedEvent or returns
 * the widget to its failed state. When the chain of levels is finished, the widget announces new
 * ones and stops its timer.
 */
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Stands in for a start button while its levels are not on the device: says why, and keeps trying to fetch them.</summary>
public abstract class NoLevelsRootBaseWidget : UiComponent
{
    const string DownloadingKey = "Downloading...", DownloadFailedKey = "level_download_fail", CheckConnectionKey = "check_internet_connection";
    const string ComingSoonKey = "new_levels_coming_soon", PlayEventLevelsStayTunedKey = "play_event_levels_stay_tuned";

    internal CanvasGroup? m_canvasGroup;
    [Wired] internal UIAnimatedButtonWidget m_refreshButtonWidget = null!;
    [Wired] internal Graphic m_refreshIcon = null!, m_loadingIcon = null!;
    [Wired] internal Glyphora m_titleText = null!;
    /// <summary>A small card has no room for it.</summary>
    internal Glyphora? m_descriptionText;
    /// <summary>Seconds from one attempt to the next.</summary>
    internal int m_autoLoadingPeriod = 10;

    readonly CompositeDisposable m_subscriptions = [];

    CancellationTokenSource m_cancellationTokenSource = new();
    IDisposable? m_timeDisposable;
    int m_currentSecondsTicked;
    bool m_isLoading;

    /// <summary>The levels are there.</summary>
    public event Action? BundleLoadedEvent;

    [Inject] TimeController TimeController { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    protected abstract ChainBaseRemoteLevelsLoader BaseLoader { get; }

    /// <summary>The player has completed all levels: there are none to fetch.</summary>
    protected virtual bool LevelsChainFinished() => false;

    protected virtual bool CanSendLoadingRequest() => !LevelsChainFinished();

    public void ShowWidget()
    {
        SubscribeEvents();
        SetVisible(true);
        // The texts are set before the attempt, because TryLoadTargetLevels returns without
        // touching them when the chain is finished.
        UpdateWidget();
        TryLoadTargetLevels("auto");
    }

    public void HideWidget()
    {
        UnSubscribeEvents();
        ResetTimerValues();
        StopRotateIcon();
        SetVisible(false);
    }

    protected virtual void TryLoadTargetLevels(string trigger)
    {
        if (m_isLoading || !CanSendLoadingRequest()) return;
        // HideWidget clears m_isLoading without cancelling, so an earlier load may still be
        // running here. Cancelling its token leaves only the new load to report.
        m_cancellationTokenSource.Cancel();
        m_cancellationTokenSource = new();
        // Set before UpdateWidget, which reads it to choose the downloading title.
        m_isLoading = true;
        SetInteractable(false);
        UpdateWidget();
        StartRotateIcon();
        SwapButtonIcon(isLoadingState: true);
        TryLoadBundle(trigger, m_cancellationTokenSource.Token).Forget();
    }

    protected virtual async Task TryLoadBundle(string trigger, CancellationToken token)
    {
        var isLoaded = false;
        try
        {
            isLoaded = await Load(trigger, token);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // As good as not loaded: without an answer nobody would ever try again.
            Log.Exception(e, this);
        }
        // A cancelled load must not report, or it would reset m_isLoading while its successor
        // runs. One that throws OperationCanceledException never gets this far; one that returns
        // normally is stopped here.
        if (!token.IsCancellationRequested) OnLoadingCompleted(isLoaded);
    }

    protected virtual Task<bool> Load(string trigger, CancellationToken token) => BaseLoader.TryLoadBundle(trigger, token);

    protected override void OnDestroyed()
    {
        m_cancellationTokenSource.Cancel();
        UnSubscribeEvents();
        StopRotateIcon();
    }

    void OnLoadingCompleted(bool isLoaded)
    {
        // Comes before UpdateWidget, which would otherwise still show the downloading title. The
        // waiting period also starts anew here, so it counts from the end of an attempt.
        ResetTimerValues();
        StopRotateIcon();
        // UpdateWidget may take this back further down if the chain turns out to be finished.
        SetInteractable(true);
        if (isLoaded)
        {
            // The texts are left alone after a success, since a listener is expected to replace
            // this widget, as EndlessModeWidget does in UpdateState.
            BundleLoadedEvent?.Invoke();
            return;
        }
        UpdateWidget();
        SwapButtonIcon(isLoadingState: false);
    }

    void SubscribeEvents()
    {
        // Makes a repeated ShowWidget harmless: the listener, the signal and the timer are there
        // once.
        UnSubscribeEvents();
        m_refreshButtonWidget.AddListener(TryManualLoadTargetLevels);
        // Skip(1) leaves out the first value delivered, so counting begins with the one after it.
        m_timeDisposable = TimeController.CurrentTimestamp.Skip(1).Subscribe(_ => EverySecondTick());
        SignalBus.Listen<LanguageChangedSignal>(m_subscriptions, UpdateWidget);
    }

    void UnSubscribeEvents()
    {
        m_refreshButtonWidget.RemoveListener(TryManualLoadTargetLevels);
        m_subscriptions.Clear();
        DisposeTimerTick();
    }

    void DisposeTimerTick()
    {
        m_timeDisposable?.Dispose();
        m_timeDisposable = null;
    }

    void TryManualLoadTargetLevels() => TryLoadTargetLevels("manual");

    void EverySecondTick()
    {
        // Seconds are counted only between attempts. With a period of 10, the tenth tick after a
        // failed attempt starts the next one.
        if (!m_isLoading && ++m_currentSecondsTicked >= m_autoLoadingPeriod) TryLoadTargetLevels("auto");
    }

    void ResetTimerValues() => (m_isLoading, m_currentSecondsTicked) = (false, 0);

    void UpdateWidget()
    {
        // A running load hides the finished state, so the title stays on downloading until it
        // ends.
        var isFinished = !m_isLoading && LevelsChainFinished();
        m_descriptionText?.Node.ActiveSelf = !m_isLoading;
        m_refreshButtonWidget.Node.ActiveSelf = !isFinished;
        if (isFinished)
        {
            SetInteractable(false);
            // With nothing left to fetch the ticks have no use; the next ShowWidget subscribes to
            // them again.
            DisposeTimerTick();
        }
        m_titleText.SetText(Terms.Translate(m_isLoading ? DownloadingKey : isFinished ? ComingSoonKey : DownloadFailedKey));
        m_descriptionText?.SetText(Terms.Translate(isFinished ? PlayEventLevelsStayTunedKey : CheckConnectionKey));
    }

    void SetVisible(bool isVisible)
    {
        Node.ActiveSelf = isVisible;
        m_canvasGroup?.Alpha = isVisible ? 1 : 0;
        SetInteractable(isVisible);
    }

    void SetInteractable(bool isInteractable)
    {
        // Without a canvas group, input is not blocked here, and m_isLoading alone turns away a
        // second press during a load.
        if (m_canvasGroup is null) return;
        m_canvasGroup.IsInteractable = m_canvasGroup.BlocksRaycasts = isInteractable;
    }

    void SwapButtonIcon(bool isLoadingState) => (m_loadingIcon.Node.ActiveSelf, m_refreshIcon.Node.ActiveSelf) = (isLoadingState, !isLoadingState);

    void StartRotateIcon()
    {
        StopRotateIcon();
        // A killed tween leaves the icon at whatever angle it had reached, so each turn starts
        // upright.
        m_loadingIcon.Node.LocalRotation = Quaternion.Identity;
        // Each loop adds a full turn in one second at constant speed, so the icon spins without a
        // visible seam. The id is what lets StopRotateIcon find the tween.
        m_loadingIcon.Node.LocalRotateTo(new(0, 0, -360), 1, RotateMode.AddInLocal).SetEase(TweenEase.Linear).SetLoops(-1, LoopKind.Continue).SetId(this);
    }

    void StopRotateIcon() => Tweens.Kill(this);
}
