namespace Zarnock.Game.Flow;

/// <summary>Lies over a board to explain something on it, and is read before the player goes on.</summary>
public interface IExplanation
{
    /// <summary>The player can't have seen it yet: what is typed is still meant for the board.</summary>
    bool IsArriving { get; }
}
