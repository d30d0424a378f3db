using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>One step of a lesson. Its node is active while it is taken.</summary>
public abstract class TutorialStage : Component
{
    public event Action? EventOnStageCompleted;
    public event Action? EventForceExitTutorial;

    /// <summary>Begins the step. It ends by <see cref="Complete"/>, or ends the whole lesson by <see cref="ForceExitTutorial"/>.</summary>
    public abstract void Handle(Container container, TutorialManager tutorialManager);

    protected virtual void Complete() => EventOnStageCompleted?.Invoke();
    protected virtual void ForceExitTutorial() => EventForceExitTutorial?.Invoke();
}

/// <summary>Something that the player has to tap.</summary>
public interface IClickableTarget
{
    event Action EventTargetClicked;

    /// <summary>Puts it into the light and everything else into the dark.</summary>
    void Activate();
    void Deactivate();
}

/// <summary>Waits until the player taps a target.</summary>
public sealed class ClickTargetTutorialStage : TutorialStage
{
    internal string m_uniqueID = "";
    internal bool m_needFocus = true;

    IClickableTarget? m_clickableTarget;

    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        m_clickableTarget = tutorialManager.GetTutorialTarget(m_uniqueID)?.GetComponent<IClickableTarget>();
        if (m_clickableTarget is null)
        {
            // Nobody could ever tap it.
            ForceExitTutorial();
            return;
        }
        m_clickableTarget.EventTargetClicked += OnClicked;
        if (m_needFocus) m_clickableTarget.Activate();
    }

    void OnClicked()
    {
        if (m_needFocus) m_clickableTarget!.Deactivate();
        m_clickableTarget!.EventTargetClicked -= OnClicked;
        Complete();
    }
}
