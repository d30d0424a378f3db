namespace Zarnock.Game.Meta;

/// <summary>The kind of screen that the player is on.</summary>
public enum EGameState
{
    MenuPanel = 0,
    GamePanel = 1,
    WinPanel = 2,
}

/// <summary>For those who have to know where the player is. The screens say so when they appear.</summary>
public static class GameStateProvider
{
    public static EGameState CurrentState { get; set; }

    /// <summary>The player comes to the menu from a level.</summary>
    public static bool EnterHudFromLevel { get; set; }
}
