using Zarnock.Engine.Composition;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Here a <see cref="SavedTutorialPanel"/> goes on after the game was closed.</summary>
public sealed class SaveStepTutorialStage : InstantTutorialStage
{
    internal int m_stepIndex;
    internal bool m_showKeyboard = true;
    /// <summary>Earlier steps whose work the following ones rely on. They do it again.</summary>
    internal List<TutorialStage> m_stagesToHandle = [];

    public int StepIndex => m_stepIndex;

    protected override void Apply()
    {
        Container.Resolve<TutorialStorageModel>().SaveTutorialStep(TutorialManager.CurrentTutorialID, m_stepIndex);
        if (m_showKeyboard) KeyboardController?.ShowWidgetImmediate();
        foreach (var stage in m_stagesToHandle) stage.Handle(Container, TutorialManager);
    }
}
