/*
 * Runs the steps of a lesson in list order, one active at a time. StartTutorial picks the first
 * step, and StartStage switches it on, listens to it and hands it control. Its completion event
 * leads to the next step, or after the last one to the completed callback. End, guarded by
 * m_isRunning, cleans up once, whether the lesson is finished, left or hidden. Derived panels
 * change the beginning and the end through the virtual methods.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>
/// TutorialManager ends the lesson as left if the shown panel doesn't implement this.
/// </summary>
public interface ITutorialPanel
{
    /// <param name="onTutorialLeft">The lesson ended before its last step.</param>
    void StartTutorial(string tutorialId, Action onTutorialCompleted, Action onTutorialLeft);
}

/// <summary>Gives a lesson step by step.</summary>
public class TutorialPanel : UIPanel, ITutorialPanel, IExplanation
{
    [Wired] internal List<TutorialStage> m_stages = [];
    internal TutorialEvent? m_tutorialEvent;

    /// <summary>Seconds before each step but the first.</summary>
    internal float m_delayBeforeNextStage;
    internal string m_analyticsType = "", m_analyticsDetails = "";

    [Inject] readonly TutorialTargetView m_tutorialTargetView = null!;
    [Inject] readonly Container m_container = null!;

    TutorialStage? m_currentStage;
    Action? m_onTutorialCompleted, m_onTutorialLeft;
    bool m_isRunning;

    protected int CurrentStageIndex { get; set; }
    protected string TutorialID { get; private set; } = "";

    [Inject] protected TutorialManager TutorialManager { get; private set; } = null!;

    public virtual void StartTutorial(string tutorialId, Action onTutorialCompleted, Action onTutorialLeft)
    {
        (TutorialAnalyticsParametersProvider.TutorialType, TutorialAnalyticsParametersProvider.TutorialDetails) = (m_analyticsType, m_analyticsDetails);
        (TutorialID, m_onTutorialCompleted, m_onTutorialLeft) = (tutorialId, onTutorialCompleted, onTutorialLeft);
        m_isRunning = true;
        ArrivalGuard.PutOver(Node);
        PrepareStartTutorial();
        InitializeStartStage();
        StartStage();
    }

    /// <summary>Takes all steps below the panel, in the order of their nodes.</summary>
    public void CollectStages() => m_stages = Node.FindAllBelow<TutorialStage>(inactive: true);

    /// <summary>A lesson that is taken away in the middle gives back what it holds, too.</summary>
    public override void HidePanel(bool hideInstant)
    {
        // Calls neither callback: whoever hides the panel in mid-lesson has to settle the lesson
        // itself, as TutorialManager does.
        End();
        base.HidePanel(hideInstant);
    }

    protected override void OnAwake()
    {
        if (m_tutorialEvent is not null) m_container.Inject(m_tutorialEvent);
        foreach (var stage in m_stages) stage.Node.ActiveSelf = false;
    }

    protected virtual void PrepareStartTutorial() { }

    /// <summary>Chooses the step to begin with.</summary>
    protected virtual void InitializeStartStage() => TutorialManager.StageId = CurrentStageIndex = 0;

    protected virtual void OnTutorialEnded()
    {
        (TutorialAnalyticsParametersProvider.TutorialType, TutorialAnalyticsParametersProvider.TutorialDetails) = ("", "");
        TutorialManager.StageId = 0;
        m_tutorialTargetView.HideTutorial();
    }

    /// <summary>Ends the lesson before its last step. It may come again.</summary>
    protected void LeaveTutorial()
    {
        if (End()) m_onTutorialLeft?.Invoke();
    }

    void StartStage()
    {
        // The index must lie within the list, so a lesson needs at least one step, and an override
        // of InitializeStartStage has to choose an existing one.
        m_currentStage = m_stages[CurrentStageIndex];
        m_currentStage.Node.ActiveSelf = true;
        m_currentStage.EventOnStageCompleted += OnStageCompleted;
        m_currentStage.EventForceExitTutorial += LeaveTutorial;
        // Comes last, since a step may complete inside Handle and must be heard then.
        m_currentStage.Handle(m_container, TutorialManager);
    }

    void OnStageCompleted()
    {
        LeaveStage();
        // With three steps the index runs 0, 1, 2 and the lesson ends at 3; OnTutorialEnded then
        // sets StageId back to 0.
        TutorialManager.StageId = ++CurrentStageIndex;
        if (CurrentStageIndex < m_stages.Count)
        {
            if (m_delayBeforeNextStage > 0) StartLater().Forget();
            else StartStage();
            return;
        }
        // Before the event and the callback, so that hiding the panel in answer finds nothing left
        // to end.
        End();
        m_tutorialEvent?.SendEvent();
        m_onTutorialCompleted?.Invoke();
    }

    async Task StartLater()
    {
        await Wait.Seconds(m_delayBeforeNextStage);
        if (m_isRunning && !IsDestroyed) StartStage();
    }

    /// <returns>False when it was over already.</returns>
    bool End()
    {
        if (!m_isRunning) return false;
        m_isRunning = false;
        LeaveStage();
        OnTutorialEnded();
        return true;
    }

    void LeaveStage()
    {
        if (m_currentStage is not { } stage) return;
        // Let go of before the node goes off, so that switching it off can't complete the step
        // once more.
        m_currentStage = null;
        stage.EventOnStageCompleted -= OnStageCompleted;
        stage.EventForceExitTutorial -= LeaveTutorial;
        stage.Node.ActiveSelf = false;
    }
}
