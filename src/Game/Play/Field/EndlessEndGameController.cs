/*
 * Carries the campaign's stored state through the end of a level. A win advances the level index
 * and the pointer. A failure of a single-stage level is saved as a pending loss at once; reviving
 * withdraws it, while giving up or returning to the menu tries to move the pointer on. Levels of
 * several stages skip both the loss mark and that pointer step.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play;

/// <summary>Keeps the campaign's progress as its levels end.</summary>
public class EndlessEndGameController : BaseEndgameController
{
    /// <summary>Where the player's record keeps the campaign.</summary>
    const string BundleId = "endless_bundle";

    [Inject] readonly UIManager m_uiManager = null!;
    [Inject] readonly EndlessStorageModel m_endlessStorageModel = null!;
    [Inject] readonly EndlessLevelPointerController m_endlessLevelPointerController = null!;
    [Inject] readonly EndlessLevelsCountProvider m_endlessLevelsCountProvider = null!;
    [Inject] readonly EndlessRemoteLevelsLoader m_endlessRemoteLevelsLoader = null!;
    [Inject] readonly IStatisticsEndlessCompletedListener m_endlessCompletedListener = null!;
    [Inject] readonly User m_user = null!;

    EndlessStorage Storage => m_endlessStorageModel.Data;

    public override void ReportCompletion(StatisticsLevelCompletedData data)
    {
        base.ReportCompletion(data);
        m_endlessCompletedListener.EndlessLevelCompleted();
    }

    public override void CompleteLevel()
    {
        if (m_endlessLevelsCountProvider.IsNextBundleExists) m_endlessRemoteLevelsLoader.TryLoadNextBundle();
        // Must come before the player's record is written below, which takes the raised value:
        // finishing at index 4 stores 5 in both places.
        Storage.CurrentLevelIndex.Value++;
        Storage.AttemptsCount = Storage.RevivesCount = 0;
        m_endlessLevelPointerController.IncreaseLevelPointer();

        m_user.Data.LevelsData.CompleteLevel(BundleId, Storage.CurrentLevelIndex.Value);
        m_user.Save();
    }

    public override void LooseLevel()
    {
        TryPutOffLevel();
        base.LooseLevel();
    }

    public override void ReturnToMenu()
    {
        TryPutOffLevel();
        base.ReturnToMenu();
    }

    public override void ReviveGame()
    {
        // Counted before MarkAsLost, whose save then writes the new count together with the
        // withdrawn loss.
        Storage.RevivesCount++;
        MarkAsLost(false);
        base.ReviveGame();
    }

    protected override void ShowWinPanel(BaseWinPanelPanelData data) => m_uiManager.ShowPanel<EndlessWinPanel>(data);

    protected override void OnLevelFailed(IEndGameProcessor processor)
    {
        base.OnLevelFailed(processor);
        // Whoever closes the game now has lost the level too.
        if (IsSingleStage) MarkAsLost(true);
    }

    void TryPutOffLevel()
    {
        if (IsSingleStage) m_endlessLevelPointerController.TryIncreaseLevelPointer();
    }

    /// <summary>
    /// Flag and level id change together and are saved at once, so the stored state never names a
    /// level without a pending loss.
    /// </summary>
    void MarkAsLost(bool isLost)
    {
        (Storage.IsIncreasePointerRequired, Storage.IncreasePointerRequiredLevelId) = (isLost, isLost ? LevelId : "");
        m_endlessStorageModel.Save();
    }
}
