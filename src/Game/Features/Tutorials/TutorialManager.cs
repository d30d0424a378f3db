using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Gives lessons, one at a time. Those that are asked for meanwhile wait.</summary>
public sealed class TutorialManager(TutorialConfig config, UIManager uiManager, Container container, User user, SignalBus signalBus) : IInitializable
{
    readonly Dictionary<string, Dictionary<string, TutorialTarget>> m_tutorialTargets = [];
    readonly Queue<TutorialData> m_tutorialsQueue = [];
    TutorialData? m_currentTutorial;

    public event Action? EventTutorialCompleted;

    /// <summary>Empty when none is given.</summary>
    public string CurrentTutorialID => m_currentTutorial?.TutorialID ?? "";

    /// <summary>The step of the present lesson; its panel keeps it.</summary>
    public int StageId { get; set; }
    public bool IsTutorialActive => m_currentTutorial is not null;
    public bool HasTutorialsToShow { get; private set; }

    /// <summary>Not when it is made: what conditions ask may itself need the manager.</summary>
    public void Initialize() => InitializeTutorials();

    public bool IsAnyTutorialReadyForStart() => config.Tutorials.Exists(tutorial => tutorial.TutorialHandler.IsCanStartTutorial());

    /// <summary>Ends the present lesson as if it had been finished, and forgets those that wait.</summary>
    public void HideCurrentTutorial()
    {
        m_tutorialsQueue.Clear();
        if (m_currentTutorial is { } current) HideTutorial(current, isCompleted: true);
    }

    /// <summary>Begins to look for occasions anew.</summary>
    public void ClearTutorials()
    {
        foreach (var tutorial in config.Tutorials) tutorial.TutorialHandler.DeInitialize();
        InitializeTutorials();
    }

    public void AddTutorialTarget(TutorialTarget target)
    {
        if (target.TutorialID == "")
        {
            Log.Warning($"TutorialTarget with empty TutorialID detected! Check object {target.Name}");
            return;
        }
        if (!m_tutorialTargets.TryGetValue(target.TutorialID, out var targets)) m_tutorialTargets[target.TutorialID] = targets = [];
        if (target.UniqueID == "") Log.Warning($"TutorialTarget with empty UniqueID detected! Check object {target.Name}");
        else if (!targets.TryAdd(target.UniqueID, target)) Log.Warning($"More than one TutorialTargets with the same UniqueID detected! Check object {target.Name}");
    }

    public void RemoveTutorialTarget(TutorialTarget target)
    {
        if (m_tutorialTargets.GetValueOrDefault(target.TutorialID) is { } targets && targets.GetValueOrDefault(target.UniqueID) == target) targets.Remove(target.UniqueID);
    }

    public TutorialTarget? GetTutorialTarget(string uniqueId) => GetTutorialTarget(CurrentTutorialID, uniqueId);

    public TutorialTarget? GetTutorialTarget(string tutorialId, string uniqueId)
    {
        if (m_tutorialTargets.GetValueOrDefault(tutorialId) is not { } targets)
            Log.Warning($"There is no TutorialTargets for tutorial with id = {tutorialId}!");
        else if (targets.TryGetValue(uniqueId, out var target)) return target;
        else Log.Warning($"There is no TutorialTargets for tutorial with id = {tutorialId} with uniqueID = {uniqueId}!");
        return null;
    }

    void InitializeTutorials()
    {
        foreach (var tutorial in config.Tutorials)
        {
            tutorial.TutorialHandler.EventTutorialStart += () => ShowTutorial(tutorial);
            tutorial.TutorialHandler.Initialize(container);
        }
    }

    void ShowTutorial(TutorialData tutorial)
    {
        if (m_currentTutorial is { } current)
        {
            if (current.TutorialID != tutorial.TutorialID) m_tutorialsQueue.Enqueue(tutorial);
            return;
        }
        if (tutorial.PanelGUID is not { } panelId)
        {
            Log.Error($"The tutorial \"{tutorial.TutorialID}\" has no panel.");
            return;
        }
        (m_currentTutorial, HasTutorialsToShow, StageId) = (tutorial, true, 0);
        uiManager.ShowPanel(panelId, showAction: OnShown).Completed += (_, isShown) =>
        {
            if (!isShown) HideTutorial(tutorial, isCompleted: false);
        };
        signalBus.TryFire(new TutorialStartedSignal());

        void OnShown()
        {
            if (uiManager.TryGetPanel(panelId) is ITutorialPanel panel)
            {
                panel.StartTutorial(tutorial.TutorialID, () => HideTutorial(tutorial, isCompleted: true), () => HideTutorial(tutorial, isCompleted: false));
                signalBus.TryFire(new TutorialPanelShowedSignal());
                return;
            }
            // Otherwise everything that waits for the lesson would wait for ever.
            Log.Error($"The panel of the tutorial \"{tutorial.TutorialID}\" can't give it.");
            HideTutorial(tutorial, isCompleted: false);
        }
    }

    void HideTutorial(TutorialData tutorial, bool isCompleted)
    {
        if (m_currentTutorial != tutorial) return;
        (m_currentTutorial, StageId) = (null, 0);
        uiManager.HidePanel(tutorial.PanelGUID!);
        if (isCompleted && !user.Data.PassedTutorials.Contains(tutorial.TutorialID))
        {
            user.Data.PassedTutorials.Add(tutorial.TutorialID);
            user.Save();
        }
        EventTutorialCompleted?.Invoke();
        signalBus.TryFire(new TutorialCompletedSignal());

        while (!IsTutorialActive && m_tutorialsQueue.TryDequeue(out var next))
            if (next.TutorialHandler.IsCanStartTutorial()) ShowTutorial(next);
        if (IsTutorialActive) return;
        HasTutorialsToShow = false;
        signalBus.TryFire(new AllTutorialsCompletedSignal());
    }
}
