using Zarnock.Engine.Composition;

namespace Zarnock.Game.Rewards;

/// <summary>Says which class gives a kind of reward. The feature that owns the kind binds it by <see cref="RewardBindings.BindReward"/>.</summary>
public sealed record RewardBehaviourBinding(RewardType RewardType, Type Behaviour);

public static class RewardBindings
{
    public static void BindReward<T>(this Container container, RewardType type) where T : BaseRewardApplyBehaviour =>
        container.Bind<RewardBehaviourBinding>().From(new RewardBehaviourBinding(type, typeof(T)));
}

/// <summary>The one way to give the player a reward of any kind, be it with an item on the screen or without.</summary>
public sealed class RewardApplyBehaviourFactory(Container container, List<RewardBehaviourBinding> bindings) : IRewardApplyBehaviour, IInstantRewardApplyBehaviour
{
    readonly Dictionary<Type, BaseRewardApplyBehaviour> m_rewardApplyBehaviours = [];

    /// <summary>Null for a kind that nobody gives.</summary>
    public BaseRewardApplyBehaviour? GetBehaviour(RewardType type)
    {
        if (bindings.Find(binding => binding.RewardType == type) is not { Behaviour: var kind }) return null;
        return m_rewardApplyBehaviours.TryGetValue(kind, out var known) ? known : m_rewardApplyBehaviours[kind] = (BaseRewardApplyBehaviour)container.Create(kind);
    }

    public void InstantApplyReward(RewardData reward) => GetBehaviour(reward.RewardType)?.InstantApplyReward(reward);

    /// <inheritdoc cref="BaseRewardApplyBehaviour.Grant(RewardData)"/>
    public void Grant(RewardData reward) => GetBehaviour(reward.RewardType)?.Grant(reward);

    public void Grant(BaseRewardItemWidget item) => GetBehaviour(item.RewardData.RewardType)?.Grant(item);

    /// <summary>All kinds at once, each by its own behaviour. Reports when the last has ended, and whether any gave something.</summary>
    public void ApplyReward(RewardApplyData data, Action<bool>? successCallback)
    {
        var groups = data.ItemWidgetsList.GroupBy(item => GetBehaviour(item.RewardData.RewardType)).ToArray();
        var (running, hasGiven) = (groups.Length + 1, false);
        foreach (var group in groups)
        {
            if (group.Key is { } behaviour) behaviour.ApplyReward(new([.. group]), OnEnded);
            else OnEnded(false);
        }
        OnEnded(false);

        void OnEnded(bool isApplied)
        {
            hasGiven |= isApplied;
            if (--running == 0) successCallback?.Invoke(hasGiven);
        }
    }
}
