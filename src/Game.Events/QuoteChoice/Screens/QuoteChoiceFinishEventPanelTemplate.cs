using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

sealed class QuoteChoiceFinishEventPanelTemplate : Template<QuoteChoiceFinishEventPanel>
{
    protected override Node Build(QuoteChoiceFinishEventPanel panel)
    {
        var end = new QuoteChoiceVisualData("moon", Kit.Plum, "choice.the_end");
        panel.m_spinElement = new([.. Enumerable.Range(0, 6).Select(mood => QuoteChoiceVisualData.Of((EQuoteChoiceMood)mood)), end, end]);
        var paper = new Node("Paper", rect: panel.m_paperTransform = UiRect.Box(QuoteChoiceKit.ReelWidth - 40, 300))
        {
            new Shape { Color = Kit.CardColor, Corners = 16, EdgeColor = Kit.PaperEdge, EdgeHeight = 6, RaycastTarget = false },
            Kit.Text("choice.solved", 28, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(40, 86, 0, left: 8, right: 8)).OneLine(),
            Kit.Text("", 60, out panel.m_solvedText, FontWeight.ExtraBold, Kit.Plum, UiRect.Row(70, 16, 0)),
        };
        return EventKit.TimeIsUp(panel, EventKit.Stage(UiRect.Box(100, 600),
            new Node("Machine", rect: UiRect.Box(0, 0, 0, 60)) { paper, QuoteChoiceKit.Reel(panel.m_spinElement, QuoteChoiceKit.ReelRect(), out _) }));
    }
}
