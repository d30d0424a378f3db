/*
 * Joins a tracker that tells when to look with conditions that tell whether to start: each tracked
 * event makes it ask the conditions and, if they all agree, raise EventTutorialStart.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Starts a lesson when something happens and all conditions hold.</summary>
public sealed class TutorialHandler(TutorialEventTracker tracker, params TutorialCondition[] conditions)
{
    public event Action? EventTutorialStart;

    public void Initialize(Container container)
    {
        container.Inject(tracker);
        foreach (var condition in conditions) container.Inject(condition);
        // Heard before the tracker is initialized, so an event raised during that isn't lost.
        tracker.EventTutorialTracked += OnTutorialEventTracked;
        tracker.Initialize();
    }

    public void DeInitialize()
    {
        // Drops every listener at once; TutorialManager listens with lambdas it doesn't keep, so
        // it can't take them off itself.
        EventTutorialStart = null;
        tracker.EventTutorialTracked -= OnTutorialEventTracked;
        tracker.DeInitialize();
    }

    /// <summary>
    /// True also when there are no conditions.
    /// </summary>
    public bool IsCanStartTutorial() => Array.TrueForAll(conditions, condition => condition.IsConditionHandled);

    void OnTutorialEventTracked()
    {
        if (IsCanStartTutorial()) EventTutorialStart?.Invoke();
    }
}
