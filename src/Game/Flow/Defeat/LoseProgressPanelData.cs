using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

public sealed class LoseProgressPanelData(BaseEndgameController endgameController, LoserProgressPopupDataCreator placements) : UIPanelData
{
    /// <summary>False when the player is about to leave a level that could still be won.</summary>
    public bool IsLevelDefeated { get; init; }

    /// <summary>Giving up begins the level anew; else it leads to the menu.</summary>
    public bool IsRestartLevel { get; init; }

    /// <summary>Another warning follows, by <see cref="EventLoseConfirm"/>.</summary>
    public bool HasLosePanels { get; init; }
    public Action? EventLoseConfirm { get; init; }

    public BaseEndgameController EndgameController => endgameController;
    public LoserProgressPopupDataCreator Placements => placements;
    public string LevelId => endgameController.LevelId;
    public BaseLevelData LevelData => endgameController.LevelData ?? throw new InvalidOperationException("No level is played.");
}
