using Zarnock.Engine.Composition;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The player has come through the guided start, and has a hint to try.</summary>
public sealed class GameplayTutorialHintsCondition : TutorialCondition
{
    [Inject] readonly GameplayTutorialConfig m_config = null!;
    [Inject] readonly HintStorageModel m_hintStorageModel = null!;
    [Inject] readonly GameplayTutorialDataModel m_dataModel = null!;
    [Inject] readonly ITutorialProvider m_tutorialProvider = null!;

    // Where the lamp is hidden, the lesson would wait for ever.
    public override bool IsConditionHandled =>
        m_config.RemoteData.IsEnabled && m_hintStorageModel.Data.HintCount > 0 && m_dataModel.Data.IsTutorialFinishShown && !m_tutorialProvider.NeedToStartTutorial();
}
