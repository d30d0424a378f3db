using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>A small card on the menu, with the faces that take turns on it.</summary>
static class PictureClueMenuTemplate
{
    const float Width = 320, Side = 20;

    public static PictureClueMenuWidget Create()
    {
        var hand = new PictureCluesTutorialHandWidget { m_handController = new TutorialHandTemplate().Create() };
        var start = new PictureClueModeStartButtonWidget
        {
            m_levelMode = ELevelMode.PictureClues, m_levelNumberKey = "pictures.level", m_showAtStart = false, m_tutorialHandWidget = hand,
            m_place = new() { PreferredWidth = Width, IgnoresLayout = true },
        };
        start.m_buttonRoot = Kit.Card(UiRect.Fill(),
            Icon("picture", Kit.BlueEdge),
            Kit.Text("", 36, out start.m_levelNumberText, FontWeight.Bold, rect: UiRect.Row(50, -110, left: Side, right: Side)).OneLine(),
            Kit.Text("", 34, out start.m_playText, color: Kit.SoftInk, rect: UiRect.Row(46, -152, left: Side, right: Side)).OneLine());
        start.m_buttonRoot.Add(start.m_targetButton = new Button { Transition = ControlTransition.None });
        start.m_buttonRoot.Add(new TutorialTarget { m_tutorialID = PicturesLessonTemplate.Id, m_uniqueID = PicturesLessonTemplate.Button });
        start.m_buttonRoot.Lit(Kit.CardCorner);
        start.m_lockedRoot = Kit.Card(UiRect.Fill(),
            Icon("picture", Kit.IdleText),
            Kit.Text("", 30, out start.m_lockedText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(96, -108, left: Side, right: Side)));
        start.m_buttonRoot.ActiveSelf = start.m_lockedRoot.ActiveSelf = false;

        var widget = new PictureClueMenuWidget { m_startButtonWidget = start };
        _ = new Node("Pictures", rect: UiRect.Box(Width, MenuCard.Height))
        {
            widget, start, start.m_place, hand, start.m_buttonRoot, start.m_lockedRoot, NoLevels(start.m_noLevelsRootBaseWidget = new NoPictureCluesLevelsRootWidget()),
            hand.m_handController.Node,
        };
        return widget;
    }

    static Node NoLevels(NoLevelsRootBaseWidget widget)
    {
        var (refresh, loading) = (Kit.Icon("restart", UiRect.Box(56, 56), Kit.Teal), Kit.Icon("restart", UiRect.Box(56, 56), Kit.Teal));
        (widget.m_refreshIcon, widget.m_loadingIcon) = (refresh.GetComponent<Graphic>()!, loading.GetComponent<Graphic>()!);
        return new("NoLevels", active: false, rect: UiRect.Fill())
        {
            widget,
            (widget.m_canvasGroup = new CanvasGroup()),
            Kit.Card(UiRect.Fill(),
                Kit.PlainButton(UiRect.Box(90, 90, 0, -14, Anchor.Top), out _, refresh, loading).With(out widget.m_refreshButtonWidget),
                Kit.Text("", 28, out widget.m_titleText, FontWeight.Bold, rect: UiRect.Row(90, -108, left: Side, right: Side)).WithEvenLines()),
        };
    }

    static Node Icon(string name, Color color) => Kit.Icon(name, UiRect.Box(76, 76, 0, -28, Anchor.Top), color);
}
