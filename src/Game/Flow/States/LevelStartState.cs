/*
 * Prepares the shared session, the user's progress and the machine's counters, then goes on to
 * play.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Flow;

/// <summary>Kept for its name: the game goes through <see cref="CustomLevelStartState"/>. A level begins.</summary>
public class LevelStartState : BaseGameState
{
    [Inject] readonly IAnalytics m_analytics = null!;
    [Inject] readonly GameCoreAnalyticsConfig m_analyticsConfig = null!;
    [Inject] readonly ILevelsProvider m_levelsProvider = null!;

    protected override void OnEnter()
    {
        GameCoreDataModel.LastSessionData.Clear();
        User.IncAttemptsCount();
        SetLevelParams();
        Machine.SetTrigger(OnNext);
    }

    protected virtual void SetLevelParams()
    {
        // The index counts from 0 and the number from 1, so index 0 gives level 1.
        User.Data.CurrentLevelNumber = User.Data.CurrentLevelIndex.Value + 1;
        User.Data.CurrentSubLevel.Value = 0;
        User.Save();
        // The graph reads this count: above 0, a win leads to SubLevelComplete instead of
        // LevelComplete.
        Machine.SetInteger(SubLevels, m_levelsProvider.GetCurrentSubLevels().Count);
        // Gives back the full number of free restarts, which LevelFailState then counts down.
        Machine.SetInteger(Restarts, GameConfig.Restarts);
        if (m_analyticsConfig.SendEventGameStart) m_analytics.CustomEvent("game_start_level");
    }
}
