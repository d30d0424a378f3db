/*
 * Moves the mode on to its next level after a win and tells the player's general level data about
 * it. A loss or a return to the menu leaves the index alone and drops the saved state of the
 * level, so it is not resumed from there.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Keeps the mode's progress as its levels end.</summary>
public sealed class PictureCluesEndGameController : BaseEndgameController
{
    [Inject] readonly UIManager m_uiManager = null!;
    [Inject] readonly PictureCluesStorageModel m_storageModel = null!;
    [Inject] readonly User m_user = null!;

    PictureCluesStorage Storage => m_storageModel.Data;

    /// <summary>As the menu and the board call it.</summary>
    public override string GetLevelTitle() => Terms.Translate("pictures.level", Storage.CurrentLevelIndex + 1);

    public override void CompleteLevel()
    {
        Storage.CurrentLevelIndex++;
        Storage.AttemptsCount = Storage.RevivesCount = 0;
        m_storageModel.Save();

        // The index has already been raised, so this is the number of completed levels: after the
        // first win it passes 1, not 0.
        m_user.Data.LevelsData.CompleteLevel(PictureCluesConstants.BundleId, Storage.CurrentLevelIndex);
        m_user.Save();
    }

    public override void LooseLevel()
    {
        base.LooseLevel();
        ForgetLevel();
    }

    public override void ReturnToMenu()
    {
        base.ReturnToMenu();
        ForgetLevel();
    }

    protected override void ShowWinPanel(BaseWinPanelPanelData data) => m_uiManager.ShowPanel<PictureCluesWinPanel>(data);

    void ForgetLevel()
    {
        // Writes the storage only if there was a save to remove.
        if (Storage.LevelsSaves.Remove(LevelId)) m_storageModel.Save();
    }
}
