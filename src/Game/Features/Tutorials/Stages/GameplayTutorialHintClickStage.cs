using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Waits until the hints are pressed.</summary>
public sealed class GameplayTutorialHintClickStage : TutorialStage
{
    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        Listen<HintStatusChangedSignal>(container, _ => Complete());
        PressByKeys(Scene.FindFirst<BaseHintBehaviour>()?.m_openButton.m_targetButton);
    }
}
