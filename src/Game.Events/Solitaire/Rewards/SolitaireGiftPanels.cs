/*
 * Builds both gift panels from one template, which fills the fields that BaseSolitaireGiftPanel
 * works with; the two concrete templates differ in their titles. The panels add no behaviour, but
 * their separate types let callers show and hide each by itself.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireStartLevelRewardPanel : BaseSolitaireGiftPanel, IExplanation;

public sealed class SolitaireTutorialCompleteRewardPanel : BaseSolitaireGiftPanel;

abstract class SolitaireGiftTemplate<T>(string title) : Template<T> where T : BaseSolitaireGiftPanel, new()
{
    protected override Node Build(T panel)
    {
        var gift = RewardTemplates.Gift(title, out panel.m_rewardGiftWidget);
        (panel.m_layerOrder, panel.m_defaultButton) = (RewardLayers.Rewards, panel.m_rewardGiftWidget.m_openButton);
        // The root has its own CanvasGroup. The one from Dim goes to the panel, so that the
        // darkness can lift while the gift stays visible.
        return new Node(typeof(T).Name, rect: UiRect.Fill()) { panel, new CanvasGroup(), Kit.Dim(out panel.m_canvasGroup, Kit.DimWithoutCard), gift }
            .Animate(panel, new UIAnimationAlpha(Kit.ArriveTime));
    }
}

sealed class SolitaireStartLevelRewardPanelTemplate() : SolitaireGiftTemplate<SolitaireStartLevelRewardPanel>("reward.gift");

sealed class SolitaireTutorialCompleteRewardPanelTemplate() : SolitaireGiftTemplate<SolitaireTutorialCompleteRewardPanel>("solitaire.well_played");
