using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

public interface ITutorialPanel
{
    /// <param name="onTutorialLeft">The lesson ended before its last step.</param>
    void StartTutorial(string tutorialId, Action onTutorialCompleted, Action onTutorialLeft);
}

/// <summary>Gives a lesson step by step.</summary>
public class TutorialPanel : UIPanel, ITutorialPanel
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

    protected int CurrentStageIndex { get; set; }
    protected string TutorialID { get; private set; } = "";

    [Inject] protected TutorialManager TutorialManager { get; private set; } = null!;

    public virtual void StartTutorial(string tutorialId, Action onTutorialCompleted, Action onTutorialLeft)
    {
        (TutorialAnalyticsParametersProvider.TutorialType, TutorialAnalyticsParametersProvider.TutorialDetails) = (m_analyticsType, m_analyticsDetails);
        (TutorialID, m_onTutorialCompleted, m_onTutorialLeft) = (tutorialId, onTutorialCompleted, onTutorialLeft);
        PrepareStartTutorial();
        InitializeStartStage();
        StartStage();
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

    void StartStage()
    {
        m_currentStage = m_stages[CurrentStageIndex];
        m_currentStage.Node.ActiveSelf = true;
        m_currentStage.EventOnStageCompleted += OnStageCompleted;
        m_currentStage.EventForceExitTutorial += OnForceExit;
        m_currentStage.Handle(m_container, TutorialManager);
    }

    void OnStageCompleted()
    {
        LeaveStage().Node.ActiveSelf = false;
        TutorialManager.StageId = ++CurrentStageIndex;
        if (CurrentStageIndex < m_stages.Count)
        {
            if (m_delayBeforeNextStage > 0) StartLater().Forget();
            else StartStage();
            return;
        }
        OnTutorialEnded();
        m_tutorialEvent?.SendEvent();
        m_onTutorialCompleted?.Invoke();
    }

    async Task StartLater()
    {
        await Wait.Seconds(m_delayBeforeNextStage);
        if (!IsDestroyed) StartStage();
    }

    void OnForceExit()
    {
        LeaveStage();
        OnTutorialEnded();
        m_onTutorialLeft?.Invoke();
    }

    TutorialStage LeaveStage()
    {
        m_currentStage!.EventOnStageCompleted -= OnStageCompleted;
        m_currentStage.EventForceExitTutorial -= OnForceExit;
        return m_currentStage;
    }
}
