/*
 * Values combine by bitwise or: Mistakes | Timer is 1 | 4 = 5.
 */
namespace Zarnock.Game.Play;

/// <summary>What a revive gives back.</summary>
[Flags]
public enum EReviveResourceType
{
    None = 0,
    Mistakes = 1,
    Bombs = 2,
    MistakesAndBombs = Mistakes | Bombs,
    Timer = 4,
    MistakesAndTimer = Mistakes | Timer,
    Moves = 8,
}
