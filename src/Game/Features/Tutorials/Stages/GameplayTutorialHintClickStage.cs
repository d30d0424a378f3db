using System.Collections;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Waits until the hints are pressed, or declined by Escape: they are no part of the level.</summary>
public sealed class GameplayTutorialHintClickStage : TutorialStage
{
    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        Listen<HintStatusChangedSignal>(container, _ => Complete());
        PressByKeys(Scene.FindFirst<BaseHintBehaviour>()?.m_openButton.m_targetButton);
        Run(Decline());
    }

    IEnumerator Decline()
    {
        do yield return null;
        while (!InputState.Current.CancelWentDown);
        // The same stroke would also leave the level, as soon as nothing covers it.
        yield return null;
        Complete();
    }
}
