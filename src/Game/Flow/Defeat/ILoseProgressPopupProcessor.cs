using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>Warns players who are about to give up more than a level.</summary>
public interface ILoseProgressPopupProcessor
{
    /// <summary>True when there is a warning: it takes over, and carries out what the player then decides.</summary>
    bool TryShowLoseProgressPopup(BaseEndgameController endgameController, bool isRestart);
}

/// <summary>Tells whether a warning or an offer is due.</summary>
public abstract class LoseProgressPopupCondition
{
    public abstract bool CheckPopupCanShowed();
}

/// <summary>A warning. Whoever has something to lose binds one.</summary>
/// <param name="Panel">A <see cref="LoseProgressPopupPanel"/>.</param>
/// <param name="Priority">The highest comes first.</param>
public sealed record LoseProgressPopupResourcesData(Type Panel, int Priority, LoseProgressPopupCondition? Condition = null)
{
    public LoserProgressPopupDataCreator DataCreator { get; init; } = new();
}

/// <summary>Knows which advertisements may follow a warning.</summary>
public class LoserProgressPopupDataCreator
{
    public string RestartInterstitialPlacement { get; init; } = "fail_screen_exit_level_give_up_st";
    public EInterstitialShowPlacement InterRestartFromResultPlacement { get; init; } = EInterstitialShowPlacement.FailRestartLevel;
    public EInterstitialShowPlacement InterRestartFromSettingsPlacement { get; init; } = EInterstitialShowPlacement.SettingsRestartLevel;
    public EInterstitialShowPlacement InterExitToMenuPlacement { get; init; } = EInterstitialShowPlacement.FailExitLevel;

    public virtual LoseProgressPanelData CreatePanelData(BaseEndgameController endgameController, bool isLevelRestart, bool hasLosePanels, Action loseConfirm) =>
        new(endgameController, this) { IsLevelDefeated = true, IsRestartLevel = isLevelRestart, HasLosePanels = hasLosePanels, EventLoseConfirm = loseConfirm };
}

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

/// <summary>Shows all warnings that are due, one after another.</summary>
public sealed class LoseProgressPopupProcessor(List<LoseProgressPopupResourcesData> resources, UIManager uiManager) : ILoseProgressPopupProcessor
{
    public bool TryShowLoseProgressPopup(BaseEndgameController endgameController, bool isRestart)
    {
        var due = new Queue<LoseProgressPopupResourcesData>(
            resources.Where(static warning => warning.Condition?.CheckPopupCanShowed() != false).OrderByDescending(static warning => warning.Priority));
        if (due.Count == 0) return false;
        ShowNext();
        return true;

        void ShowNext()
        {
            var warning = due.Dequeue();
            uiManager.ShowPanel(warning.Panel, warning.DataCreator.CreatePanelData(endgameController, isRestart, due.Count > 0, ShowNext));
        }
    }
}
