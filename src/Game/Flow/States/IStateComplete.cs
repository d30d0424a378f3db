namespace Zarnock.Game.Flow;

/// <summary>Tells that what the game is at now is done.</summary>
public interface IStateComplete
{
    event Action OnStateCompleteEvent;

    void OnStateComplete();
}

/// <summary>Tells that the player goes back to the menu.</summary>
public interface ILevelExit
{
    event Action OnReturnToMenuEvent;

    void OnReturnToMenu();
}
