/*
 * Builds the hint panel in the counters' layer, with its counter and its pool of flying items;
 * both begin with the card picture, which ApplyReward replaces with the icon of the hint.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Solitaire;

sealed class SolitaireRewardHintPanelTemplate : Template<SolitaireRewardHintPanel>
{
    protected override Node Build(SolitaireRewardHintPanel panel)
    {
        panel.m_layerOrder = RewardLayers.Counters;
        return new("SolitaireRewardHintPanel", rect: UiRect.Fill())
        {
            panel,
            RewardTemplates.Counter("reward-card", out panel.m_hintWidget),
            RewardTemplates.Flights("reward-card", out panel.m_flyItemsTransformPool),
        };
    }
}
