/*
 * Builds the ground of a card cell from two frames of the same colour and corners: Place, which
 * the cell controller shows while a card is awaited, and Card, which the animation controller
 * flashes with a coloured border.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Solitaire;

sealed class SolitaireCellTemplate : CellTemplate<SolitaireFieldCellController, SolitaireFieldCellAnimationController>
{
    protected override IEnumerable<Node> Ground(SolitaireFieldCellController cell, SolitaireFieldCellAnimationController animation) =>
    [
        Frame("Place", out cell.m_letterBgSource, new Shape { Color = Kit.CardColor.WithAlpha(0.8f), Corners = Corner }, alpha: 1),
        Frame("Card", out animation.m_cardSource, animation.m_cardFrameSource = new Shape
        {
            Color = Kit.CardColor, Corners = Corner, BorderWidth = 4, Shadow = new(Kit.Ink.WithAlpha(0.15f), new(0, -4), 12),
        }),
    ];
}
