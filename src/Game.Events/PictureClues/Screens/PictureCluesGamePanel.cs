/*
 * Adapts the common game panel to this mode: it names the mode, opens the menu, counts attempts in
 * the mode's own storage and sends its analytics. The base class decides when each override runs.
 * Changes to the storage are saved at once.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>The screen of a level with its picture above the board.</summary>
public sealed class PictureCluesGamePanel : BaseGamePanel
{
    [Inject] PictureCluesStorageModel StorageModel { get; set; } = null!;
    [Inject] PictureCluesAnalytics PictureCluesAnalytics { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    protected override ELevelMode GetLevelMode() => ELevelMode.PictureClues;

    protected override void ShowMenu() => PoolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();

    protected override void IncreaseAttemptsCount()
    {
        StorageModel.Data.AttemptsCount++;
        StorageModel.Save();
    }

    protected override void SendLevelStartEvent(BaseLevelData levelData)
    {
        base.SendLevelStartEvent(levelData);
        PictureCluesAnalytics.SendStartLevelEvent(levelData);
        // The tutorial step goes out for the first level start only; the ordinary start event
        // above goes out each time.
        if (StorageModel.Data.FirstLevelAnalyticsStartStepSent) return;
        PictureCluesAnalytics.SendTutorialStepAnalytics("tutorial_start_step", 20, "first_level");
        StorageModel.Data.FirstLevelAnalyticsStartStepSent = true;
        StorageModel.Save();
    }

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        // Hidden by its own type, which has to match the panel that was shown.
        UIManager.HidePanel<PictureCluesGamePanel>();
    }
}
