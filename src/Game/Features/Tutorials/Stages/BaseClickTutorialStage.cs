/*
 * Completes the stage on the target's own click event, and leaves the lesson when the target has
 * no clickable component.
 */
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Waits until a target is pressed.</summary>
public abstract class BaseClickTutorialStage : TargetTutorialStage
{
    protected override void Begin(Node target)
    {
        if (target.GetComponent<IClickableTarget>() is not { } clickable)
        {
            // Nobody could ever tap it.
            ForceExitTutorial();
            return;
        }
        clickable.EventTargetClicked += Complete;
        // Without this, a later press of the same target would call Complete for a stage already
        // left.
        OnLeave(() => clickable.EventTargetClicked -= Complete);
        PressByKeys((clickable as UITutorialTarget)?.m_button);
    }
}

public sealed class CustomClickTargetTutorialStage : BaseClickTutorialStage
{
    public CustomClickTargetTutorialStage() => tutorialId = "tutorial_common";
}
