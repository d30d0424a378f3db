using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <param name="rewardApplied">Called as soon as the rewards are the player's, before they are seen to arrive.</param>
public sealed class SolitaireGiftPanelData(List<RewardData> rewards, Action rewardApplied) : UIPanelData
{
    public List<RewardData> Rewards => rewards;
    public Action RewardApplied => rewardApplied;
}

/// <summary>A gift of the event, in its box.</summary>
public abstract class BaseSolitaireGiftPanel : UiPanelAnimated<SolitaireGiftPanelData>
{
    [Wired] internal RewardGiftWidget m_rewardGiftWidget = null!;

    /// <summary>The darkness, which lifts so that the player sees where the rewards go.</summary>
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Subscribe(m_rewardGiftWidget.EventOpenRequested, _ => Open(Data!).Forget());
    }

    async Task Open(SolitaireGiftPanelData gift)
    {
        var rewards = m_rewardGiftWidget.RewardWidget;
        rewards.SpawnRewards(gift.Rewards);
        rewards.GrantRewards();
        gift.RewardApplied();
        await m_rewardGiftWidget.PlayOpenAnimation();
        _ = m_canvasGroup.FadeTo(0.37f, Kit.ArriveTime);
        await rewards.PlayRewardAnimation();
        InvokeHidePanel();
    }
}

public sealed class SolitaireStartLevelRewardPanel : BaseSolitaireGiftPanel;

public sealed class SolitaireTutorialCompleteRewardPanel : BaseSolitaireGiftPanel;

abstract class SolitaireGiftTemplate<T>(string title) : Template<T> where T : BaseSolitaireGiftPanel, new()
{
    protected override Node Build(T panel)
    {
        var gift = RewardTemplates.Gift(title, out panel.m_rewardGiftWidget);
        (panel.m_layerOrder, panel.m_defaultButton) = (RewardLayers.Rewards, panel.m_rewardGiftWidget.m_openButton);
        return new Node(typeof(T).Name, rect: UiRect.Fill()) { panel, new CanvasGroup(), Kit.Dim(out panel.m_canvasGroup, Kit.DimWithoutCard), gift }
            .Animate(panel, new UIAnimationAlpha(Kit.ArriveTime));
    }
}

sealed class SolitaireStartLevelRewardPanelTemplate() : SolitaireGiftTemplate<SolitaireStartLevelRewardPanel>("reward.gift");

sealed class SolitaireTutorialCompleteRewardPanelTemplate() : SolitaireGiftTemplate<SolitaireTutorialCompleteRewardPanel>("solitaire.well_played");
