/*
 * Builds the node trees of the bomb looks and hands their parts to the view contexts that animate
 * them. Waiting makes the look without a number and Counting the one with it; both put a body of
 * discs, picture and tick beside a frame under one root. The scroll marker reuses Counting. The
 * order of a body's children matters, as later ones lie over earlier ones.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

sealed class BombMarkerTemplate : Template<BombMarkerOnScrollView>
{
    protected override Node Build(BombMarkerOnScrollView marker)
    {
        // Counting needs a frame, but the marker has no cell to tint, so it gets a disc with alpha
        // 0.
        marker.m_context = BombLooks.Counting(BombLooks.Disc(56, Kit.Coral.WithAlpha(0)), Anchor.Center, out _);
        return new("BombMarker", rect: UiRect.Box(56, 56)) { marker, marker.m_context.Root.Node };
    }
}

static class BombLooks
{
    public static Graphic Frame(Color color) => Kit.Box(UiRect.Fill(3, 4, 3, 4), color, 14).GetComponent<Graphic>()!;
    public static Graphic Disc(float size, Color color) => Kit.Box(UiRect.Box(size, size), color, Corners.Round).GetComponent<Graphic>()!;

    public static InactiveBombViewContext Waiting(float size, string icon, Vector2 place)
    {
        // With a size of 52 the shadow is 60 wide and the circle 48, so the light shadow shows as
        // a rim around the ball.
        var (frame, shadow, picture, circle) = (Frame(Kit.SoftInk), Disc(size + 8, Kit.Paper), Picture(icon, size, Kit.SoftInk), Disc(size - 4, Kit.SoftInk));
        // The half-clear white disc pales the ball; it lies under the tick, which stays bright.
        var (done, cover) = (Tick(), Disc(size, Color.White.WithAlpha(0.45f)));
        var body = new Node("Body", rect: Body(place)) { shadow.Node, picture.Node, circle.Node, cover.Node, done.Node };
        frame.Color = frame.Color.WithAlpha(BombColors.FrameAlpha);
        return new()
        {
            Root = Look(frame, body), AlarmRoot = body.Rect!, FrameSource = frame, AlarmShadowSource = shadow, AlarmIconSource = picture,
            InnerCircleSource = circle, DoneIconSource = done, LightCover = cover,
        };
    }

    /// <summary>
    /// The caller supplies the frame, its alpha included, and gets the counter's rect back to move
    /// or scale it as a whole.
    /// </summary>
    public static ActiveBombViewContext Counting(Graphic frame, Vector2 place, out UiRect counterRoot)
    {
        const float Size = 52;
        var (shadow, picture, done, group) = (Disc(Size + 4, Kit.Paper), Picture("bomb", Size, Color.White), Tick(), new CanvasGroup());
        // The outline is 53 wide and the circle over it 45, so a ring of 4 stays visible all
        // round.
        var (outline, circle) = (Disc(Size + 1, BombColors.Body), Disc(Size - 7, BombColors.Body));
        // Wider than the ball and without wrapping, so a longer number runs on over the edge and
        // does not break into two lines.
        var counter = new Node("Counter", rect: counterRoot = UiRect.Box(80, 60)) { Kit.Text("", 30, out var text, FontWeight.ExtraBold, Color.White) };
        text.WordWrap = false;
        // The group sits on the body, so its alpha fades the ball, counter and tick but leaves the
        // frame alone.
        var body = new Node("Body", rect: Body(place)) { group, shadow.Node, picture.Node, outline.Node, circle.Node, counter, done.Node };
        return new()
        {
            Root = Look(frame, body), AlarmRoot = body.Rect!, FrameSource = frame, AlarmShadowSource = shadow, AlarmIconSource = picture,
            InnerCircleSource = circle, DoneIconSource = done, AlarmGroup = group, InnerCircleOutlineSource = outline, CounterSource = text,
        };
    }

    /// <summary>
    /// The centre pivot puts the middle of the body on the given anchor point, so scaling keeps it
    /// there.
    /// </summary>
    static UiRect Body(Vector2 place) => UiRect.Box(60, 60, anchor: place, pivot: Anchor.Center);
    /// <summary>
    /// Starts inactive: a look stays unseen until its root is switched on.
    /// </summary>
    static UiRect Look(Graphic frame, Node body) => new Node("Look", active: false, rect: UiRect.Fill()) { frame.Node, body }.Rect!;
    static Graphic Tick() => Kit.Icon("check", UiRect.Box(34, 34), Color.White).GetComponent<Graphic>()!;

    /// <summary>A bomb's ball takes three quarters of its picture, and leaves the upper right to the fuse.</summary>
    static Graphic Picture(string icon, float ballSize, Color color)
    {
        // A ball of 52 needs a picture of 52 × 4 / 3 ≈ 69.3, while a dot fills its whole picture
        // and keeps its size.
        var size = icon == "dot" ? ballSize : ballSize * 4 / 3;
        // The ball's centre lies at about (0.458, 0.4375) of the picture; as the pivot, it lands
        // on the body's centre and lines up with the discs.
        var ball = icon == "dot" ? Anchor.Center : new Vector2(11, 10.5f) / 24;
        return Kit.Icon(icon, UiRect.Box(size, size, anchor: Anchor.Center, pivot: ball), color).GetComponent<Graphic>()!;
    }
}
