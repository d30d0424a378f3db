/*
 * Builds an item for the menu button's reel: the usual item plus an ink timer, which starts
 * hidden.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

sealed class QuoteChoiceEnterButtonSpinItemTemplate : Template<QuoteChoiceSpinElementItem>
{
    protected override Node Build(QuoteChoiceSpinElementItem item)
    {
        // Storing the timer in the item is what lets its SetData switch the timer on and off.
        var (root, timer) = (QuoteChoiceKit.Item(item, 64, 0), item.m_inkTimerWidget = new());
        root.Add(new Node("Timer", active: false, rect: UiRect.Box(0, 0))
        {
            timer, QuoteChoiceKit.Drop(UiRect.Box(40, 40, 0, 16), out timer.m_fillImage),
            Kit.Text("", 26, out timer.m_timerText, FontWeight.Bold, rect: UiRect.Box(130, 34, 0, -20)).OneLine(),
        });
        return root;
    }
}
