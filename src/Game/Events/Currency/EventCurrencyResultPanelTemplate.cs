using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

sealed class EventCurrencyResultPanelTemplate : Template<EventCurrencyResultPanel>
{
    protected override Node Build(EventCurrencyResultPanel panel)
    {
        panel.m_layerOrder = Kit.NoticeOrder;
        return new("EventCurrencyResultPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup { BlocksRaycasts = false },
            (panel.m_chestBindersContainer = new()),
            (panel.m_containerRoot = new Node("Target", rect: UiRect.Fill()) { new MayCover("It comes for what flies to it, and goes.") }),
            RewardTemplates.Flights("star-token", out panel.m_flyItemPool),
        };
    }
}
