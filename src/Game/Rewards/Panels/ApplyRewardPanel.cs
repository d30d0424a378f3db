using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

public sealed class ApplyRewardPanelData(IReadOnlyList<RewardData> rewards, bool enableFX = false) : UIPanelData
{
    public IReadOnlyList<RewardData> Rewards => rewards;
    public bool EnableFX => enableFX;
    /// <summary>A place of the world, if they are not to appear in the middle.</summary>
    public Vector3? RewardsSpawnPosition { get; init; }
    /// <summary>The giver has saved them already: they are only shown.</summary>
    public bool IsGranted { get; init; }
    /// <summary>Called when they have arrived.</summary>
    public Action? OnApplied { get; init; }
}

/// <summary>Gives rewards at once, shows them for a moment and lets them fly to their counters.</summary>
public sealed class ApplyRewardPanel : UiPanelAnimated<ApplyRewardPanelData>
{
    const float LookTime = 0.55f;

    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal ParticleSystem m_fx = null!;

    readonly Queue<ApplyRewardPanelData> m_waiting = [];

    [Inject] RewardApplyBehaviourFactory Behaviours { get; set; } = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        if (Data is not null) Play(Data).Forget();
    }

    /// <summary>Rewards that come while others fly are given now, and shown in their turn.</summary>
    public override void UpdatePanel(UIPanelData? data)
    {
        if (data is not ApplyRewardPanelData more) return;
        if (!more.IsGranted)
            foreach (var reward in more.Rewards) Behaviours.Grant(reward);
        m_waiting.Enqueue(new(more.Rewards, more.EnableFX) { RewardsSpawnPosition = more.RewardsSpawnPosition, IsGranted = true, OnApplied = more.OnApplied });
    }

    async Task Play(ApplyRewardPanelData? data)
    {
        for (; data is not null; m_waiting.TryDequeue(out data))
        {
            m_rewardWidget.Node.Position = data.RewardsSpawnPosition ?? Node.Position;
            m_rewardWidget.SpawnRewards(data.Rewards);
            if (data.IsGranted) m_rewardWidget.MarkGranted();
            else m_rewardWidget.GrantRewards();
            m_rewardWidget.ShowAllRewards(instant: false);
            if (data.EnableFX) m_fx.Play();
            await Wait.Seconds(LookTime, DestroyToken);
            await m_rewardWidget.PlayRewardAnimation();
            Log.Try(data.OnApplied);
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
        // It is there at once, so that rewards which follow find it and are not passed over.
        return new("ApplyRewardPanel", rect: UiRect.Fill()) { panel, Kit.Dim(out _, Kit.DimWithoutCard), rewards };
    }
}
