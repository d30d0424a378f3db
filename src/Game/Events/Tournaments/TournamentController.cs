using Zarnock.Engine;

namespace Zarnock.Game.Events;

[Unfinished("there are no tournaments yet")]
public sealed class TournamentController
{
    public bool IsTournamentActive() => false;
    public int GetCurrentPlayerPoints() => 0;
    public int GetPlayerPlace() => 0;

    /// <summary>The best place that the player was told of.</summary>
    public int LastPlayerPlace { get; set; }

    /// <summary>Counts only while the tournament runs.</summary>
    public void AddPlayerPoints(int points) { }
}

[Unfinished("there are no tournaments yet")]
public sealed class WeeklyTournamentModule
{
    public bool IsActive => false;
    public int Score => 0;

    /// <summary>Ranks everybody anew, and saves.</summary>
    public void AddUserScore(int points) { }
}

[Unfinished("there are no tournaments yet")]
public sealed class TournamentProvider
{
    public bool IsTournamentEnabled => false;

    public int GetPointCountByWin() => 0;
}
