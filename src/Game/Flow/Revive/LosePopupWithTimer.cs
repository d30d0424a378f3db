/*
 * Runs the stopwatch of a timed offer and decides what becomes of the offer at zero. Initialize
 * starts a looping sequence with one tick a second, each of which bounces the number and the knob.
 * OnUpdate pauses that sequence while the close button is out of reach. At the end the popup
 * either answers GiveUp by itself or changes into an offer without a clock. The IsTimerActive flag
 * in the analytics, which the revive controller reads too, is set for as long as the time runs.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;
using static Zarnock.Game.Board.TweenSets;

namespace Zarnock.Game.Flow;

/// <summary>An offer under a stopwatch. When that has run down, an honest one is over; the other kind stays, as a plain offer.</summary>
public sealed class LosePopupWithTimer : RevivePopup
{
    /// <summary>From so many seconds on, each is felt.</summary>
    const int LastSeconds = 2;

    /// <summary>Declines while the time runs.</summary>
    [Wired] internal UIButtonWidget m_sureButton = null!;
    /// <summary>
    /// Leads home, and also serves OnUpdate as the sign that nothing covers the popup.
    /// </summary>
    [Wired] internal UIButtonWidget m_closeButton = null!;
    [Wired] internal CanvasGroup m_sureButtonFadeGroup = null!;
    [Wired] internal UiRect m_timerRoot = null!, m_timerKnob = null!;
    [Wired] internal Image m_timerProgressSource = null!;
    [Wired] internal Graphic m_waveSource = null!;
    [Wired] internal Glyphora m_timerText = null!, m_popupQuestionSource = null!;
    /// <summary>What else runs in the level. It comes when the time is up, unless tickets can pay.</summary>
    [Wired] internal Node m_sessionBoosters = null!;
    internal float m_firstTickBounceDelay = 0.5f;
    internal TweenScaleParameters m_counterDownParameters = Scale(1, 0.7f, 0.08f), m_counterUpParameters = Scale(0.7f, 1, 0.2f, TweenEase.OutBack);
    internal TweenAnchorMoveParameters m_knobDownParameters = MoveY(0, -10, 0.08f), m_knobUpParameters = MoveY(-10, 0, 0.2f);
    internal TweenBlinkParameters m_tickBlinkParameters = new() { StartParameters = Tint(Kit.Ink, Kit.Coral, 0.1f), EndParameters = Tint(Kit.Coral, Kit.Ink, 0.6f) };
    internal TweenScaleParameters m_waveScaleParameters = Scale(1, 1.45f, 0.5f), m_hideTimerScaleParameters = Scale(1, 0, 0.3f, TweenEase.InBack);
    internal TweenFadeParameters m_waveFadeParameters = Fade(0.4f, 0, 0.5f), m_fadeOutParameters = Fade(1, 0, 0.2f), m_fadeInParameters = Fade(0, 1, 0.2f);

    [Inject] readonly ReviveRemoteConfig m_remoteConfig = null!;
    [Inject] readonly VibrationController m_vibrationController = null!;
    [Inject] readonly ReviveAnalytics m_reviveAnalytics = null!;

    /// <summary>
    /// Set only while the countdown runs; null tells OnUpdate that there is nothing to pause.
    /// </summary>
    Sequence? m_timerSequence;

    /// <summary>
    /// Until the time is up m_sureButton does the declining; ShowDishonestRevive fades the usual
    /// button in.
    /// </summary>
    protected override bool ShowGiveUpButtonAtStart => false;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_closeButton.AddListener(() => OnPopupAction(RevivePopupAction.Home));
        m_sureButton.AddListener(OnGiveUpButtonClick);
        m_sureButton.SetText(GiveUpText);
        FadeIn(m_sureButtonFadeGroup, m_fadeInParameters);
        // The question stands in the header's place at first; the header fades in when the time is
        // up.
        m_headerText.Color = m_headerText.Color.WithAlpha(0);
        // At least one second, so that a setting of 0 or less still gives the sequence one loop.
        StartTimer(Math.Max(m_remoteConfig.ReviveRemoteData.ReviveTimerSeconds, 1));
    }

    public override void HidePanel(bool hideInstant)
    {
        // The player may answer before the time is up, and then OnTimerFinished never gets to
        // clear the flag.
        m_reviveAnalytics.IsTimerActive = false;
        base.HidePanel(hideInstant);
    }

    /// <summary>The time stands still under a video or the shop: the player is on the way to saying yes.</summary>
    protected override void OnUpdate()
    {
        if (m_timerSequence is not { } timer) return;
        if (m_closeButton.IsWithinReach()) timer.Resume();
        else timer.Pause();
    }

    void StartTimer(int seconds)
    {
        m_reviveAnalytics.IsTimerActive = true;
        ShowCount(seconds);
        // This first bounce leaves the number as it is: from 10, it shows 10 again after half a
        // second, and the first loop then turns it to 9.
        PlayChangeTimerCounter(seconds, m_firstTickBounceDelay);
        // From 3, the ticks after one, two and three seconds show 2, 1 and 0. The callback lowers
        // the same variable that SetLoops reads below, but no tick has run by then, so the loops
        // number the full 3.
        var timer = m_timerSequence = new Sequence(this).AppendPause(1).Append(() => PlayChangeTimerCounter(--seconds, 0));
        // The ring empties as time passes: at a share of 0.25 it is three quarters full.
        timer.SetLoops(seconds).OnUpdate(() => m_timerProgressSource.FillAmount = 1 - (float)timer.ElapsedShare).OnComplete(OnTimerFinished);
    }

    void PlayChangeTimerCounter(int count, float delay)
    {
        if (count <= LastSeconds) m_timerText.DOBlink(m_tickBlinkParameters).SetId(this);
        new Sequence(this).AppendPause(delay)
            .Append(m_timerText.Node.DOScale(m_counterDownParameters)).Join(m_timerKnob.DOAnchorPos(m_knobDownParameters))
            .Append(() =>
            {
                // The number changes while it is at its smallest, between the shrinking and the
                // growing, and the wave starts at that moment.
                ShowCount(count);
                m_waveSource.Node.DOScale(m_waveScaleParameters, reset: true).SetId(this);
                m_waveSource.DOFade(m_waveFadeParameters, reset: true).SetId(this);
            })
            .Append(m_timerText.Node.DOScale(m_counterUpParameters)).Join(m_timerKnob.DOAnchorPos(m_knobUpParameters));
        // Counts 0, 1 and 2 take ReviveTimerValue0 and the enum values one and two below it, so
        // those members must stay next to each other in this order.
        if (count <= LastSeconds) m_vibrationController.PlayVibration(VibrationTrigger.ReviveTimerValue0 - count);
    }

    void ShowCount(int count) => m_timerText.SetText(count.ToString(CultureInfo.InvariantCulture));

    void OnTimerFinished()
    {
        // From here on OnUpdate must not resume or pause the finished sequence.
        m_timerSequence = null;
        // An honest offer leaves before its last tick has turned the number.
        ShowCount(0);
        // The answer is handled while IsTimerActive is still set, because the controller chooses
        // its report by that flag. Clearing it first would change the report.
        if (m_remoteConfig.ReviveRemoteData.UseHonestRevive) OnPopupAction(RevivePopupAction.GiveUp);
        else ShowDishonestRevive();
        m_reviveAnalytics.IsTimerActive = false;
    }

    void ShowDishonestRevive()
    {
        m_reviveAnalytics.SendPopupAction(RevivePopupType.Timer, "time_is_up");
        FadeIn(m_giveUpFadeGroup, m_showGiveUpParameters);
        // Boosters and the ticket button are never offered together here.
        m_sessionBoosters.ActiveSelf = !m_skipItReviveButton.Node.ActiveSelf;
        // With the default parameters this takes 0.7 seconds: 0.3 for the stopwatch to shrink,
        // then 0.2 each for the question to go and the header to come. The first decline button
        // disappears once the stopwatch is gone.
        new Sequence(this)
            .Append(m_timerRoot.Node.DOScale(m_hideTimerScaleParameters))
            .Append(() => m_sureButton.Node.ActiveSelf = false)
            .Append(m_popupQuestionSource.DOFade(m_fadeOutParameters))
            .Append(m_headerText.DOFade(m_fadeInParameters));
    }
}
