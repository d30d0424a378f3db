using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>A small button on the menu, and the two plates that take turns with it.</summary>
static class PictureClueMenuTemplate
{
    const float Left = 132, Right = 36;

    public static PictureClueMenuWidget Create()
    {
        var hand = new PictureCluesTutorialHandWidget { m_handController = new TutorialHandTemplate().Create() };
        var start = new PictureClueModeStartButtonWidget
        {
            m_levelMode = ELevelMode.PictureClues, m_levelNumberKey = "pictures.level", m_showAtStart = false, m_tutorialHandWidget = hand,
        };
        start.m_buttonRoot = Kit.RaisedButton(UiRect.Fill(), Kit.BlueEdge, Color.Hex("436B8C"), out start.m_targetButton,
            Icon("picture", Color.White),
            Line(42, out start.m_levelNumberText, FontWeight.Bold, Color.White, 20),
            Line(30, out start.m_playText, FontWeight.SemiBold, Color.White, -26));
        start.m_buttonRoot.Add(new TutorialTarget { m_tutorialID = PicturesLessonTemplate.Id, m_uniqueID = PicturesLessonTemplate.Button });
        start.m_lockedRoot = Kit.Pill(UiRect.Fill(), Icon("picture", Kit.IdleText), Note(out start.m_lockedText));
        start.m_buttonRoot.ActiveSelf = start.m_lockedRoot.ActiveSelf = false;

        var widget = new PictureClueMenuWidget { m_startButtonWidget = start };
        _ = new Node("Pictures", rect: UiRect.Box(440, 124, 0, 875, Anchor.Bottom))
        {
            widget, start, hand, start.m_buttonRoot, start.m_lockedRoot, NoLevels(start.m_noLevelsRootBaseWidget = new NoPictureCluesLevelsRootWidget()),
            hand.m_handController.Node,
        };
        return widget;
    }

    static Node NoLevels(NoLevelsRootBaseWidget widget)
    {
        var (refresh, loading) = (Kit.Icon("restart", UiRect.Box(56, 56), Kit.Teal), Kit.Icon("restart", UiRect.Box(56, 56), Kit.Teal));
        (widget.m_refreshIcon, widget.m_loadingIcon) = (refresh.GetComponent<Graphic>()!, loading.GetComponent<Graphic>()!);
        return new("NoLevels", active: false, rect: UiRect.Fill(left: -220, right: -220))
        {
            widget,
            (widget.m_canvasGroup = new CanvasGroup()),
            Kit.Pill(UiRect.Fill(),
                Kit.PlainButton(UiRect.Box(100, 100, 14, anchor: Anchor.Left), out _, refresh, loading).With(out widget.m_refreshButtonWidget),
                Line(34, out widget.m_titleText, FontWeight.Bold, Kit.Ink, 20),
                Line(28, out widget.m_descriptionText, FontWeight.Regular, Kit.SoftInk, -24)),
        };
    }

    static Node Icon(string name, Color color) => Kit.Icon(name, UiRect.Box(68, 68, 42, anchor: Anchor.Left), color);

    static Node Note(out Glyphora label) =>
        Kit.Text("", 28, out label, FontWeight.SemiBold, Kit.SoftInk, UiRect.Fill(left: Left, right: Right), HorizontalAlignment.Left);

    static Node Line(float size, out Glyphora label, FontWeight weight, Color color, float y) =>
        Kit.Text("", size, out label, weight, color, UiRect.Row(56, y, 0.5f, Left, Right), HorizontalAlignment.Left).OneLine();
}
