/*
 * Builds the node tree for one step of an offer chain and hands the widget the parts it needs to
 * reach later. Build makes the reward row, the video icon and the two lock icons first, because
 * the tree then places them. The widget's fields are filled along the way, through out parameters
 * and assignments inside the tree. The buttons, the locked plate, the waiting plate, the claimed
 * mark and the opening plate share one Place, so they lie over one another and have to be
 * switched, not moved.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

sealed class ChainOfferWidgetTemplate : Template<ChainOfferWidget>
{
    /// <summary>
    /// RewardX sets the offset of both the reward and the link, so the line between steps stays in
    /// one column with the rewards when it changes.
    /// </summary>
    const float Height = 206, RewardX = 150;

    static UiRect Place => UiRect.Box(380, 120, -40, anchor: Anchor.Right);

    protected override Node Build(ChainOfferWidget widget)
    {
        var reward = RewardTemplates.Row(UiRect.Box(0, 0, RewardX, anchor: Anchor.Left), out widget.m_rewardWidget);
        reward.Add(widget.m_rewardGroup = new CanvasGroup());
        widget.m_videoIcon = NoticeSign.Create(UiRect.Box(44, 44, 44, anchor: Anchor.Left));
        widget.m_videoIcon.Add(widget.m_watchedVideo = Kit.Icon("notice", UiRect.Box(44, 44), Kit.Gold));
        widget.m_watchedVideo.ActiveSelf = false;
        // Two lock icons are needed: this one belongs to the locked plate, the other to the
        // opening plate, where its sprite changes and it moves away.
        var closed = Kit.Icon("lock", UiRect.Box(60, 60), Kit.IdleText);
        closed.Add(widget.m_lockAnimation = new LockAnimation { m_lockScaleRoot = closed });
        var open = Kit.Icon("lock", UiRect.Box(60, 60), Kit.Ink);
        // The component takes the Image of the icon it is added to, so the icon must exist first.
        // The move waits 0.3 and lasts 0.5, so it is over 0.8 after it begins.
        open.Add(widget.m_lockComponent = new LockComponent
        {
            m_iconSource = open.GetComponent<Image>()!, m_unlockSprite = Resources.Load<Sprite>("lock-open"),
            m_lockMovementParameters = [new TweenAnchorMoveParameters { TargetPosition = new(20, -90) }.Lasting(0.5f, TweenEase.InQuad, delay: 0.3f)],
        });
        var locked = new Node("Locked", rect: Place)
        {
            new Shape { Color = Kit.Idle, Corners = Kit.ButtonCorner }, new Button { Transition = ControlTransition.None, Navigation = default }, closed,
        };
        // The link is Pitch − Height tall, just the gap that a row leaves before the next one. The
        // opening plate stands outside Faces, so the group in m_faces does not act on it.
        var step = new Node("Step", rect: UiRect.Row(Height))
        {
            widget,
            (widget.m_ground = new Shape { Color = Kit.Paper, Corners = Kit.CardCorner, BorderColor = Kit.Gold, RaycastTarget = false }),
            new Node("Link", rect: UiRect.Box(14, ChainOfferWidget.Pitch - Height, RewardX, 0, Anchor.BottomLeft, Anchor.Top))
            {
                (widget.m_chainLine = new Shape { Color = Kit.Line, RaycastTarget = false }),
                (widget.m_chainFill = new("Fill", rect: UiRect.Row(ChainOfferWidget.Pitch - Height)) { new Shape { Color = Kit.Teal, RaycastTarget = false } }),
            },
            reward,
            new Node("Faces", rect: UiRect.Fill())
            {
                (widget.m_faces = new CanvasGroup()),
                Kit.MainButton(Place, out _, Kit.ButtonText("offer.free")).With(out widget.m_freeButton),
                Kit.SecondButton(Place, out _, Kit.ButtonText(""), widget.m_videoIcon).With(out widget.m_paidButton),
                locked.With(out widget.m_lockedButton),
                (widget.m_waiting = Kit.Box(Place, Kit.Idle, Kit.ButtonCorner,
                    Kit.Icon("clock", UiRect.Box(52, 52, 50, anchor: Anchor.Left), Kit.SoftInk),
                    CountdownText.Create(46, Kit.Ink, UiRect.Fill(left: 100, right: 30), out widget.m_timer))),
                (widget.m_claimed = new("Claimed", rect: Place) { Kit.Box(UiRect.Box(96, 96), Kit.Teal, Corners.Round, Kit.Icon("check", UiRect.Box(56, 56), Color.White)) }),
            },
            (widget.m_opening = Kit.Box(Place, Kit.Idle, Kit.ButtonCorner, open)),
        };
        widget.m_opening.ActiveSelf = false;
        // A button is set from the start, so m_button is not null before a step's price is known.
        widget.m_button = widget.m_freeButton;
        return step;
    }
}
