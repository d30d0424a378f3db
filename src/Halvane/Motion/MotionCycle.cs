namespace Halvane;

/// <summary>What a motion does each time it is repeated.</summary>
public enum MotionCycle : byte
{
    Restart,
    /// <summary>Goes back, and eases into its start as it did into its end.</summary>
    Yoyo,
    /// <summary>Goes on from where it ended.</summary>
    Incremental,
    /// <summary>Goes back like a film run in reverse.</summary>
    PingPong,
}
