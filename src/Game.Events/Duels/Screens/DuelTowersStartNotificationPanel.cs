using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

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
    [Inject] IEventModule EventModule { get; set; } = null!;
    [Inject] EventsStorageModel Storage { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        var (eventName, eventId) = (Data!.EventName, Data.EventId);
        if (!Events.IsEventStartedById(eventId)) EventModule.StartEvent(eventId);
        base.ShowPanel(showInstant);
        if (Events.GetEventById(eventId) is not { } data)
        {
            // It was dropped while this panel waited for its turn.
            OnCloseClick();
            return;
        }
        m_timerWidget.Initialize(data);
        m_authorIconWidget.Initialize(Bundles.GetCurrentBundleIconId());
        PlayShowAnimation();
        if (Storage.Data.StartedEventNamesList.Contains(eventName)) return;

        m_closeButton.Node.ActiveSelf = false;
        Storage.Data.StartedEventNamesList.Add(eventName);
        Storage.Save();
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

sealed class DuelTowersStartNotificationPanelTemplate : Template<DuelTowersStartNotificationPanel>
{
    protected override Node Build(DuelTowersStartNotificationPanel panel)
    {
        const float Outside = 2.4f * DuelTowersStartNotificationPanel.Place;
        var stage = EventKit.Stage(UiRect.Box(100, 340),
            panel.m_playerRoot = DuelKit.Player(UiRect.Box(240, 240, -Outside)),
            (panel.m_authorIconWidget = new()).Build(UiRect.Box(240, 240, Outside)),
            panel.m_vsRoot = DuelKit.Versus(UiRect.Box(150, 150), out _).Shrunk());
        stage.Add(new RectMask());
        return Kit.Popup(panel,
            Kit.Text("event.new", 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 44)),
            Kit.Title("duel.title"),
            stage,
            EventKit.Timer(UiRect.Box(100, 50), out panel.m_timerWidget),
            Kit.Message(out panel.m_noteText, size: 40),
            Kit.MainButton("event.have_a_look", out _).With(out panel.m_goButton),
            EventKit.CloseCross(out panel.m_closeButton)).AboveEventPanels(panel);
    }
}
