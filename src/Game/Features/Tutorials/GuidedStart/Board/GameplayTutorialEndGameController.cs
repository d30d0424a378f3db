using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Ends a level of the guided start. No result is shown.</summary>
public sealed class GameplayTutorialEndGameController(GameplayTutorialDataModel dataModel, GameplayTutorialProvider provider) : EndlessEndGameController
{
    /// <summary>For the levels that end by a button.</summary>
    public void Win(BaseFieldController fieldController) => WinGame(fieldController, formDebug: false, skipStages: false);

    public override void CompleteLevel()
    {
        if (provider.Position == 0) dataModel.Data.IsSpecialLevelShown = true;
        else if (provider.IsFinishTutorialLevel()) dataModel.Data.IsTutorialFinishShown = true;
        else base.CompleteLevel();
        dataModel.IsSpecialLevel = false;
        dataModel.Save();
    }

    public override void ReportCompletion(StatisticsLevelCompletedData data)
    {
        if (!dataModel.IsSpecialLevel) base.ReportCompletion(data);
    }

    protected override bool WinGame(BaseFieldController fieldController, bool formDebug, bool skipStages)
    {
        fieldController.DeselectCells();
        InvokeEndGameEvent(LevelEnd.Won, formDebug);
        Book(formDebug).Forget();
        return true;
    }

    protected override void OnLevelFailed(IEndGameProcessor processor)
    {
        UnSubscribeFailLevelEvents();
        FireLevelFailedEvent(processor);
        if (provider.CanShowRevivePopup())
        {
            KeepUndecided();
            processor.ProcessEndGame(ShowDefeatPopup);
        }
        // The player knows nothing of mistakes yet, and a board without any left takes no more letters.
        else (processor as IReviveProcessor)?.ProcessRevive(byOffer: false);
    }
}
