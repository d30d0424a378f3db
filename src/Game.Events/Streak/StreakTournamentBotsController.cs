using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Streak;

/// <summary>The rivals of a streak tournament are only a number, which falls with each win of the player.</summary>
public sealed class StreakTournamentBotsController(StreakTournamentDataModel model, StreakTournamentProvider provider)
{
    StreakTournamentData Stored => model.Data;

    public void CreateBots()
    {
        Stored.BotsCount = provider.GetAllParticipantsCount() - 1;
        model.Save();
    }

    /// <summary>Counts a win, and lets rivals drop out: first the crowd, then of the rest as many as the used hints decide.</summary>
    public void AddWin()
    {
        const int Last = StreakTournamentRemoteConfig.StreakCountToComplete;
        var streak = Stored.WinStreakCount = Math.Min(Stored.WinStreakCount + 1, Last);
        var before = Stored.PreviousBotsCount = Stored.BotsCount;

        if (provider.GetRewardData().Segmentation.LastOrDefault(row => row.SpentBoostersCount <= Stored.BoosterUsedCount) is { } segment)
        {
            var (major, range) = (provider.GetRemoteData().MajorBotsCount, StreakTournamentRemoteConfig.DecreaseRegularBotsPerLevelRange);
            Stored.BotsCount = streak switch
            {
                < StreakTournamentRemoteConfig.RegularBotsStreakMax => Math.Max(before - range.GetRandomValue(), major),
                StreakTournamentRemoteConfig.RegularBotsStreakMax => major,
                < Last => Math.Max(before - (before - segment.WinningBotsCount) / 2, 0),
                _ => Math.Max(segment.WinningBotsCount, 0),
            };
        }
        if (streak == Last - 1) Stored.IsPreLastEliminated = Stored.BotsCount != before;
        model.Save();
    }
}
