using Zarnock.Engine.Composition;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Something that the player has to tap.</summary>
public interface IClickableTarget
{
    event Action EventTargetClicked;

    /// <summary>Puts it into the light and everything else into the dark.</summary>
    void Activate();
    void Deactivate();
}

/// <summary>Waits until the player taps a target of the present lesson, which lights itself.</summary>
public sealed class ClickTargetTutorialStage : TutorialStage
{
    internal string m_uniqueID = "";
    internal bool m_needFocus = true;

    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        if (tutorialManager.GetTutorialTarget(m_uniqueID)?.GetComponent<IClickableTarget>() is not { } target)
        {
            // Nobody could ever tap it.
            ForceExitTutorial();
            return;
        }
        target.EventTargetClicked += OnClicked;
        OnLeave(() => target.EventTargetClicked -= OnClicked);
        PressByKeys((target as UITutorialTarget)?.m_button);
        if (m_needFocus) target.Activate();

        void OnClicked()
        {
            if (m_needFocus) target.Deactivate();
            Complete();
        }
    }
}
