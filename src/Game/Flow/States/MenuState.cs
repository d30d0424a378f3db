using Zarnock.Engine;

namespace Zarnock.Game.Flow;

/// <summary>The game is at its menu until a level is started.</summary>
[Unfinished("the core's own menu panel")]
public class MenuState : BaseGameState
{
    protected override void OnEnter()
    {
        if (GameConfig.ShowMenu) Uncover();
        else CompleteState();
    }

    protected override void OnStateComplete() => Machine.SetTrigger(OnNext);
}
