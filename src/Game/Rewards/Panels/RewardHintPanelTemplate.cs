/*
 * Builds the node tree of the hint panel and fills its fields from the same template helpers that
 * make the nodes. The flights stand beside the node with the canvas group, not inside it.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Rewards;

sealed class RewardHintPanelTemplate : Template<RewardHintPanel>
{
    protected override Node Build(RewardHintPanel panel)
    {
        var icon = RewardModuleConfig.IconOf(RewardType.Hint);
        panel.m_layerOrder = RewardLayers.Counters;
        return new("RewardHintPanel", rect: UiRect.Fill())
        {
            panel,
            new Node("Visual", rect: UiRect.Fill()) { (panel.m_canvasGroup = new CanvasGroup()), RewardTemplates.Counter(icon, out panel.m_hintCounterWidget) },
            RewardTemplates.Flights(icon, out panel.m_hintPool),
        };
    }
}
