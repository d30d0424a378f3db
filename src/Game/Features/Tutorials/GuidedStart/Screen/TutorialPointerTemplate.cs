/*
 * Builds the pointer as a wave that fills the given place and an arrow at its left or right edge.
 * Both graphics start with an alpha of 0 and stay unseen until TutorialPointer.Play fades them.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.Tutorials;

/// <param name="place">Of what it points at.</param>
/// <param name="isLeft">On which side of that the arrow is.</param>
sealed class TutorialPointerTemplate(UiRect place, bool isLeft) : Template<TutorialPointer>
{
    const float Size = 76, Gap = 66;

    protected override Node Build(TutorialPointer pointer)
    {
        var arrow = Kit.Icon("arrow-right", UiRect.Box(Size, Size), Kit.GoldEdge.WithAlpha(0));
        pointer.m_arrowGraphic = arrow.GetComponent<Graphic>()!;
        var side = new Node("Side", rect: UiRect.Box(0, 0, isLeft ? -Gap : Gap, anchor: isLeft ? Anchor.Left : Anchor.Right)) { arrow };
        // The side node is turned, not the arrow: the nod moves the arrow by +18 in its parent's
        // space, so on the right it also goes towards the target.
        if (!isLeft) side.LocalRotation = EulerAngles.ToRotation(new(0, 0, 180));
        return new("Pointer", rect: place)
        {
            pointer,
            new Node("Wave", rect: UiRect.Fill()) { (pointer.m_waveGraphic = new Shape { Color = Kit.Gold.WithAlpha(0), Corners = Kit.CardCorner, RaycastTarget = false }) },
            side,
        };
    }
}
