using Zarnock.Engine;

namespace Zarnock.Game.Events;

[Unfinished("there are no tournaments yet")]
public sealed class TournamentController
{
    public bool IsTournamentActive() => false;
    public int GetCurrentPlayerPoints() => 0;
}

[Unfinished("there are no tournaments yet")]
public sealed class TournamentProvider
{
    public int GetPointCountByWin() => 0;
}
