/*
 * Keeps at most one lesson running and lets others wait in a queue. A handler's start event leads
 * to ShowTutorial, which makes the lesson current and opens its panel. The panel reports back
 * through two callbacks, both ending in HideTutorial, which saves a finished lesson and then
 * starts the next one that may still begin. Targets are registered by lesson id and their own id,
 * so that steps can look them up. Initialize has to run before any occasion is noticed.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Gives lessons, one at a time. Those that are asked for meanwhile wait.</summary>
public sealed class TutorialManager(TutorialConfig config, UIManager uiManager, Container container, User user, SignalBus signalBus) : IInitializable
{
    /// <summary>By lesson and by their own ids. Of several the first counts, until it has gone.</summary>
    readonly Dictionary<string, Dictionary<string, List<TutorialTarget>>> m_tutorialTargets = [];

    readonly Queue<TutorialData> m_tutorialsQueue = [];
    Lesson? m_currentLesson;

    /// <summary>
    /// Raised however the lesson ended, also when it was left or its panel failed; PassedTutorials
    /// tells which were finished.
    /// </summary>
    public event Action? EventTutorialCompleted;

    /// <summary>Empty when none is given.</summary>
    public string CurrentTutorialID => m_currentLesson?.Tutorial.TutorialID ?? "";

    /// <summary>The step of the present lesson; its panel keeps it.</summary>
    public int StageId { get; set; }
    public bool IsTutorialActive => m_currentLesson is not null;
    public bool HasTutorialsToShow { get; private set; }

    /// <summary>Not when it is made: what conditions ask may itself need the manager.</summary>
    public void Initialize() => InitializeTutorials();

    public bool IsAnyTutorialReadyForStart() => config.Tutorials.Exists(tutorial => tutorial.TutorialHandler.IsCanStartTutorial());

    /// <summary>Ends the present lesson as if it had been finished, and forgets those that wait.</summary>
    public void HideCurrentTutorial()
    {
        // Emptied first, because HideTutorial would otherwise start the next one that waits.
        m_tutorialsQueue.Clear();
        if (m_currentLesson is { } lesson) HideTutorial(lesson, isCompleted: true);
    }

    /// <summary>Begins to look for occasions anew.</summary>
    public void ClearTutorials()
    {
        // DeInitialize drops the lambdas added by InitializeTutorials; without it each occasion
        // would call ShowTutorial twice.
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
        if (target.UniqueID == "")
        {
            Log.Warning($"TutorialTarget with empty UniqueID detected! Check object {target.Name}");
            return;
        }
        if (!targets.TryGetValue(target.UniqueID, out var same)) targets[target.UniqueID] = same = [];
        if (same.Count > 0) Log.Warning($"More than one TutorialTargets with the same UniqueID detected! Check object {target.Name}");
        same.Add(target);
    }

    /// <summary>
    /// Unknown ids are passed over. A list may become empty here and stays in the dictionary;
    /// GetTutorialTarget treats it like a missing one.
    /// </summary>
    public void RemoveTutorialTarget(TutorialTarget target) =>
        m_tutorialTargets.GetValueOrDefault(target.TutorialID)?.GetValueOrDefault(target.UniqueID)?.Remove(target);

    /// <summary>
    /// Between lessons the id is empty, under which nothing is registered, so this warns and gives
    /// null.
    /// </summary>
    public TutorialTarget? GetTutorialTarget(string uniqueId) => GetTutorialTarget(CurrentTutorialID, uniqueId);

    public TutorialTarget? GetTutorialTarget(string tutorialId, string uniqueId)
    {
        if (m_tutorialTargets.GetValueOrDefault(tutorialId) is not { } targets)
            Log.Warning($"There is no TutorialTargets for tutorial with id = {tutorialId}!");
        else if (targets.GetValueOrDefault(uniqueId) is [var target, ..]) return target;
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
        if (IsTutorialActive)
        {
            // A second request for the running lesson is dropped. Another lesson may be queued
            // more than once, as its conditions are asked again before it starts.
            if (CurrentTutorialID != tutorial.TutorialID) m_tutorialsQueue.Enqueue(tutorial);
            return;
        }
        if (tutorial.PanelGUID is not { } panelId)
        {
            Log.Error($"The tutorial \"{tutorial.TutorialID}\" has no panel.");
            return;
        }
        // A new object each time, set before the panel is opened, so callbacks can be told from
        // those of an earlier giving of the same tutorial.
        var lesson = new Lesson(tutorial, panelId);
        (m_currentLesson, HasTutorialsToShow, StageId) = (lesson, true, 0);
        uiManager.ShowPanel(panelId, showAction: OnShown).Completed += (_, isShown) =>
        {
            if (!isShown) HideTutorial(lesson, isCompleted: false);
        };
        signalBus.TryFire(new TutorialStartedSignal());

        void OnShown()
        {
            if (uiManager.TryGetPanel(panelId) is ITutorialPanel panel)
            {
                panel.StartTutorial(tutorial.TutorialID, () => HideTutorial(lesson, isCompleted: true), () => HideTutorial(lesson, isCompleted: false));
                signalBus.TryFire(new TutorialPanelShowedSignal());
                return;
            }
            // Otherwise everything that waits for the lesson would wait for ever.
            Log.Error($"The panel of the tutorial \"{tutorial.TutorialID}\" can't give it.");
            HideTutorial(lesson, isCompleted: false);
        }
    }

    void HideTutorial(Lesson lesson, bool isCompleted)
    {
        // Several paths can end one lesson: either callback, a panel that isn't shown, or
        // HideCurrentTutorial. The first one counts, and a late call can't end the lesson that
        // came after.
        if (m_currentLesson != lesson) return;
        (m_currentLesson, StageId) = (null, 0);
        uiManager.HidePanel(lesson.PanelId);
        if (isCompleted && !user.Data.PassedTutorials.Contains(lesson.Tutorial.TutorialID))
        {
            user.Data.PassedTutorials.Add(lesson.Tutorial.TutorialID);
            user.Save();
        }
        EventTutorialCompleted?.Invoke();
        signalBus.TryFire(new TutorialCompletedSignal());

        // A listener above may have begun a lesson already; then the queue waits. Otherwise
        // lessons whose conditions no longer hold are dropped: with B and C waiting and B no
        // longer fit, C starts and the all-completed signal isn't sent.
        while (!IsTutorialActive && m_tutorialsQueue.TryDequeue(out var next))
            if (next.TutorialHandler.IsCanStartTutorial()) ShowTutorial(next);
        if (IsTutorialActive) return;
        HasTutorialsToShow = false;
        signalBus.TryFire(new AllTutorialsCompletedSignal());
    }

    /// <summary>A tutorial that is given. When it is given again, that is another lesson.</summary>
    sealed class Lesson(TutorialData tutorial, string panelId)
    {
        public TutorialData Tutorial => tutorial;
        public string PanelId => panelId;
    }
}
