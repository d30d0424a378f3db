/*
 * Records a won level, moves progress to the next one, and then leaves by the result screen, the
 * menu or the next state. Each of these ways comes back as OnReturnToMenu or OnStateComplete,
 * which set the trigger, behind a cover if the settings ask for it.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

/// <summary>Kept for its name: the game goes through <see cref="CustomLevelCompleteState"/>. The level is won.</summary>
public class LevelCompleteState : LevelEndState
{
    [Inject] readonly IGameCore m_gameCore = null!;
    [Inject] readonly ILevelCompleteListener[] m_listeners = [];

    protected override void PreConfigurateSessionData(SessionArgs session) => session.IsWin = true;

    protected override void OnEnter()
    {
        base.OnEnter();
        // Must precede the increment, or the next level would be marked as completed.
        User.Data.AddCurrentLevelIndexToCompleted();
        User.Data.CurrentLevelIndex.Value++;
        User.Data.CurrentSubLevel.Value = 0;
        User.Save();
        if (GameConfig.UnloadLevelBeforeResult) LevelLoader.TryHideCurrentLevel();
        // The index already points at the next level, so that is the one loaded.
        if (GameConfig.LevelPreLoads) LevelLoader.Load();
        OnTrackEvent();
        // CurrentLevelNumber was set at the level's start and is not moved here: a level with
        // index 4 is told as 5, though the index is now 5 as well.
        foreach (var listener in m_listeners) listener.OnLevelComplete(User.Data.CurrentLevelNumber);

        if (GameConfig.ShowResultScreen) m_gameCore.ShowResult(GameCoreDataModel.LastSessionData);
        else if (GameConfig.ShowMenuAfterLevel) ReturnToMenu();
        else CompleteState();
    }

    /// <summary>Plays the level once more, as if it had not been won.</summary>
    protected override void OnLevelRestart()
    {
        User.Data.CurrentLevelIndex.Value--;
        User.Data.AttemptsLevel--;
        User.Data.AttemptsCount = 1;
        User.Save();
        NextState(OnNext);
    }

    protected override void OnStateComplete() => NextState(OnNext);
    protected override void OnReturnToMenu() => NextState(OnMenu);
}
