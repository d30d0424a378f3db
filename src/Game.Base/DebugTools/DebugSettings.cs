namespace Zarnock.Game.DebugTools;

/// <summary>What the program was started with. Set it before the game starts.</summary>
public static class DebugSettings
{
    /// <summary>Whether the debug console and its pages exist. For a player they don't.</summary>
    public static bool IsEnabled { get; set; }
}
