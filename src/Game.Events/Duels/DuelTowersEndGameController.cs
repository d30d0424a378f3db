using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Duels;

/// <summary>A full board ends a duel, but only the points tell who has won it.</summary>
public sealed class DuelTowersEndGameController(UIManager uiManager, DuelTowersStorageModel storage, DuelTowersEventController duel, User user)
    : BaseEndgameController
{
    /// <summary>Where the player's record keeps the duels.</summary>
    const string BundleId = "duel_towers_bundle";

    public override bool IsWon => duel.IsWonOrDrawn;

    public override void CompleteLevel()
    {
        duel.CompleteLevel();
        var levels = user.Data.LevelsData;
        levels.CompleteLevel(BundleId, (levels.BundlesProgress.GetValueOrDefault(BundleId)?.CurrentLevelIndex.Value ?? 0) + 1);
        user.Save();
    }

    /// <summary>Who leaves a duel has lost it.</summary>
    protected override void KeepUndecided() { }

    public override void ReviveGame()
    {
        base.ReviveGame();
        storage.ProgressData.RevivesCount++;
        storage.Save();
    }

    protected override void ShowWinPanel(BaseWinPanelPanelData data) => uiManager.ShowPanel<DuelTowersWinPanel>(data);

    protected override void InvokeEndGameEvent(LevelEnd end, bool fromDebug) =>
        base.InvokeEndGameEvent(end == LevelEnd.Won && !duel.IsPlayerWin ? LevelEnd.Beaten : end, fromDebug);
}
