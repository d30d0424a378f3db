using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A step about something on the screen that has a <see cref="TutorialTarget"/>. Where that is missing, the lesson ends, and may come again.</summary>
public abstract class TargetTutorialStage : TutorialStage
{
    internal string tutorialId = "tutorial_lvl1", elementId = "element_switch";

    /// <summary>A step that only takes something back needs none.</summary>
    protected virtual bool NeedsTarget => true;

    public sealed override void Handle(Container container, TutorialManager tutorialManager)
    {
        var target = tutorialManager.GetTutorialTarget(tutorialId, elementId)?.Node;
        if (target is not null) Begin(target);
        else if (NeedsTarget) ForceExitTutorial();
        else BeginWithoutTarget();
    }

    protected abstract void Begin(Node target);

    protected virtual void BeginWithoutTarget() => Complete();
}
