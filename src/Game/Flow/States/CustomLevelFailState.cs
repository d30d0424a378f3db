/*
 * Reports a lost level through the base class and restarts it in the same entry, without waiting
 * for an answer. The OnNext trigger leads by way of LevelStart back into play.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

/// <summary>The level is lost, and the player has chosen to begin it anew.</summary>
public sealed class CustomLevelFailState : LevelEndState
{
    [Inject] readonly SignalBus m_signalBus = null!;

    protected override void OnEnter()
    {
        // Has to come first: the session is filled and sent before BeginAnew touches the level's
        // data.
        base.OnEnter();
        OnLevelRestart();
    }

    protected override void PreConfigurateSessionData(SessionArgs session) => (session.IsWin, session.RestartsCount) = (false, Machine.GetInteger(Restarts));

    protected override void OnLevelRestart()
    {
        LevelDataProvider.BeginAnew();
        // Takes effect in the next update, so the attempt is counted before LevelStart is entered.
        Machine.SetTrigger(OnNext);
        User.IncAttemptsCount();
    }

    protected override void OnReturnToMenu()
    {
        m_signalBus.TryFire(new OpenMenuSignal(IsAfterLevel: true));
        Machine.SetTrigger(OnMenu);
    }
}
