using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>
/// Shows what a product brings, with a burst of sparks, and goes. Whoever makes the panel's data gives the rewards by it, so that they are the
/// player's before anything is seen. An end of advertisements is nothing that could be shown, and is given elsewhere.
/// </summary>
public abstract class BaseInAppRewardPanel<T> : UiPanelAnimated<T> where T : UIPanelData
{
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal ParticleSystem m_confettiParticles = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Data is not null) Spawn(Data);
        if (!m_rewardWidget.Items.Any())
        {
            Close();
            return;
        }
        m_rewardWidget.MarkGranted();
        m_confettiParticles.Play();
        m_rewardWidget.PlayRewardAnimation(Close);
    }

    internal Node Build()
    {
        m_layerOrder = RewardLayers.Rewards;
        return new(GetType().Name, rect: UiRect.Fill()) { this, RewardTemplates.Cards(UiRect.Box(0, 0), out m_rewardWidget), RewardTemplates.Sparks(out m_confettiParticles) };
    }

    protected abstract void Spawn(T data);

    protected virtual void Close() => InvokeHidePanel();

    protected static bool CanShow([NotNullWhen(true)] RewardData? reward) => reward is { RewardType: not RewardType.NoAds };
}

/// <param name="TargetTag">Where on the screen it appears.</param>
public sealed record InAppRewardPanelItemData(InAppProductRewardDataItem ProductItem, UiRect TargetTag);

/// <summary>Each reward sets out from the place at which it was offered.</summary>
public sealed class InAppRewardPanel : BaseInAppRewardPanel<InAppRewardPanel.InAppRewardPanelData>
{
    protected override void Spawn(InAppRewardPanelData data)
    {
        foreach (var (item, place) in data.RewardsList) m_rewardWidget.SpawnSeparateItem(item.RewardData!, place.Node.Position);
    }

    protected override void Close()
    {
        var data = Data;
        base.Close();
        data?.FireEndCallback();
    }

    public sealed class InAppRewardPanelData : UIPanelData
    {
        Action? m_endCallback;

        public InAppRewardPanelData(RewardApplyBehaviourFactory behaviours, IEnumerable<InAppRewardPanelItemData> rewards, Action? endCallback = null)
        {
            (RewardsList, m_endCallback) = ([.. rewards.Where(reward => CanShow(reward.ProductItem.RewardData))], endCallback);
            foreach (var (item, _) in RewardsList) behaviours.Grant(item.RewardData!);
        }

        public IReadOnlyList<InAppRewardPanelItemData> RewardsList { get; }

        /// <summary>Only once.</summary>
        public void FireEndCallback() => Interlocked.Exchange(ref m_endCallback, null)?.Invoke();
    }
}

/// <summary>All rewards set out from the middle of the screen.</summary>
public sealed class InAppHintRewardPanel : BaseInAppRewardPanel<InAppHintRewardPanel.IapRewardPanelData>, IGameplayPauseElement
{
    protected override void Spawn(IapRewardPanelData data) => m_rewardWidget.SpawnRewards(data.Rewards);

    public sealed class IapRewardPanelData : UIPanelData
    {
        public IapRewardPanelData(RewardApplyBehaviourFactory behaviours, InAppProductRewardData reward)
        {
            Rewards = [.. reward.GetRewards().Where(CanShow)];
            foreach (var item in Rewards) behaviours.Grant(item);
        }

        public IReadOnlyList<RewardData> Rewards { get; }
    }
}

sealed class InAppRewardPanelTemplate : Template<InAppRewardPanel>
{
    protected override Node Build(InAppRewardPanel panel) => panel.Build();
}

sealed class InAppHintRewardPanelTemplate : Template<InAppHintRewardPanel>
{
    protected override Node Build(InAppHintRewardPanel panel) => panel.Build();
}
