/*
 * Lets a tester jump to a level and complete, fail, restart or reload it. Results go to
 * ILevelResult, while the level number is written straight into the user's data, from which the
 * ids are then looked up.
 */
using System.ComponentModel;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.DebugTools;

/// <summary>Kept for its name: testers meet the <see cref="LevelDebugGame"/>, which knows the board. The level as the game's core knows it.</summary>
public class DebugGame(ILevelResult levelResult, User user, ILevelLoader levelLoader, ILevelsProvider levelsProvider, ModulesController modulesController) : BaseModuleDebug
{
    const string Group = "Game";

    /// <summary>
    /// Starts at 0, below the lowest number allowed, so the first number entered is announced.
    /// </summary>
    int m_lastLevelNumberValue;

    [Category(Group), NumberRange(1, int.MaxValue)]
    public int LevelNumber
    {
        get => user.Data.CurrentLevelIndex.Value + 1;
        set
        {
            // Testers count from 1 and the data from 0: entering 5 stores index 4, and LevelNumber
            // then reads 5 again.
            user.Data.CurrentLevelIndex.Value = value - 1;
            if (LevelNumber == m_lastLevelNumberValue) return;
            m_lastLevelNumberValue = LevelNumber;
            OnPropertyChanged();
            OnPropertyChanged(nameof(LevelId));
        }
    }

    [Category(Group)] public string LevelId => levelsProvider.GetTargetLevelId();
    [Category(Group)] public string SubLevelIds => string.Join("\n\r", levelsProvider.GetCurrentSubLevels());

    protected ModulesController ModulesController => modulesController;

    [Category(Group)] public void CompleteLevel() => levelResult.OnLevelComplete();
    [Category(Group)] public void FailLevel() => levelResult.OnLevelFail();
    [Category(Group)] public void RestartLevel() => levelResult.OnLevelRestart();

    [Category(Group)]
    public void ReloadLevel()
    {
        var id = levelsProvider.GetCurrentSubLevels().ElementAtOrDefault(user.Data.CurrentSubLevel.Value) ?? "";
        // A shown level with a different id is hidden before Show; one with the same id is left in
        // place.
        if (levelLoader.IsLevelShowed && levelLoader.CurrentLevelId != id) levelLoader.TryHideCurrentLevel();
        levelLoader.Show();
    }
}
