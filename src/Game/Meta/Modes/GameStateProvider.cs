namespace Zarnock.Game.Meta;

/// <summary>The kind of screen that the player is on.</summary>
public enum EGameState
{
    MenuPanel = 0,
    GamePanel = 1,
    WinPanel = 2,
}

/// <summary>Where the player is. Everybody may ask; only the screens of a level and of its result, the menu, and the way out of a level say so.</summary>
public static class GameStateProvider
{
    public static EGameState CurrentState { get; private set; }

    /// <summary>The player comes to the menu from a level.</summary>
    public static bool EnterHudFromLevel { get; private set; }

    public static void EnterLevel() => CurrentState = EGameState.GamePanel;
    public static void EnterResult() => CurrentState = EGameState.WinPanel;
    public static void EnterMenu() => CurrentState = EGameState.MenuPanel;

    /// <summary>Some events have a menu of their own, to which their levels lead back.</summary>
    public static void LeaveLevel() => (CurrentState, EnterHudFromLevel) = (EGameState.MenuPanel, true);

    internal static void Reset() => (CurrentState, EnterHudFromLevel) = (EGameState.MenuPanel, false);
}
