using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

sealed class QuoteChoiceTierItemTemplate : Template<QuoteChoiceTierItemWidget>
{
    protected override Node Build(QuoteChoiceTierItemWidget item) => new("Tier", rect: UiRect.Box(100, 150))
    {
        item,
        Kit.Text("", 36, out item.m_titleText, FontWeight.Bold, rect: UiRect.Row(50)).OneLine(),
        Kit.Progress(UiRect.Row(26, anchor: 0.5f), out item.m_progressBar),
        Kit.Text("", 34, out item.m_progressText, FontWeight.Bold, rect: UiRect.Box(200, 50, 0, -50)),
        EventLock.Create(UiRect.Box(44, 44, 0, -50), Kit.SoftInk, out item.m_lockerUnlockAnimation),
    };
}
