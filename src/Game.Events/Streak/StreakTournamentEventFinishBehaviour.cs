/*
 * Tells the shared finish flow how a streak tournament stands: completed at a full streak, expired
 * once it is lost or out of time. The answers come from the provider and the model, which share
 * the stored tournament, while the controller records a put-away one as finished without a win.
 */
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Streak;

/// <summary>Who has fallen off was told so before, and may have chosen it: it ends without another word.</summary>
public sealed class StreakTournamentEventFinishBehaviour(
    StreakTournamentProvider provider, StreakTournamentDataModel model, StreakTournamentController controller, StreakTournamentAnalytics analytics)
    : BaseEventFinishBehaviour
{
    public override void PutAway(EventStorageData data)
    {
        // A failed level or a failed event is reported as a loss; a tournament put away without
        // either goes out as a timeout.
        analytics.SendTournamentEvent(data, provider.IsPlayerLost ? TournamentReports.Lose : StreakTournamentAnalytics.LoseTimeoutTournamentAction);
        controller.MarkAsFinished(isWin: false);
        base.PutAway(data);
    }

    public override string Describe(EventStorageData data) =>
        Terms.Translate("Progress NM", model.Data.WinStreakCount, StreakTournamentRemoteConfig.StreakCountToComplete);

    /// <summary>
    /// One win is enough, but a loss cancels it: after seven wins and then a failed level this is
    /// false.
    /// </summary>
    protected override bool HasTakenPart(EventStorageData data) => !provider.IsPlayerLost && model.Data.WinStreakCount > 0;
    protected override bool IsEventCompleted(EventStorageData data) => provider.IsPlayerWins;

    /// <summary>
    /// Also true when no tournament is active, as the duration is then zero.
    /// </summary>
    protected override bool IsEventExpired(EventStorageData data) =>
        provider.IsPlayerLost || base.IsEventExpired(data) || provider.GetDurationToEnd() <= TimeSpan.Zero;

    /// <summary>The main panel shows the prize at once.</summary>
    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, 95);

    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data);
}
