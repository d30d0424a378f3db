using Zarnock.Game.Play;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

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
