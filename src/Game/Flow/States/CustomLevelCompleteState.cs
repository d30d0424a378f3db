namespace Zarnock.Game.Flow;

/// <summary>The level is won. Its result is on the screen by then: the states only go on.</summary>
public sealed class CustomLevelCompleteState : LevelEndState
{
    protected override void OnEnter()
    {
        base.OnEnter();
        if (GameConfig.UnloadLevelBeforeResult) LevelLoader.TryHideCurrentLevel();
        OnStateComplete();
    }

    protected override void PreConfigurateSessionData(SessionArgs session) => session.IsWin = true;

    protected override void OnStateComplete() => Machine.SetTrigger(OnNext);

    /// <summary>Plays the level once more, as if it had not been won.</summary>
    protected override void OnLevelRestart()
    {
        User.Data.CurrentLevelIndex.Value--;
        User.Data.AttemptsLevel--;
        User.Data.AttemptsCount = 1;
        User.Save();
        Machine.SetTrigger(OnNext);
    }

    protected override void OnReturnToMenu() => Machine.SetTrigger(OnMenu);
}
