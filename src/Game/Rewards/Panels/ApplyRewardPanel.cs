using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>Shows what <see cref="RewardGiver"/> has given: each for a moment, and then on its way to its counter.</summary>
public sealed class ApplyRewardPanel : UIPanelAnimated, IGameplayPauseElement, IExplanation
{
    const float LookTime = 0.55f;

    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal ParticleSystem m_fx = null!;

    [Inject] RewardGiver Giver { get; set; } = null!;

    /// <summary>It goes by itself: what is typed until then is for the board, unless something over it waits for an answer, as the cards of a pack do.</summary>
    bool IExplanation.IsArriving => this.FindPanelInFront()?.m_defaultButton is not { Node.ActiveInHierarchy: true };

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        Play().Forget();
    }

    async Task Play()
    {
        while (Giver.TakeUnseen() is { } given)
        {
            m_rewardWidget.Node.Position = given.Start ?? Node.Position;
            m_rewardWidget.SpawnRewards(given.Rewards);
            m_rewardWidget.MarkGranted();
            m_rewardWidget.ShowAllRewards(instant: false);
            if (given.HasSparks) m_fx.Play();
            await Wait.Seconds(LookTime, DestroyToken);
            await m_rewardWidget.PlayRewardAnimation();
            Log.Try(given.OnArrived);
        }
        InvokeHidePanel();
    }
}

sealed class ApplyRewardPanelTemplate : Template<ApplyRewardPanel>
{
    protected override Node Build(ApplyRewardPanel panel)
    {
        var rewards = RewardTemplates.Cards(UiRect.Box(0, 0), out panel.m_rewardWidget);
        rewards.Add(RewardTemplates.Sparks(out panel.m_fx));
        panel.m_layerOrder = RewardLayers.Rewards;
        return new("ApplyRewardPanel", rect: UiRect.Fill()) { panel, Kit.Dim(out _, Kit.DimWithoutCard), rewards };
    }
}
