using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Duels;

/// <summary>The first opponent calls the player out. The run begins when this is shown.</summary>
public sealed class DuelTowersStartNotificationPanel : EventStartNotificationPanel
{
    internal const float Place = 220;

    [Wired] internal EventTimerWidget m_timerWidget = null!;
    [Wired] internal DuelTowersAuthorIconWidget m_authorIconWidget = null!;
    [Wired] internal Node m_playerRoot = null!, m_vsRoot = null!;

    [Inject] DuelTowersEventBundleProvider Bundles { get; set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        var run = Announce();
        base.ShowPanel(showInstant);
        if (run is not { } data)
        {
            OnCloseClick();
            return;
        }
        m_timerWidget.Initialize(data);
        m_authorIconWidget.Initialize(Bundles.GetCurrentBundleIconId());
        PlayShowAnimation();
    }

    public override void HidePanel(bool hideInstant)
    {
        Tweens.Kill(this);
        base.HidePanel(hideInstant);
    }

    protected override void OnGoClick()
    {
        var towers = new BaseEventPanelData(Data!.EventName, Data.EventId);
        Panels.ForceShow(Panels.GetStackData(EEventResourcesType.EventPanel, towers, DuelTowersConstants.EventPanelPriority));
        base.OnGoClick();
    }

    void PlayShowAnimation()
    {
        const float Delay = 0.1f, SlideTime = 0.35f;
        var opponent = m_authorIconWidget.Node;
        new Sequence(this)
            .Insert(Delay, m_playerRoot.Rect!.MoveXTo(-Place, SlideTime).SetEase(TweenEase.OutCubic))
            .Insert(Delay, opponent.Rect!.MoveXTo(Place, SlideTime).SetEase(TweenEase.OutCubic))
            .Insert(SlideTime, m_playerRoot.Swell(1.08f)).Insert(SlideTime, opponent.Swell(1.08f))
            .Insert(SlideTime, m_vsRoot.DOScale(Kit.PopIn())).Insert(SlideTime, m_vsRoot.PunchRotation(new(0, 0, 25), 0.6f, vibrato: 5));
    }
}
