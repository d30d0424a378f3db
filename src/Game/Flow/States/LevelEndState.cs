using Zarnock.Engine.Composition;

namespace Zarnock.Game.Flow;

/// <summary>A level is over. What its result has to tell is put together before anything else.</summary>
public abstract class LevelEndState : BaseGameState
{
    [Inject] readonly SignalBus m_signalBus = null!;

    protected virtual bool NeedHideLevelOnExit => true;

    protected override void OnEnter()
    {
        var session = GameCoreDataModel.LastSessionData;
        PreConfigurateSessionData(session);
        m_signalBus.TryFire(session);
    }

    protected override void OnExit()
    {
        if (NeedHideLevelOnExit) LevelLoader.TryHideCurrentLevel();
        ForgetCover();
    }

    protected abstract void PreConfigurateSessionData(SessionArgs session);

    /// <summary>Reports that the level was won or lost.</summary>
    protected virtual void OnTrackEvent() { }

    protected void NextState(string trigger)
    {
        if (GameConfig.SwitchStatesWithTransactPanel) Cover(() => Machine.SetTrigger(trigger));
        else Machine.SetTrigger(trigger);
    }
}
