namespace Halvane;

public enum PlaybackClock : byte
{
    /// <summary>Game time: it slows down and stops with the game.</summary>
    Scaled,
    Unscaled,
    /// <summary>Stands still. Whoever owns what runs on it advances it.</summary>
    Manual,
}
