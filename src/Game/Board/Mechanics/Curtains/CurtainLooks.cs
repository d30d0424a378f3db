/*
 * Makes the pieces from which curtain templates are put together, so that different curtains share
 * their look. Each method returns a node, and parts that a widget must drive later come back
 * through out parameters for the template to store. Root also ties the widget to the palette
 * binder that picks its set of measures.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Board;

/// <summary>What curtains are made of, on the board and where they are explained.</summary>
static class CurtainLooks
{
    public static readonly Color Hollow = Color.White.WithAlpha(0.28f);

    public static Node Root(BaseWordCurtainWidget widget, params IEnumerable<Node> parts)
    {
        // Initialize updates the binders before it calls UpdateSize, so the choice is made when
        // the sizes are read. A palette without this entry means the custom measures.
        var sizes = new WordCurtainBoolBinder(widget, "default_curtain_size");
        widget.m_paletteBinders = [sizes];
        return new(widget.GetType().Name, tag: ManualLayoutItem.IgnoreLayoutTag, rect: UiRect.Box(264, 132))
        {
            widget, sizes, new MayCover("It hides a word until it is paid for."), parts,
        };
    }

    public static Node Plate() => Kit.Plate(UiRect.Fill(), Kit.Plum, Kit.PlumEdge, corner: 24);
    /// <summary>
    /// Stripes 0, 2 and 4 are plum and 1 and 3 lighter, so an odd count ends as it began.
    /// </summary>
    public static Node Stripe(UiRect rect, int index) => Kit.Box(rect, index % 2 == 0 ? Kit.Plum : Color.Hex("8977B6"), new Corners(0, 0, 18, 18));
    public static Node Rod() => Kit.Box(UiRect.Row(12, 4, left: -5, right: -5), Kit.PlumEdge, Corners.Round);

    /// <summary>
    /// The fill is clear and takes no taps. Its own canvas group lets the border fade while the
    /// rest stays.
    /// </summary>
    public static Node Border(UiRect rect, float corner, float width, out Shape border, out CanvasGroup group) => new("Border", rect: rect)
    {
        (group = new CanvasGroup()),
        (border = new Shape { Color = Color.Clear, Corners = corner, BorderWidth = width, BorderColor = Kit.Gold, RaycastTarget = false }),
    };

    /// <summary>Its parts stand side by side in its middle.</summary>
    public static Node Row(UiRect rect, out ManualLineLayoutGroup layout) => new("Row", rect: rect)
    {
        (layout = new HorizontalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center }),
    };

    /// <summary>A small lock on a dark disc.</summary>
    public static Node Locker(UiRect place, out LockerWidget locker, out Graphic picture)
    {
        locker = new LockerTemplate().Create();
        (locker.Rect.SizeDelta, picture) = (new Vector2(30), locker.m_images[0].Image);
        picture.Color = Kit.CardColor;
        // Negative margins let the disc reach 7 beyond its parent on each side.
        var disc = Kit.Box(UiRect.Fill(-7, -7, -7, -7), Kit.PlumEdge, Corners.Round);
        locker.m_rectTransform.Node.Add(disc);
        // Added last, it would cover the lock, so it goes to the back.
        disc.MoveFirst();
        return new("Lock", rect: place) { locker.Node };
    }

    public static Node Tap(out Button button) => new("Tap", rect: UiRect.Fill())
    {
        new TouchArea(),
        (button = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) }),
    };
}
