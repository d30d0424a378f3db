using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

sealed class FailCurrencyItemTemplate : Template<FailCurrencyItemWidget>
{
    protected override Node Build(FailCurrencyItemWidget item) => new("AtStake", rect: UiRect.Box(520, 120))
    {
        item,
        (item.m_chestBinders = new()),
        new Shape { Color = Kit.Paper, Corners = Corners.Round, RaycastTarget = false },
        EventKit.Token(UiRect.Box(80, 80, 28, anchor: Anchor.Left), out item.m_iconImage),
        Kit.Text("", 52, out item.m_currencyCountText, FontWeight.ExtraBold, rect: UiRect.Box(110, 80, 112, anchor: Anchor.Left)).OneLine(),
        Kit.Text("event.at_stake", 36, out item.m_noteText, color: Kit.SoftInk, rect: UiRect.Fill(left: 226, right: 30)).OneLine(),
    };
}
