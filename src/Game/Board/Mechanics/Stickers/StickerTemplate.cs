/*
 * Builds the sticker as an outer node that fills the cell and an inner note that StickerController
 * moves.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

sealed class StickerTemplate : Template<StickerController>
{
    protected override Node Build(StickerController sticker)
    {
        // Over the number, whose place hangs on the size of the board.
        var note = Kit.Plate(UiRect.Fill(4, 2, 4, 2), Color.Hex("F0C766"), Kit.Ink.WithAlpha(0.15f), edgeHeight: 4, corner: 8);
        // The tilt sits on the plate inside the note, because the controller resets and animates
        // the rotation of the note itself.
        note.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(5));
        // Anchored from 4% to 36% of the height, so the note scales with the cell.
        var root = new Node("Note", rect: new UiRect { AnchorMin = new(0, 0.04f), AnchorMax = new(1, 0.36f), SizeDelta = default }) { note };
        sticker.m_root = root.Rect!;
        return new Node("Sticker", rect: UiRect.Box(66, 132)) { sticker, (sticker.m_canvasGroup = new CanvasGroup { BlocksRaycasts = false }), root };
    }
}
