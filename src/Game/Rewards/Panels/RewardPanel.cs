using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>The gift that is due to the player. Whichever way he answers, he opens it.</summary>
public sealed class RewardPanel : UIPanelAnimated
{
    [Wired] internal UIButtonWidget m_openButton = null!, m_closeButton = null!;
    [Wired] internal RewardGiftWidget m_rewardGiftWidget = null!;
    [Wired] internal CanvasGroup m_invitation = null!;

    [Inject] RewardModuleStorageModel RewardModuleStorageModel { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Subscribe(Observable.Merge(m_openButton.EventButtonClick, m_closeButton.EventButtonClick).Take(1), _ => Open().Forget());
    }

    async Task Open()
    {
        m_invitation.BlocksRaycasts = false;
        _ = m_invitation.FadeTo(0, 0.15f);
        var (rewards, pending) = (m_rewardGiftWidget.RewardWidget, RewardModuleStorageModel.Data.RewardDataList);
        // The gift is forgotten only when all that was in it is the player's.
        rewards.SpawnRewards(pending);
        rewards.GrantRewards();
        pending.Clear();
        RewardModuleStorageModel.Save();

        await m_rewardGiftWidget.PlayOpenAnimation();
        await rewards.PlayRewardAnimation();
        InvokeHidePanel();
    }
}

sealed class RewardPanelTemplate : Template<RewardPanel>
{
    protected override Node Build(RewardPanel panel)
    {
        var open = Kit.SecondButton("reward.open", out panel.m_defaultButton, UiRect.Box(620, 170, 0, -480)).With(out panel.m_openButton);
        var anywhere = new Node("Anywhere", rect: UiRect.Fill()) { new TouchArea(), new Button { Transition = ControlTransition.None, Navigation = default } };
        anywhere.With(out panel.m_closeButton).Add(new BackKey(panel.m_defaultButton));
        panel.m_layerOrder = RewardLayers.Rewards;
        return new Node("RewardPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            Kit.Dim(out _),
            RewardTemplates.Gift(UiRect.Box(600, 700, 0, 40), out panel.m_rewardGiftWidget),
            new Node("Invitation", rect: UiRect.Fill())
            {
                (panel.m_invitation = new CanvasGroup()),
                anywhere,
                Kit.Text("reward.gift", 84, FontWeight.ExtraBold, Color.White, UiRect.Box(960, 120, 0, 560)).OneLine(),
                open,
            },
        }.Animate(panel, new UIAnimationAlpha(Kit.ArriveTime));
    }
}
