/*
 * Shows the rules of the cards, once unasked and later on request. One stored flag joins the
 * parts: the panel sets it, the controller reads it as TutorialShowed, and SolitaireGameplayPanel
 * checks it before its previews.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The rules of the cards.</summary>
public sealed class SolitaireInfoPanel : DailyTournamentInfoPanel, IGameplayPauseElement, IExplanation
{
    [Inject] SolitaireEventStorageModel Storage { get; set; } = null!;

    protected override bool IsPanelShown() => Storage.Data.IsInfoPanelShown;

    protected override void MarkPanelAsShowed()
    {
        Storage.Data.IsInfoPanelShown = true;
        // Saved at once, so that the rules do not come unasked again after a restart.
        Storage.Save();
    }
}

public sealed class SolitaireInfoPanelController(
    EventPanelShowProcessor panels, UIManager uiManager, SolitaireEventStorageModel storage, SolitaireDataProvider dataProvider)
    : DailyTournamentTutorialController(panels, uiManager)
{
    protected override bool TutorialShowed => storage.Data.IsInfoPanelShown;
    protected override string EventName => storage.Data.CurrentLevelsEventName;

    protected override string GetTutorialPanelGuid() => dataProvider.GetInfoPanelGUID();
}

public sealed class SolitaireGameplayInfo(SolitaireInfoPanelController infoPanel) : IGameplayInfo
{
    public ELevelMode LevelMode => ELevelMode.SolitaireEvent;

    /// <summary>
    /// Forced, because the flag is normally set by the time a player asks. Nobody waits for the
    /// end, so there is no callback.
    /// </summary>
    public void ShowInfo() => infoPanel.ShowTutorial(forceShow: true, onCompleted: null);
}

sealed class SolitaireInfoPanelTemplate : SolitaireInfoTemplate<SolitaireInfoPanel>;
