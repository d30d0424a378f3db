/*
 * Announces a run of the event and explains its rules. On showing, the start panel asks Announce()
 * for the run, starts the timer with it and reports the start of a tutorial step; closing reports
 * the end of that step. The go button closes the popup and hands control to
 * WordsExcavationUiFlowController. The rules panel and its presenter share one flag in
 * WordsExcavationDataModel, which the panel sets and both read.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Announces a run, and leads to the digging.</summary>
public sealed class WordsExcavationEventStartPanel : EventStartNotificationPanel
{
    const int StepNumber = 1;
    const string StepName = "start_popup";

    [Wired] internal EventTimerWidget m_timer = null!;
    [Wired] internal TutorialStepEventAnalytics m_stepAnalytics = null!;

    [Inject] WordsExcavationUiFlowController Flow { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // Without a run the popup closes through the base method, not the override below, so that
        // no end is reported for a step that never started.
        if (Announce() is not { } run)
        {
            base.OnClosePanel(EStackablePanelCloseAction.Close);
            return;
        }
        m_timer.Initialize(run);
        m_stepAnalytics.SendStartStepAnalytics(StepNumber, StepName);
    }

    protected override void OnGoClick()
    {
        // The popup is closed and its step reported before the flow hides the menu and opens the
        // digging.
        OnClosePanel(EStackablePanelCloseAction.Play);
        Flow.ShowEventPanel();
    }

    protected override void OnClosePanel(EStackablePanelCloseAction action)
    {
        FreeSubscribers();
        m_stepAnalytics.SendEndStepAnalytics(StepNumber, StepName);
        base.OnClosePanel(action);
    }
}

public sealed class WordsExcavationInfoPanelPresenter(EventPanelShowProcessor panels, UIManager uiManager, WordsExcavationDataModel model)
    : DailyTournamentTutorialController(panels, uiManager)
{
    /// <summary>
    /// The same flag that WordsExcavationInfoPanel sets through MarkInfoPanelAsShown, so a showing
    /// there counts here too.
    /// </summary>
    protected override bool TutorialShowed => model.IsInfoPanelShown;
    protected override string EventName => WordsExcavationConstants.Ids.EventName;
}

/// <summary>The rules of the digging, which appear one after another the first time.</summary>
public sealed class WordsExcavationInfoPanel : DailyTournamentInfoPanel
{
    [Inject] WordsExcavationDataModel Model { get; set; } = null!;

    protected override bool IsPanelShown() => Model.IsInfoPanelShown;

    protected override void MarkPanelAsShowed() => Model.MarkInfoPanelAsShown();
}

sealed class WordsExcavationInfoPanelTemplate() : EventRulesTemplate<WordsExcavationInfoPanel>(
    ("pickaxe", "dig.rule_earn"), ("quill", "dig.rule_dig"), ("gift", "dig.rule_chest"));

sealed class WordsExcavationEnterButtonTemplate : Template<WordsExcavationEventEnterButton>
{
    protected override Node Build(WordsExcavationEventEnterButton widget) =>
        EventEnterButtonTemplates.Tile(widget, new WordsExcavationEventProgressWidget(), EventEnterButtonTemplates.Sign("pickaxe"));
}
