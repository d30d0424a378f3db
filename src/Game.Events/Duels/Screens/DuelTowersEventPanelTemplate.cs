/*
 * Builds the node tree of the duel event's screen and fills the panel's fields on the way. Build
 * makes the buttons and the mode widget first, because they have to be linked to each other before
 * they are listed as children of the root. Sky adds the scrolled area between header and footer
 * and hands the spawner widget its clouds.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

sealed class DuelTowersEventPanelTemplate : Template<DuelTowersEventPanel>
{
    /// <summary>
    /// Sky keeps its frame clear of both. The progress bar is placed from Footer too, at 480 - 110
    /// = 370 from the bottom, so it moves along when Footer is changed.
    /// </summary>
    const float Header = 400, Footer = 480;

    /// <summary>
    /// Start and claim share this place, so just one of them should be active at a time.
    /// </summary>
    static UiRect Way => UiRect.Box(780, 190, 0, 210, Anchor.Bottom, Anchor.Center);

    protected override Node Build(DuelTowersEventPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.ScreenOrder);
        // Has to exist before the next line, which writes the start button into it.
        var way = panel.m_duelTowersEventModeWidget = new();
        var duel = Kit.MainButton(Way, out panel.m_defaultButton, Kit.ButtonText("duel.start", size: 66)).With(out way.m_startButtonWidget);
        var claim = Kit.SecondButton(Way, out _, Kit.ButtonText("duel.claim", size: 66)).With(out panel.m_claimRewardButton);
        var close = Kit.IconButton("cross", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out var cross).With(out panel.m_closeButton);
        duel.Add(way);
        duel.Add(EndlessMenuPanelTemplate.Badge(out way.m_levelModeContainer));
        close.Add(new BackKey(cross));
        // It lies exactly on the start button, so the screen begins with start alone.
        claim.ActiveSelf = false;
        return new("DuelTowersEventPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Skyline(100, Kit.Teal.WithAlpha(0.09f)),
            (panel.m_title = Kit.Text("duel.title", 76, FontWeight.ExtraBold, rect: UiRect.Row(104, -200, left: 60, right: 60)).OneLine()),
            EventKit.Timer(UiRect.Row(56, -310), out panel.m_eventTimerWidget),
            Sky(panel),
            (panel.m_progressBarWidget = new()).Build(UiRect.Box(780, 60, 0, Footer - 110, Anchor.Bottom)),
            duel,
            claim,
            Kit.IconButton("question", UiRect.Box(96, 96, -156, -56, Anchor.TopRight), out _).With(out panel.m_infoButton),
            close,
        };
    }

    static Node Sky(DuelTowersEventPanel panel)
    {
        // The same rect goes to the panel, to the ScrollRect and to the Towers node, so what is
        // scrolled is the node that holds the towers. It starts with a height of 0, and nothing in
        // this template gives it more.
        var content = panel.m_scrollContentTransform = UiRect.Row(0, anchor: 0);
        // These are functions, not nodes: a call builds a new cloud, so one entry can serve many
        // times. The x values change sides, -400, 420, -350, 360, so clouds taken in order stand
        // left and right by turns.
        panel.m_spawnerWidget = new() { m_tilesList = [() => Cloud(-400, 520), () => Cloud(420, 380), () => Cloud(-350, 460), () => Cloud(360, 560)] };
        return new("Sky", rect: UiRect.Fill(32, Footer, 32, Header))
        {
            new Shape { Color = Kit.Sky, Corners = Kit.CardCorner },
            new RectMask(),
            new ScrollRect { Content = content, Movement = ScrollMovement.Clamped },
            new Node("Towers", rect: content) { new Node("Clouds", rect: UiRect.Fill()) { panel.m_spawnerWidget } },
        };
    }

    /// <summary>At the top of so much empty sky.</summary>
    static Node Cloud(float x, float height) => new("Cloud", rect: UiRect.Box(300, height, x, 0, Anchor.Bottom))
    {
        Kit.Box(UiRect.Box(260, 64, 0, -150, Anchor.Top), Kit.PaleSky, Corners.Round),
        Kit.Box(UiRect.Box(140, 96, -20, -112, Anchor.Top), Kit.PaleSky, Corners.Round),
    };
}
