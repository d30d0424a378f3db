using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <param name="eventPanelShown">Starts the event.</param>
public sealed class WordsExcavationEventStartPanelData(string eventName, string eventId, Action eventPanelShown) : BaseEventPanelData(eventName, eventId)
{
    public Action EventPanelShown => eventPanelShown;
}

/// <summary>Announces a run, which begins with that, and leads to the digging.</summary>
public sealed class WordsExcavationEventStartPanel : StackablePanelWithData<WordsExcavationEventStartPanelData>
{
    const int StepNumber = 1;
    const string StepName = "start_popup";

    [Wired] internal UIButtonWidget m_closeButton = null!, m_startButton = null!;
    [Wired] internal EventTimerWidget m_timer = null!;
    [Wired] internal TutorialStepEventAnalytics m_stepAnalytics = null!;

    [Inject] WordsExcavationUiFlowController Flow { get; set; } = null!;
    [Inject] WordsExcavationLifetimeController Lifetime { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        Data!.EventPanelShown();
        base.ShowPanel(showInstant);
        if (Lifetime.ActiveEventStorageData is not { } run)
        {
            OnClosePanel(EStackablePanelCloseAction.Close);
            return;
        }
        m_timer.Initialize(run);
        m_stepAnalytics.SendStartStepAnalytics(StepNumber, StepName);
        Subscribe(m_closeButton.EventButtonClick, _ => Close(EStackablePanelCloseAction.Close));
        Subscribe(m_startButton.EventButtonClick, _ =>
        {
            Close(EStackablePanelCloseAction.Play);
            Flow.ShowEventPanel();
        });
    }

    void Close(EStackablePanelCloseAction action)
    {
        FreeSubscribers();
        m_stepAnalytics.SendEndStepAnalytics(StepNumber, StepName);
        OnClosePanel(action);
    }
}

sealed class WordsExcavationEventStartPanelTemplate : Template<WordsExcavationEventStartPanel>
{
    protected override Node Build(WordsExcavationEventStartPanel panel)
    {
        var root = Kit.Popup(panel,
            Kit.Text("event.new", 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 44)),
            Kit.Title("dig.title"),
            EventKit.Scene(UiRect.Box(100, 510), "dig-beach"),
            EventKit.Timer(UiRect.Box(100, 50), out panel.m_timer),
            Kit.Message(out _, "dig.description", 40),
            Kit.MainButton("dig.start", out _).With(out panel.m_startButton),
            EventKit.CloseCross(out panel.m_closeButton));
        root.Add(panel.m_stepAnalytics = new() { m_tutorialType = "Feature", m_tutorialDetails = WordsExcavationConstants.Ids.EventName });
        return root;
    }
}

public sealed class WordsExcavationInfoPanelPresenter(EventPanelShowProcessor panels, UIManager uiManager, WordsExcavationDataModel model)
    : DailyTournamentTutorialController(panels, uiManager)
{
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

/// <summary>Tells how many words are found, of how many. The first number stands out while words are left.</summary>
public sealed class WordsExcavationEventProgressWidget : BaseEventEnterProgressWidget
{
    [Inject] IWordsExcavationProgressProvider Progress { get; set; } = null!;

    public override void ShowWidget(EventStorageData data) => UpdateProgressView(Progress.GetOpenedWordsCount(), Progress.GetTotalWordsCount());

    public override void PreInitialize(EventScheduleData entry) => m_progressText.SetText("");

    protected override void UpdateProgressView(int current, int max) =>
        m_progressText.SetText(Terms.Translate(m_localizationKey, current < max ? $"<color=#F8D58C>{current}</color>" : current, max));

    protected override void OnAwake() => m_progressText.Styles.Add(Style.Tag(new ColorModifier(), "color"));
}

/// <summary>Is there while something is left to dig in the player's language. Its dot tells of pickaxes that wait.</summary>
public sealed class WordsExcavationEventEnterButton : BaseEventEnterButtonWidget
{
    [Inject] WordsExcavationUiFlowController Flow { get; set; } = null!;
    [Inject] WordsExcavationProvider Provider { get; set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;

    protected override void SetEventStartedView(EventStorageData data)
    {
        base.SetEventStartedView(data);
        Node.ActiveSelf = Provider.GetTotalWordsCount() > 0 && !Provider.IsEventCompleted();
        m_notifyRoot.ActiveSelf = Provider.CurrencyCount > 0;
    }

    /// <summary>The digging would take the menu from under the popups.</summary>
    protected override void OnOpenEventPanel()
    {
        if (Popups.IsPopupShowing || GetEventData() is not { } data) return;
        if (data.IsEventExpired()) base.OnOpenEventPanel();
        else Flow.ShowEventPanel();
    }
}

sealed class WordsExcavationEnterButtonTemplate : Template<WordsExcavationEventEnterButton>
{
    protected override Node Build(WordsExcavationEventEnterButton widget) =>
        EventEnterButtonTemplates.Tile(widget, new WordsExcavationEventProgressWidget(), EventEnterButtonTemplates.Sign("pickaxe"));
}
