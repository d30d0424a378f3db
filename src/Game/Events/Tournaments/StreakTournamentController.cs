using Zarnock.Engine;

namespace Zarnock.Game.Events;

[Unfinished("there are no tournaments yet")]
public sealed class StreakTournamentController
{
    /// <summary>Shows how far the player has come, if there is something to show. True when an advertisement may follow.</summary>
    public Task<bool> TryShowEventProgressPanelAsync() => Task.FromResult(true);
}
