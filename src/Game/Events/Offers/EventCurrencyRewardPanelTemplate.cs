using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events;

abstract class EventCurrencyRewardPanelTemplate<T>(RewardType type) : Template<T> where T : BaseApplyRewardPanel, new()
{
    protected override Node Build(T panel)
    {
        var icon = RewardModuleConfig.IconOf(type);
        (panel.m_layerOrder, panel.m_flyItemLogic) = (RewardLayers.Counters, RewardTemplates.Flight());
        // Beside the place of the hints, which may come at the same time.
        return new(typeof(T).Name, rect: UiRect.Fill())
        {
            panel, RewardTemplates.Counter(icon, out panel.m_counterWidget, x: -300), RewardTemplates.Flights(icon, out panel.m_flyItemsTransformPool),
        };
    }
}
