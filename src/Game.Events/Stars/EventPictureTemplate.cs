/*
 * Builds the square in which a line picture is drawn and fills the fields of its widget. Two
 * layers of the same size lie on a night sky: one for the line and its points, one for the
 * finished illustration with its name. The finished layer starts unseen, and the widget later
 * fades from one to the other.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Stars;

sealed class EventPictureTemplate : Template<EventPictureWidget>
{
    /// <summary>
    /// Panels use it to reserve the height. The widget scales its points by the real height of its
    /// rect, so they follow a change here.
    /// </summary>
    public const float Size = 780;
    const float Corner = 36;

    protected override Node Build(EventPictureWidget widget) => new("LinePicture", rect: UiRect.Box(Size, Size))
    {
        widget,
        new Shape { Sprite = Resources.Load<Sprite>("night-sky"), Corners = Corner, RaycastTarget = false },
        new Node("Unfinished", rect: UiRect.Fill())
        {
            (widget.m_unCompletedRoot = new CanvasGroup()),
            new Node("Line", rect: UiRect.Fill()) { (widget.m_uiLine = new UILine { Color = Kit.Gold, Width = 8, RaycastTarget = false }) },
        },
        new Node("Finished", rect: UiRect.Fill())
        {
            (widget.m_completedRoot = new CanvasGroup { Alpha = 0 }),
            EventIllustrationLoaderWidget.Create(UiRect.Fill(), Corner, out widget.m_illustration),
            Kit.Text("", 44, out widget.m_nameText, FontWeight.Bold, Kit.CardColor, UiRect.Row(70, -24)),
        },
    };
}
