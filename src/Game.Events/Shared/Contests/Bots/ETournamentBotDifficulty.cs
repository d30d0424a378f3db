/*
 * Grades bots in four steps; an unset value equals Easy, 0.
 */
namespace Zarnock.Game.Events.Shared;

public enum ETournamentBotDifficulty
{
    Easy = 0,
    Medium = 1,
    Hard = 2,
    Super = 3,
}
