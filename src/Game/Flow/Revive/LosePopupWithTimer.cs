using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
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

    Sequence? m_timerSequence;

    protected override bool ShowGiveUpButtonAtStart => false;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_closeButton.AddListener(() => OnPopupAction(RevivePopupAction.Home));
        m_sureButton.AddListener(OnGiveUpButtonClick);
        m_sureButton.SetText(GiveUpText);
        FadeIn(m_sureButtonFadeGroup, m_fadeInParameters);
        m_headerText.Color = m_headerText.Color.WithAlpha(0);
        StartTimer(Math.Max(m_remoteConfig.ReviveRemoteData.ReviveTimerSeconds, 1));
    }

    public override void HidePanel(bool hideInstant)
    {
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
        PlayChangeTimerCounter(seconds, m_firstTickBounceDelay);
        var timer = m_timerSequence = new Sequence(this).AppendPause(1).Append(() => PlayChangeTimerCounter(--seconds, 0));
        timer.SetLoops(seconds).OnUpdate(() => m_timerProgressSource.FillAmount = 1 - (float)timer.ElapsedShare).OnComplete(OnTimerFinished);
    }

    void PlayChangeTimerCounter(int count, float delay)
    {
        if (count <= LastSeconds) m_timerText.DOBlink(m_tickBlinkParameters).SetId(this);
        new Sequence(this).AppendPause(delay)
            .Append(m_timerText.Node.DOScale(m_counterDownParameters)).Join(m_timerKnob.DOAnchorPos(m_knobDownParameters))
            .Append(() =>
            {
                ShowCount(count);
                m_waveSource.Node.DOScale(m_waveScaleParameters, reset: true).SetId(this);
                m_waveSource.DOFade(m_waveFadeParameters, reset: true).SetId(this);
            })
            .Append(m_timerText.Node.DOScale(m_counterUpParameters)).Join(m_timerKnob.DOAnchorPos(m_knobUpParameters));
        if (count <= LastSeconds) m_vibrationController.PlayVibration(VibrationTrigger.ReviveTimerValue0 - count);
    }

    void ShowCount(int count) => m_timerText.SetText(count.ToString(CultureInfo.InvariantCulture));

    void OnTimerFinished()
    {
        m_timerSequence = null;
        if (m_remoteConfig.ReviveRemoteData.UseHonestRevive) OnPopupAction(RevivePopupAction.GiveUp);
        else ShowDishonestRevive();
        m_reviveAnalytics.IsTimerActive = false;
    }

    void ShowDishonestRevive()
    {
        m_reviveAnalytics.SendPopupAction(RevivePopupType.Timer, "time_is_up");
        FadeIn(m_giveUpFadeGroup, m_showGiveUpParameters);
        m_sessionBoosters.ActiveSelf = !m_skipItReviveButton.Node.ActiveSelf;
        new Sequence(this)
            .Append(m_timerRoot.Node.DOScale(m_hideTimerScaleParameters))
            .Append(() => m_sureButton.Node.ActiveSelf = false)
            .Append(m_popupQuestionSource.DOFade(m_fadeOutParameters))
            .Append(m_headerText.DOFade(m_fadeInParameters));
    }
}

sealed class LosePopupWithTimerTemplate : Template<LosePopupWithTimer>
{
    protected override Node Build(LosePopupWithTimer popup)
    {
        var badge = Kit.Badge("cross-bold", Kit.Coral);
        badge.Add(Stopwatch(popup));
        popup.m_sessionBoosters = SessionBoosterWidget.Create(UiRect.Box(0, 96, 0, -180, Anchor.Top), isInLevel: true);
        popup.m_sessionBoosters.ActiveSelf = false;
        var root = popup.Build(badge,
        [
            new Node("Title", rect: UiRect.Box(100, 90))
            {
                popup.BuildHeader(UiRect.Fill()), Kit.Text("revive.go_on", 64, out popup.m_popupQuestionSource, FontWeight.ExtraBold).OneLine(),
            },
            .. popup.BuildStakes("revive.note"),
            .. popup.BuildOffers(),
            new Node("Decline", rect: UiRect.Box(100, 150))
            {
                RevivePopup.BuildDecline(out popup.m_sureButton, out popup.m_sureButtonFadeGroup, UiRect.Fill()),
                RevivePopup.BuildDecline(out popup.m_giveUpButton, out popup.m_giveUpFadeGroup, UiRect.Fill()),
            },
            Kit.TextButton("play.leave_to_menu", out _).With(out popup.m_closeButton),
        ]);
        root.Add(popup.m_sessionBoosters);
        return root;
    }

    /// <summary>It lies over the badge.</summary>
    static Node Stopwatch(LosePopupWithTimer popup)
    {
        var wave = Disc(240, Kit.Coral.WithAlpha(0));
        popup.m_waveSource = wave.GetComponent<Graphic>()!;
        popup.m_timerProgressSource = new Image(Resources.Load<Sprite>("dot"))
        {
            Color = Kit.Coral, Type = ImageType.Filled, FillMethod = FillMethod.Radial360, FillOrigin = 2, FillsClockwise = false, RaycastTarget = false,
        };
        return new("Stopwatch", rect: popup.m_timerRoot = UiRect.Box(240, 240))
        {
            wave,
            new Node("Knob", rect: popup.m_timerKnob = UiRect.Fill()) { Kit.Box(UiRect.Box(64, 50, 0, 122), Kit.Coral, 14) },
            Disc(242, Kit.CardColor),
            Disc(204, Kit.Track),
            new Node("Time", rect: UiRect.Box(223, 223)) { popup.m_timerProgressSource },
            Disc(156, Kit.CardColor),
            Kit.Text("", 96, out popup.m_timerText, FontWeight.ExtraBold),
        };

        static Node Disc(float size, Color color) => Kit.Box(UiRect.Box(size, size), color, Corners.Round);
    }
}
