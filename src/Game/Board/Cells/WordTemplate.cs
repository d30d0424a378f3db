/*
 * Builds the node tree of a word and wires the parts its WordController works with: canvas group,
 * layout group, back image, frame, text and palette binders. The generic class does the building
 * for any kind of WordController, and the one without a parameter serves the plain kind. A word
 * starts out in its cell form, with the text and its frame inactive.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Board;

sealed class WordTemplate : WordTemplate<WordController>;

abstract class WordTemplate<T> : Template<T> where T : WordController, new()
{
    protected override Node Build(T word)
    {
        var text = Kit.Text("", 60, out word.m_longWordText, FontWeight.Bold);
        text.ActiveSelf = false;
        text.Add(new ManualPreferredSizeFitter { HorizontalSizing = ManualSizingMode.FitContent, Margins = new(Left: 28, Right: 28) });
        text.Add(new CellDefaultStyleBinder(word.m_longWordText));
        text.Add(word.m_pellorPaletteBindersContainer = new());
        // On one line the text keeps its full width, which MarkAsLongWordAsync needs to tell
        // whether the word must shrink.
        word.m_longWordText.WordWrap = false;
        return new Node("Word", rect: UiRect.Box(100, 132))
        {
            word,
            (word.m_canvasGroup = new CanvasGroup()),
            (word.m_layoutGroup = new HorizontalManualLayoutGroup
            {
                HorizontalSizing = ManualSizingMode.FitContent, Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center,
            }),
            Ignored(new Node("Back", rect: UiRect.Fill()) { (word.m_wordBackImage = new Shape { Color = Color.Clear, RaycastTarget = false }) }),
            Ignored(new Node("LongWordFrame", active: false, rect: UiRect.Fill(6, 4, 6, 4))
            {
                (word.m_frameLongWord = new Shape
                {
                    Color = Kit.CardColor.WithAlpha(0.6f), Corners = 20, BorderWidth = 2, BorderColor = Kit.Line, RaycastTarget = false,
                }),
            }),
            text,
        };

        static Node Ignored(Node node)
        {
            // The back and the frame fill the word's rect, so the layout group must not place them
            // as items beside the cells.
            node.Tag = ManualLayoutItem.IgnoreLayoutTag;
            return node;
        }
    }
}
