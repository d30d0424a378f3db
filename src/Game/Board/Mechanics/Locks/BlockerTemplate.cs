/*
 * Builds the node tree of a lock and hands the blocker the parts it works with. Build makes two
 * half discs and an icon, stores their images, the two lights and the list of pieces in the
 * blocker, and then nests it all under one node. Both halves come from the same half-disc sprite,
 * the right one being flipped.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

/// <summary>A round lock made of two halves, with its lights below.</summary>
sealed class BlockerTemplate : Template<Blocker>
{
    const float Size = 60, Ring = 5, Height = 18;

    protected override Node Build(Blocker blocker)
    {
        var (left, right) = (Half(isLeft: true, out var leftImage), Half(isLeft: false, out var rightImage));
        var icon = Piece("Icon", UiRect.Box(34, 34, 0, Height), Kit.Icon("lock", UiRect.Fill(), Color.White));
        blocker.m_lockerImages = [leftImage, rightImage];
        blocker.m_circles = [Circle(), Circle()];
        // Built after the pieces, since the points are offsets from where they rest: the left half
        // stands at (-15, 18), so its entry holds (-61, 32), and the right one holds (61, 32).
        blocker.m_blockItems =
        [
            new(left.Rect!, left.Rect!.AnchoredPosition + new Vector2(-46, 14), 50),
            new(right.Rect!, right.Rect!.AnchoredPosition + new Vector2(46, 14), -50),
            new(icon.Rect!, new(0, Height + 56), 0),
        ];
        return new Node("Lock", rect: UiRect.Box(Size, 132))
        {
            blocker,
            (blocker.m_lockRoot = new Node("Root", rect: UiRect.Fill()) { left, right, icon }),
            new Node("Lights", rect: UiRect.Box(Size, 16, 0, -38)) { blocker.m_circles.Select(circle => new Node("Light", rect: UiRect.Box(15, 15)) { circle }) },
        };
    }

    static Shape Circle() => new() { Corners = Corners.Round, RaycastTarget = false };

    /// <summary>The halves overlap a little: no line is seen between them.</summary>
    static Node Half(bool isLeft, out Graphic image)
    {
        const float Radius = Size / 2;
        // Each half is 31 wide with its centre 15 from the middle, so the left one spans -30.5 to
        // 0.5 and the right one -0.5 to 30.5.
        var half = Piece(isLeft ? "Left" : "Right", UiRect.Box(Radius + 1, Size, isLeft ? -Radius / 2 : Radius / 2, Height),
            new Node("Ring", rect: UiRect.Fill()) { Disc(Color.Hex("B6ABD8")) },
            new Node("Face", rect: UiRect.Fill(Ring, Ring, 0, Ring)) { (image = Disc(Kit.Plum)) });
        // Mirrored inside, so that it can still turn and fly like the other one.
        if (!isLeft) foreach (var child in half.Children) child.LocalScale = new(-1, 1, 1);
        // The face has no inset at the seam, so it sits off centre, and flipping its scale doesn't
        // move it: the x offset must change sign too. Index 1 is the face because it is added
        // after the ring.
        if (!isLeft) half.Children[1].Rect!.AnchoredPosition *= new Vector2(-1, 1);
        return half;
    }

    static Image Disc(Color color) => new(Resources.Load<Sprite>("half-disc")) { Color = color, RaycastTarget = false };

    static Node Piece(string name, UiRect rect, params IEnumerable<Node> children) => new(name, rect: rect) { new CanvasGroup(), children };
}
