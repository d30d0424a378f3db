/*
 * Shows a pointing hand on the deck after a spell without activity, and reports the start and
 * completion of this step to analytics. Present subscribes to the deck, the field, level signals
 * and panels, and nearly all of them lead to Restart, which clears the hand and begins the wait
 * anew. A tap on the deck or a completed level ends it through Complete, which reports; leaving
 * the level or destruction ends it through Dispose alone, without a report.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Points at the deck whenever the player has done nothing for a while, until it is tapped or the level ends.</summary>
public sealed class SolitaireStackTutorialPresenter : Component
{
    [Wired] internal TutorialHandController m_handWidget = null!;
    internal float m_showHandDelay = 7;
    internal int m_analyticsStepNumber = 80;
    internal string m_analyticsStepName = "first_fill_hand";

    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly SolitaireDeckController m_deckController = null!;
    [Inject] readonly BaseFieldController m_fieldController = null!;
    [Inject] readonly IAnalytics m_analytics = null!;
    [Inject] readonly UIManager m_uiManager = null!;

    readonly List<AbstractUiPanel> m_activePanels = [];
    CompositeDisposable? m_lifeTimeDisposables;
    (string Type, string Details) m_lesson;
    Tween? m_delay;

    public void Present()
    {
        // The field is not set back to null by Dispose, so an instance presents once and later
        // calls do nothing.
        if (m_lifeTimeDisposables is not null) return;
        // Read once, so that the start and the completion carry the same type and details even if
        // the provider has moved on by then.
        m_lesson = (TutorialAnalyticsParametersProvider.TutorialType, TutorialAnalyticsParametersProvider.TutorialDetails);
        Report(TutorialStepEventAnalytics.StartStepEvent);
        m_lifeTimeDisposables =
        [
            m_deckController.m_stackView.EventStackClicked.Subscribe(_ => Complete()),
            m_deckController.EventDeckChanged.Subscribe(_ => Restart()),
            m_fieldController.EventCellSelected.Subscribe(_ => Restart()),
            m_signalBus.Listen<HintStatusChangedSignal>(hint => Restart(isWaiting: !hint.IsActive)),
            m_signalBus.Listen<LevelFailedSignal>(_ => Restart(isWaiting: false)),
            m_signalBus.Listen<LevelReviveSignal>(_ => Restart()),
            m_signalBus.Listen<LevelCompletedSignal>(_ => Complete()),
            m_signalBus.Listen<LevelExitSignal>(_ => Dispose()),
        ];
        m_uiManager.EventPanelShow += OnPanelShown;
        m_uiManager.EventPanelHide += OnPanelHidden;
        Restart();
    }

    protected override void OnDestroyed() => Dispose();

    void Complete()
    {
        Dispose();
        Report(TutorialStepEventAnalytics.CompleteStepEvent);
    }

    void Dispose()
    {
        // Passes only while the subscriptions are live. Before Present, or on a second call, there
        // is nothing to undo.
        if (m_lifeTimeDisposables is not { IsDisposed: false }) return;
        m_lifeTimeDisposables.Dispose();
        m_uiManager.EventPanelShow -= OnPanelShown;
        m_uiManager.EventPanelHide -= OnPanelHidden;
        // Comes last and starts no new wait, so neither timer nor hand outlives the subscriptions.
        Restart(isWaiting: false);
    }

    /// <summary>
    /// Without isWaiting the hand stays away until a later event restarts the wait. An open panel
    /// holds it back too: a cell selected under one panel starts no timer, but hiding that panel
    /// brings the count to 0 and the delay of 7 begins in full.
    /// </summary>
    void Restart(bool isWaiting = true)
    {
        m_delay?.Kill();
        // OnDestroyed also gets here through Dispose, when the widget may already be gone.
        if (m_handWidget.Target is not null && !m_handWidget.IsDestroyed) m_handWidget.Withdraw();
        if (isWaiting && m_activePanels.Count == 0) m_delay = Tween.After(m_showHandDelay, () => m_handWidget.PointAt(m_deckController.m_stackView.ContentRoot));
    }

    void OnPanelShown(AbstractUiPanel panel)
    {
        m_activePanels.Add(panel);
        Restart();
    }

    void OnPanelHidden(AbstractUiPanel panel)
    {
        m_activePanels.Remove(panel);
        Restart();
    }

    void Report(string eventName) => m_analytics.CustomEvent(eventName, new()
    {
        ["step_number"] = m_analyticsStepNumber, ["step_name"] = m_analyticsStepName, ["type"] = m_lesson.Type, ["details"] = m_lesson.Details,
    });
}
