/*
 * Puts the panel of rivals in front of the base class's tutorial: ShowTutorial explains at once if
 * that panel has been seen, and otherwise when it hides.
 */
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Streak;

/// <summary>Each tournament begins with finding rivals, unless its invitation has shown them; the first is also explained.</summary>
public sealed class StreakTournamentTutorialController(StreakTournamentDataModel model, EventPanelShowProcessor panels, UIManager uiManager)
    : DailyTournamentTutorialController(panels, uiManager)
{
    readonly UIManager m_uiManager = uiManager;

    protected override bool TutorialShowed => model.Data.IsInfoPanelShowed;
    protected override string EventName => model.Data.TournamentName;

    public override void ShowTutorial(bool forceShow, Action? onCompleted)
    {
        // Explain carries the caller's forceShow and onCompleted along, so the base class gets
        // them unchanged on either way.
        if (model.Data.IsMatchingPanelShowed) Explain();
        else m_uiManager.ShowPanel<StreakTournamentMatchingPanel>(new BaseEventTutorialPanelData { TutorialDetails = EventName, OnEventPanelHide = Explain });

        void Explain() => base.ShowTutorial(forceShow, onCompleted);
    }
}
