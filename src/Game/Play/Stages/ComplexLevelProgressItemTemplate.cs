/*
 * Builds the nodes of one stage mark and hands them to its widget: a flash and one root for each
 * state, all in the same 52 by 52 square. Which root is seen is decided later, by the widget's
 * Initialize.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Play;

sealed class ComplexLevelProgressItemTemplate : Template<ComplexLevelProgressItemWidget>
{
    protected override Node Build(ComplexLevelProgressItemWidget item)
    {
        // The flash starts disabled because only PlayDoneAnimation enables it, for as long as it
        // runs.
        var flash = Disc(52, Kit.Teal);
        (item.m_fadeImage = flash.GetComponent<Graphic>()!).Enabled = false;
        return new("Stage", rect: UiRect.Box(52, 52, anchor: Anchor.Left, pivot: Anchor.Center))
        {
            item,
            (item.m_canvasGroup = new CanvasGroup()),
            flash,
            (item.m_nextRoot = Disc(36, Kit.PaperEdge)),
            (item.m_currentRoot = Disc(52, Kit.Teal, Disc(36, Kit.CardColor), Disc(16, Kit.Teal))),
            (item.m_doneRoot = Disc(52, Kit.Teal, Kit.Icon("check", UiRect.Box(34, 34), Color.White))),
        };

        static Node Disc(float size, Color color, params IEnumerable<Node> children) => Kit.Box(UiRect.Box(size, size), color, Corners.Round, children);
    }
}
