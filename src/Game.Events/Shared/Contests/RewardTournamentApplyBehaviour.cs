/*
 * Adds reward points to the contest whose RewardId matches the reward, and then shows the gain.
 * Store changes the contest's points, while Show only plays the collection, so the points do not
 * depend on the animation.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Shared;

/// <summary>Points of the contest that the reward's id names.</summary>
public sealed class RewardTournamentApplyBehaviour(UIManager uiManager, SignalBus signalBus, List<IContestPoints> contests) : BaseRewardApplyBehaviour
{
    public override bool IsAvailable(RewardData reward) => Find(reward.RewardId) is { IsRunning: true };

    /// <summary>Points for a contest that does not run would be counted up and then be nowhere.</summary>
    protected override bool Store(RewardData reward)
    {
        if (!IsAvailable(reward)) return false;
        Find(reward.RewardId)!.Add(reward.Value);
        return true;
    }

    protected override async Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        // One panel serves one contest at a time: items for two contests give two panels, the
        // second after the first is hidden.
        foreach (var points in items.GroupBy(item => item.RewardData.RewardId))
        {
            var ended = new TaskCompletionSource();
            CollectItems(points);
            // The counter starts from the points before the gain, which counts on Store having
            // run: with 50 points now and 20 collected, it starts at 30.
            var panel = await uiManager.ShowPanelType<CurrencyRewardPanel>(new CurrencyRewardPanelData
            {
                Reward = RewardModuleConverter.Convert(points.Select(item => item.RewardData), RewardType.TournamentCurrency, points.Key),
                LastCounterValue = Find(points.Key)!.Points - Sum(points), RewardSpawnPosition = points.First().Node.Position, EventCompleted = ended.SetResult,
            }, showInstant: true);
            // Without a panel nobody would report completion, so the wait is skipped; a panel
            // destroyed early cancels it.
            if (panel is not null) await ended.Task.WaitAsync(panel.DestroyToken);
            uiManager.HidePanel<CurrencyRewardPanel>(hideInstant: true);
            signalBus.TryFire(new CurrencyRewardHasBeenAppliedSignal(points.Key));
        }
    }

    IContestPoints? Find(string rewardId) => contests.Find(contest => contest.RewardId == rewardId);
}
