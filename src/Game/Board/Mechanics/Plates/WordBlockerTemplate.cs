/*
 * Builds the plate and wires its parts into the blocker, whose size here is only a start, since
 * Init stretches it over the word.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

sealed class WordBlockerTemplate : Template<WordBlocker>
{
    protected override Node Build(WordBlocker blocker)
    {
        // Both texts share one place and style, so the old number starts exactly over the new one
        // before it grows and fades.
        var root = Kit.Plate(UiRect.Fill(2, 12, 2, 8), Kit.DeepBlue, Kit.DeepBlueEdge, corner: 24, children:
        [
            new Node("Timer", rect: blocker.m_timerRoot = UiRect.Box(84, 84, 0, 2)),
            Kit.Text("", 60, out blocker.m_blockCounterText, FontWeight.ExtraBold, Color.White),
            Kit.Text("", 60, out blocker.m_blockCounterTextAnim, FontWeight.ExtraBold, Color.White),
        ]);
        blocker.m_root = root.Rect!;
        // The canvas group sits on the outer node, so its fading and tap blocking cover the whole
        // plate.
        return new Node("WordBlocker", tag: Ui.Layouts.ManualLayoutItem.IgnoreLayoutTag, rect: UiRect.Box(100, 132))
        {
            blocker,
            new MayCover("It locks the word until enough others are solved."),
            (blocker.m_canvasGroup = new CanvasGroup()),
            root,
        };
    }
}
