/*
 * Keeps the saved state of the current tournament and its day, and tells from the id and the
 * failed flag whether one runs or is finished.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Streak;

[StoredAs("Zarnock.Tournaments.StreakTournamentDataModel")]
public sealed class StreakTournamentDataModel : BinaryDataModel<StreakTournamentData>, IAutoBindDataModel, IAutoLoadDataModel
{
    public bool IsStreakTournamentActive => !string.IsNullOrEmpty(Data.TournamentId);
    public bool IsTournamentFinished => !IsStreakTournamentActive || Data.IsEventFailed;
    public StreakTournamentActivityData Activity => Data.StreakTournamentActivityData;

    /// <summary>Forgets the tournament, but not its day.</summary>
    public void ResetData()
    {
        Data.TournamentId = Data.TournamentName = "";
        Data.IsEventFailed = Data.IsPreLastEliminated = Data.IsLevelFailed = false;
        // IsInfoPanelShowed and IsFirstEventEver are left out, since they outlast a single
        // tournament.
        Data.IsMatchingPanelShowed = Data.FirstLaunchAnimationShowed = Data.IsPlayerWinFinisherShowed = false;
        Data.BotsCount = Data.PreviousBotsCount = 0;
        // Both stay at -1 until the next start sets them to 0.
        Data.WinStreakCount = Data.BoosterUsedCount = -1;
        Save();
    }
}
