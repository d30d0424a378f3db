using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

public interface IDailyTournamentTutorialController
{
    /// <param name="forceShow">Also to a player who has seen it.</param>
    /// <param name="onCompleted">Called at once when nothing is shown.</param>
    void ShowTutorial(bool forceShow, Action? onCompleted);
}

public abstract class DailyTournamentTutorialController(EventPanelShowProcessor panels, UIManager uiManager) : IDailyTournamentTutorialController
{
    protected abstract bool TutorialShowed { get; }
    protected abstract string EventName { get; }

    public virtual void ShowTutorial(bool forceShow, Action? onCompleted)
    {
        if ((forceShow || !TutorialShowed) && GetTutorialPanelGuid() is { Length: > 0 } panelId)
            uiManager.ShowPanel(panelId, new BaseEventTutorialPanelData { TutorialDetails = EventName, OnEventPanelHide = onCompleted });
        else
            onCompleted?.Invoke();
    }

    /// <summary>With the panel over which it may lie open.</summary>
    public void HideTutorial() => uiManager.HidePanel(GetTutorialPanelGuid());

    protected virtual string GetTutorialPanelGuid() => panels.GetResourcesPanelGuid(EventName, EEventResourcesType.EventTutorialPanel);
}
