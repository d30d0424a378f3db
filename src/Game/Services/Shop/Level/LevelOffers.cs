/*
 * Builds the nodes of a level's offers and wires their components together. Create makes the hint
 * offer at the bottom right and fills the fields of the promotion controller it is given, so it
 * has to run before that controller's Initialize, which does nothing without a button. Lasting
 * makes a row at the bottom left with the pass and the session booster. The smaller methods build
 * the parts and hand references back through fields.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>What is offered above a level's keyboard: hints beside the hint button. The button that explains the game keeps its place, whatever is on sale.</summary>
static class LevelOffers
{
    /// <summary>
    /// Create and Lasting share both numbers, which keeps the two groups level with each other.
    /// </summary>
    const float Height = 112, Bottom = 600;

    public static Node Create(InAppHintPromotionController promotion) => Hints(promotion, UiRect.Box(250, Height, -226, Bottom, Anchor.BottomRight));

    /// <summary>Between the button that explains the game and the hints: what the player has for a while.</summary>
    public static Node Lasting() => new("Lasting", rect: UiRect.Box(0, Height, 172, Bottom, Anchor.BottomLeft))
    {
        new RowLayout { Spacing = 20 },
        Pass(UiRect.Box(Height, Height)),
        SessionBoosterWidget.Create(UiRect.Box(0, Height, anchor: Anchor.BottomLeft), isInLevel: true),
    };

    static Node Pass(UiRect rect)
    {
        var button = Kit.IconButton("anchor", rect, out _).With<VipSubscriptionButtonInGameWidget>(out var widget);
        widget.m_showAtStart = false;
        // The mark is centred 10 units inside the top right corner. Being 44 wide, it reaches 22
        // from its centre and so juts out 12 past both edges.
        button.Add(widget.m_onMark = Kit.Box(UiRect.Box(44, 44, -10, -10, Anchor.TopRight, Anchor.Center), Kit.Teal, Corners.Round,
            Kit.Icon("check", UiRect.Box(28, 28), Color.White)));
        return button;
    }

    static Node Hints(InAppHintPromotionController promotion, UiRect rect)
    {
        var face = new Shape { Color = Kit.CardColor, Corners = 36, EdgeColor = Kit.Ink.WithAlpha(0.1f), EdgeHeight = 4, RaycastTarget = false };
        // The button is handed to the promotion here, and its remaining fields are filled while
        // the tree below is built.
        var offer = promotion.m_hintOfferButtonWidget = new() { m_targetButton = new Button { Transition = ControlTransition.None, Navigation = default }, m_showAtStart = false };
        // The node starts inactive and waits for the widget's UpdateStock, so nothing is seen
        // before a product has been chosen and found in stock.
        var button = new Node("Hints", active: false, rect: UiRect.Fill())
        {
            new TouchArea(), offer.m_targetButton, offer, new ButtonLook(offer.m_targetButton, face, ground: null),
            new Node("Face", rect: UiRect.Fill())
            {
                face,
                Kit.Text("", 38, out offer.m_countText, FontWeight.ExtraBold, rect: UiRect.Fill(left: 108, right: 14, bottom: 44)).OneLine(),
                Kit.Text("", 36, out offer.m_priceText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Fill(left: 108, right: 14, top: 50)).OneLine(),
            },
            // Not on the face, which would grey a picture to a blot.
            new Node("Picture", rect: UiRect.Box(88, 88, 62, anchor: Anchor.Left, pivot: Anchor.Center))
            {
                (offer.m_iconImage = new Image { PreservesAspect = true, RaycastTarget = false }),
            },
            SaleLabel(offer.m_saleLabel = new()),
            new Node("Glow", rect: UiRect.Fill()) { (offer.m_glowImage = new Shape { Color = Kit.Gold, Corners = 36, RaycastTarget = false, Enabled = false }) },
        };
        // The group controller stands on the outer node, not on the button. The button's node is
        // switched off with the offer, and a controller on it would lose the subscriptions that
        // bring the offer back.
        return new("HintOffer", rect: rect) { new InAppGroupController { m_hintButton = offer }, button, Spark(promotion.m_lineMoverController = new()) };
    }

    static Node SaleLabel(InAppHintOfferLabelAnimation animation)
    {
        // The steps are set before the label is first active, because the animation reads them
        // when it is enabled. It waits 4 seconds, tilts to 6 degrees, then to -6, then back to 0
        // in 0.3 seconds each; ending upright lets the endless loop start over without a jump.
        animation.m_saleRotationParameters = [Sway(6, delay: 4), Sway(-6), Sway(0)];
        return new("Sale", active: false, rect: UiRect.Box(150, 46, 0, 18, Anchor.Top, Anchor.Center))
        {
            animation, new Shape { Color = Kit.CoralInk, Corners = Corners.Round, RaycastTarget = false }, Kit.ButtonText("shop.sale", size: 28),
        };

        static TweenRotationParameters Sway(float angle, float delay = 0) => new TweenRotationParameters { Rotation = new(0, 0, angle) }.Lasting(0.3f, TweenEase.InOutSine, delay);
    }

    /// <summary>It comes in from the side, along the keyboard, where it crosses no letter.</summary>
    static Node Spark(LineMoverController mover)
    {
        // The way starts 800 units to the left and ends at the node's own origin. The promotion
        // controller changes the price only when this animation is complete.
        var line = new UILine { Enabled = false, Points = [new(-800, 20), new(-500, 60), new(-220, 50), new(0, 0)] };
        (mover.m_lines, mover.m_moveSpeed, mover.m_moveTransform) = ([line], 900, Kit.Icon("spark", UiRect.Box(64, 64), Kit.Gold));
        // The spark stays hidden until the mover needs it.
        mover.m_moveTransform.ActiveSelf = false;
        return new("Way", rect: UiRect.Box(0, 0)) { mover, line, mover.m_moveTransform };
    }
}
