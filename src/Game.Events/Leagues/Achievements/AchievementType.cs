namespace Zarnock.Game.Events.Leagues;

/// <summary>Saved and sent as numbers.</summary>
public enum AchievementType
{
    /// <summary>All points that were ever won in the leagues.</summary>
    WeeklyTournamentScoreSum = 0,

    /// <summary>Weeks that ended in first place.</summary>
    WeeklyTournamentFirstPlaceCount = 1,

    /// <summary>The highest league that was reached, from 1.</summary>
    WeeklyTournamentLeagueUp = 2,
}

public sealed class AchievementConfig
{
    public AchievementType AchievementType { get; set; }

    /// <summary>One for each level, the lowest first. The server spells it so.</summary>
    public List<float> AcvhievementGoals { get; set; } = [];

    /// <summary>The goal that comes after so many; the last one when all are reached.</summary>
    public float GetGoal(int level) => AcvhievementGoals[Math.Clamp(level, 0, AcvhievementGoals.Count - 1)];
}
