/*
 * Builds the panel on which skip-it rewards fly to a counter. The template fills the fields that
 * the panel inherits, and BaseApplyRewardPanel brings the behaviour.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Features.Offers;

public sealed class SkipItRewardPanel : BaseApplyRewardPanel;

sealed class SkipItRewardPanelTemplate : Template<SkipItRewardPanel>
{
    protected override Node Build(SkipItRewardPanel panel)
    {
        // Shared by the counter and the flying items, so what lands looks like the place it lands
        // on.
        var icon = RewardModuleConfig.IconOf(RewardType.SkipIt);
        (panel.m_layerOrder, panel.m_flyItemLogic) = (RewardLayers.Counters, RewardTemplates.Flight());
        // Beside the place of the hints, which may come at the same time.
        return new("SkipItRewardPanel", rect: UiRect.Fill())
        {
            panel, RewardTemplates.Counter(icon, out panel.m_counterWidget, x: 300), RewardTemplates.Flights(icon, out panel.m_flyItemsTransformPool),
        };
    }
}
