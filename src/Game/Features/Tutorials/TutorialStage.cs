using System.Collections;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>
/// One step of a lesson. Its node is active while it is taken. There are more kinds than lessons need now: <c>Lessons</c> shows those that players meet.
/// </summary>
public abstract class TutorialStage : Component
{
    readonly Stack<Action> m_onLeave = [];

    public event Action? EventOnStageCompleted;
    public event Action? EventForceExitTutorial;

    /// <summary>Begins the step. It ends by <see cref="Complete"/>, or ends the whole lesson by <see cref="ForceExitTutorial"/>.</summary>
    public abstract void Handle(Container container, TutorialManager tutorialManager);

    /// <summary>Takes what it needs of the darkness, the hand and the speech bubble of its lesson, unless it was given its own.</summary>
    internal virtual void Wire(TutorialWidgets widgets) { }

    protected virtual void Complete()
    {
        Leave();
        EventOnStageCompleted?.Invoke();
    }

    protected virtual void ForceExitTutorial()
    {
        Leave();
        EventForceExitTutorial?.Invoke();
    }

    /// <summary>Runs once when the step ends, also when the lesson is taken away in the middle of it.</summary>
    protected void OnLeave(Action undo) => m_onLeave.Push(undo);

    /// <summary>Listens until the step ends.</summary>
    protected void Listen<T>(Container container, Action<T> listener) => OnLeave(container.Signals.Listen(listener).Dispose);

    /// <summary>Forgotten when the step ends sooner.</summary>
    protected void After(float seconds, Action action)
    {
        if (seconds <= 0) action();
        else Run(Steps());

        IEnumerator Steps()
        {
            yield return seconds;
            action();
        }
    }

    /// <summary>Looks for something in the scene until it is there: now, and then every so many seconds, or every frame.</summary>
    protected void WhenFound<T>(Action<T> action, float? interval = null) where T : class
    {
        if (Scene.FindFirst<T>() is { } found) action(found);
        else Run(Steps());

        IEnumerator Steps()
        {
            do yield return interval;
            while ((found = Scene.FindFirst<T>()!) is null);
            action(found);
        }
    }

    /// <summary>Lets a player without a mouse press what the hand points at.</summary>
    protected void PressByKeys(Button? button)
    {
        if (button is not null) Run(Steps());

        IEnumerator Steps()
        {
            while (true)
            {
                // Not in this frame: its key may have ended the step before.
                yield return null;
                if (TutorialKeys.WantsToFollowHand && button.IsWithinReach()) button.Click();
            }
        }
    }

    /// <summary>A step that is only repeated for a lesson that goes on has no active node, and waits for nothing.</summary>
    protected void Run(IEnumerator steps)
    {
        if (Node.ActiveInHierarchy) StartRoutine(steps);
    }

    protected override void OnDisabled() => Leave();

    void Leave()
    {
        while (m_onLeave.TryPop(out var undo)) undo();
    }
}
