/*
 * Gives points to one of two tournaments, chosen by the reward's id, and counts them up on a
 * panel. Store asks IsAvailable before it adds anything, so an unknown id or a tournament that is
 * not active gets no points. Show makes one group for each tournament and runs them one after
 * another, each with its own panel and a closing signal that carries the tournament's id.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Events;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>Points of the tournament that the reward's id names.</summary>
public sealed class RewardTournamentApplyBehaviour(UIManager uiManager, SignalBus signalBus, TournamentController tournament, WeeklyTournamentModule weeklyTournament)
    : BaseRewardApplyBehaviour
{
    /// <summary>
    /// Compared with the reward's id exactly, case included, so whoever makes such a reward has to
    /// use these words.
    /// </summary>
    public const string Tournament = "Tournament", WeeklyTournament = "WeeklyTournament";

    public override bool IsAvailable(RewardData reward) => reward.RewardId switch
    {
        Tournament => tournament.IsTournamentActive(),
        WeeklyTournament => weeklyTournament.IsActive,
        _ => false,
    };

    /// <summary>Points for a tournament that does not run would be counted up and then be nowhere.</summary>
    protected override bool Store(RewardData reward)
    {
        if (!IsAvailable(reward)) return false;
        // After the check above only two ids are left, so the other branch can only mean the
        // weekly tournament.
        if (reward.RewardId == Tournament) tournament.AddPlayerPoints(reward.Value);
        else weeklyTournament.AddUserScore(reward.Value);
        return true;
    }

    protected override async Task Show(IReadOnlyList<BaseRewardItemWidget> items)
    {
        foreach (var points in items.GroupBy(item => item.RewardData.RewardId))
        {
            // Taken to include the new points already, which is why the panel starts from the
            // score less their sum: 50 with 20 new points counts up from 30.
            var score = points.Key == Tournament ? tournament.GetCurrentPlayerPoints() : weeklyTournament.Score;
            var ended = new TaskCompletionSource();
            CollectItems(points);
            var panel = await uiManager.ShowPanelType<CurrencyRewardPanel>(new CurrencyRewardPanelData
            {
                Reward = RewardModuleConverter.Convert(points.Select(item => item.RewardData), RewardType.TournamentCurrency, points.Key),
                LastCounterValue = score - Sum(points), RewardSpawnPosition = points.First().Node.Position, EventCompleted = ended.SetResult,
            }, showInstant: true);
            // The panel completes the task through EventCompleted; its token ends the wait if it
            // is destroyed before that.
            if (panel is not null) await ended.Task.WaitAsync(panel.DestroyToken);
            uiManager.HidePanel<CurrencyRewardPanel>(hideInstant: true);
            signalBus.TryFire(new CurrencyRewardHasBeenAppliedSignal(points.Key));
        }
    }
}
