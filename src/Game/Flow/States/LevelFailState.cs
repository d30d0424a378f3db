/*
 * Handles a lost level and uses up its free restarts, which are counted in the machine's Restarts
 * integer. LevelStartState fills that count, and a LevelRestart bypasses it, so the count lasts
 * from one try to the next.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Flow;

/// <summary>Kept for its name: the game goes through <see cref="CustomLevelFailState"/>. The level is lost.</summary>
public class LevelFailState : LevelEndState
{
    [Inject] readonly IAnalytics m_analytics = null!;
    [Inject] readonly GameCoreAnalyticsConfig m_analyticsConfig = null!;
    [Inject] readonly IGameCore m_gameCore = null!;

    protected override void PreConfigurateSessionData(SessionArgs session) => (session.IsWin, session.RestartsCount) = (false, Machine.GetInteger(Restarts));

    protected override void OnEnter()
    {
        base.OnEnter();
        var session = GameCoreDataModel.LastSessionData;
        if (GameConfig.ShowResultScreen) m_gameCore.ShowResult(session);
        // The loss is reported once no free restart is left. With 2 restarts, the first two losses
        // lower the count to 1 and 0, and the third is reported.
        if (session.RestartsCount < 1) OnTrackEvent();
        else Machine.SetInteger(Restarts, session.RestartsCount - 1);
    }

    protected override void OnTrackEvent()
    {
        if (m_analyticsConfig.SendEventGameFail) m_analytics.CustomEvent("game_fail_level");
    }

    protected override void OnLevelRestart()
    {
        NextState(LevelRestart);
        // LevelRestart skips LevelStartState, which would otherwise count the attempt.
        User.IncAttemptsCount();
    }

    protected override void OnStateComplete() => NextState(OnNext);
    protected override void OnReturnToMenu() => NextState(OnMenu);
}
