using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Rewards;

public enum ERewardAnimationType
{
    Together = 0,
    Chain = 1,
}

/// <summary>Kinds of rewards that are shown together, and in what.</summary>
public sealed record RewardsCombinationData(ITemplate<BaseRewardItemContainerWidget> WidgetTemplate, params RewardType[] CombinationRewards);

/// <summary>Shows a list of rewards and gives them. Every screen with rewards has one: see <see cref="RewardTemplates"/>.</summary>
public sealed class RewardWidget : UiComponent
{
    internal ERewardAnimationType m_rewardAnimationType = ERewardAnimationType.Chain;
    /// <summary>In the order in which they are shown. What is in none of them comes last, in the default container.</summary>
    internal RewardsCombinationData[] m_combinationSettings = [];
    [Wired] internal ITemplate<BaseRewardItemContainerWidget> m_defaultContainerWidget = null!;
    internal bool m_showRewardWidgetsWithAnimation = true;
    /// <summary>Played for each step of a chain.</summary>
    internal ParticleSystem? m_uiParticle;
    internal ManualLayoutItem? m_manualLayoutGroup;

    readonly List<BaseRewardItemContainerWidget> m_spawnedItemContainers = [];

    public IEnumerable<BaseRewardItemWidget> Items => m_spawnedItemContainers.SelectMany(container => container.Items);

    [Inject] PoolManager PoolManager { get; set; } = null!;
    [Inject] RewardApplyBehaviourFactory Behaviours { get; set; } = null!;

    /// <summary>Neither shows nor gives them yet.</summary>
    public void SpawnRewards(IEnumerable<RewardData> rewards)
    {
        var groups = RewardModuleConverter.ConvertRewards(rewards)
            .ToLookup(reward => Array.Find(m_combinationSettings, combination => combination.CombinationRewards.Contains(reward.RewardType)));
        foreach (var combination in m_combinationSettings)
        {
            // A picture wants to be looked at by itself.
            var size = combination.CombinationRewards.Contains(RewardType.Picture) ? 1 : int.MaxValue;
            foreach (var group in groups[combination].Chunk(size)) SpawnWidget(combination.WidgetTemplate, group);
        }
        if (groups.Contains(null)) SpawnWidget(m_defaultContainerWidget, groups[null]);
        m_manualLayoutGroup?.Recalculate();
    }

    /// <summary>One reward at a place of the world.</summary>
    public void SpawnSeparateItem(RewardData reward, Vector3 position) => SpawnWidget(m_defaultContainerWidget, [reward]).Node.Position = position;

    public void ShowFirstReward(bool instant = true)
    {
        HideAllRewards();
        m_spawnedItemContainers.FirstOrDefault()?.ShowWidget(instant);
    }

    public void ShowAllRewards(bool instant = true)
    {
        if (m_showRewardWidgetsWithAnimation) m_spawnedItemContainers.ForEach(container => container.ShowWidget(instant));
    }

    public void HideAllRewards() => m_spawnedItemContainers.ForEach(container => container.HideWidget(instant: true));

    /// <summary>Gives and saves all that was spawned. Nothing is given twice.</summary>
    public void GrantRewards()
    {
        foreach (var item in Items.ToArray()) Behaviours.Grant(item);
    }

    /// <summary>Gives and saves them in this moment. The player sees them come when the lid is open.</summary>
    public void GrantUnseen(IEnumerable<RewardData> rewards)
    {
        SpawnRewards(rewards);
        HideAllRewards();
        GrantRewards();
    }

    /// <summary>For a giver who has saved the rewards already: they are only shown.</summary>
    public void MarkGranted()
    {
        foreach (var item in Items) item.GrantState = RewardGrantState.Granted;
    }

    /// <summary>Gives all rewards at once, and shows them arrive. The widget is empty afterwards.</summary>
    public void PlayRewardAnimation(Action? endCallback) => Play(endCallback).Forget();

    /// <inheritdoc cref="PlayRewardAnimation(Action)"/>
    public async Task PlayRewardAnimation()
    {
        GrantRewards();
        if (m_rewardAnimationType == ERewardAnimationType.Chain) await PlayChain();
        else
        {
            ShowAllRewards();
            // All as one, so that two containers never want the same counter.
            var ended = new TaskCompletionSource();
            Behaviours.ApplyReward(new([.. Items]), _ => ended.SetResult());
            await ended.Task;
        }
        ClearContainers();
    }

    public void PlayEffect() => m_uiParticle?.Play();

    public void ClearContainers()
    {
        m_spawnedItemContainers.ForEach(container => container.Dispose());
        m_spawnedItemContainers.Clear();
    }

    async Task Play(Action? endCallback)
    {
        await PlayRewardAnimation();
        endCallback?.Invoke();
    }

    async Task PlayChain()
    {
        const float LookTime = 0.6f;
        foreach (var container in m_spawnedItemContainers.ToArray())
        {
            if (IsDestroyed) return;
            PlayEffect();
            container.ShowWidget(instant: false);
            await Wait.Seconds(LookTime);
            var ended = new TaskCompletionSource();
            container.PlayRewardAnimation(ended.SetResult);
            await ended.Task;
            container.HideWidget(instant: false);
        }
    }

    BaseRewardItemContainerWidget SpawnWidget(ITemplate<BaseRewardItemContainerWidget> template, IEnumerable<RewardData> rewards)
    {
        var container = PoolManager.Spawn(template);
        container.Node.SetParent(Node, keepWorldPlacement: false);
        container.Rect.AnchoredPosition = Vector2.Zero;
        container.SpawnItems(rewards);
        m_spawnedItemContainers.Add(container);
        return container;
    }
}
