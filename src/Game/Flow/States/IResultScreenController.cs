/*
 * Sends the game on after a level: back to the menu if ShowMenuAfterLevel is set, otherwise by
 * completing the state.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Flow;

public interface IResultScreenController
{
    /// <param name="container">Fills the panels that are shown.</param>
    void Show(Container container, SessionArgs session);
}

[Unfinished("the screens of the result; it goes on as if they had been seen")]
public sealed class ResultScreenController(GameCoreConfig config, ILevelExit levelExit, IStateComplete stateComplete) : IResultScreenController
{
    /// <summary>
    /// Can be called from a state's own OnEnter, because BaseGameState subscribes to both events
    /// before that.
    /// </summary>
    public void Show(Container container, SessionArgs session)
    {
        if (config.ShowMenuAfterLevel) levelExit.OnReturnToMenu();
        else stateComplete.OnStateComplete();
    }
}
