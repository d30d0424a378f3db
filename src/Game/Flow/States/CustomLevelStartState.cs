namespace Zarnock.Game.Flow;

/// <summary>A level of any mode begins.</summary>
public sealed class CustomLevelStartState : BaseGameState
{
    protected override void OnEnter()
    {
        GameCoreDataModel.LastSessionData.Clear();
        Machine.SetTrigger(OnNext);
    }
}
