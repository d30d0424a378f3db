namespace Zarnock.Game.Board;

/// <summary>How far a bomb has come. Saves hold the numbers.</summary>
public enum BombState
{
    /// <summary>The first sign of the next bomb: a small circle.</summary>
    Circle = 0,
    /// <summary>The next bomb, seen whole, before its moves count down.</summary>
    Inactive = 1,
    Active = 2,
    /// <summary>Waits unseen for its turn.</summary>
    Hidden = 3,
    Resolved = 4,
}
