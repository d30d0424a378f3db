/*
 * Has the target sublevel shown when the state is entered, behind a cover if the settings ask for
 * one, and turns a win or a fail into a trigger of the state machine.
 */
namespace Zarnock.Game.Flow;

/// <summary>A level, or a part of it, is shown and played.</summary>
public class SubLevelStartState : BaseGameState
{
    protected override void OnEnter()
    {
        LevelResult.OnLevelFailEvent += OnLevelFail;
        LoadLevel();
    }

    protected override void OnExit()
    {
        LevelResult.OnLevelFailEvent -= OnLevelFail;
        ForgetCover();
    }

    protected virtual void LoadLevel()
    {
        // If the screen is already covered, covering it again is skipped and the level is
        // requested at once.
        if (!GameConfig.SwitchStatesWithTransactPanel || IsCovered) Show();
        else Cover(Show);

        void Show() => LevelLoader.Show(callback: OnLevelShowed);
    }

    protected virtual void OnLevelShowed() => Uncover();

    protected virtual void OnLevelFail() => Machine.SetTrigger(LevelFail);

    protected override void OnLevelComplete()
    {
        User.Data.CurrentSubLevel.Value++;
        // With CurrentSubLevel at 0 and SubLevels at 3, a win makes them 1 and 2. The trigger
        // comes last, so that both are up to date when it is set.
        Machine.SetInteger(SubLevels, Machine.GetInteger(SubLevels) - 1);
        Machine.SetTrigger(LevelComplete);
    }
}

/// <summary>A part of a level is won, and others follow.</summary>
public sealed class SubLevelCompleteState : BaseGameState
{
    protected override void OnEnter() => Machine.SetTrigger(OnNext);
}
