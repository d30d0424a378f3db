/*
 * Resumes a lesson at the stage that matches the step in storage, marks tutorial progress as
 * running when the lesson starts, and sends signals that switch the settings button off during it
 * and on after it.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A lesson that goes on at its last saved step when the game was closed in the middle of it.</summary>
public class SavedTutorialPanel : TutorialPanel
{
    internal bool m_disableSettingsButton;

    [Inject] readonly TutorialStorageModel m_tutorialStorageModel = null!;
    [Inject] readonly TutorialProgressProvider m_tutorialProgressProvider = null!;

    protected override void InitializeStartStage()
    {
        var step = m_tutorialStorageModel.GetSavedTutorialStep(TutorialID);
        // FindIndex gives -1 when no stage carries the saved step. Math.Max turns that into 0, so
        // the lesson starts from its first stage.
        var index = m_stages.FindIndex(stage => stage is SaveStepTutorialStage save && save.StepIndex == step);
        TutorialManager.StageId = CurrentStageIndex = Math.Max(index, 0);
    }

    protected override void PrepareStartTutorial()
    {
        base.PrepareStartTutorial();
        m_tutorialProgressProvider.TutorialIsProgress.Value = true;
        if (m_disableSettingsButton) SignalBus.TryFire(new SettingsButtonEnabledStatusSignal(IsEnabled: false));
    }

    protected override void OnTutorialEnded()
    {
        base.OnTutorialEnded();
        // Sent whatever m_disableSettingsButton says, so the end of a lesson enables the button
        // even if its start left it alone.
        SignalBus.TryFire(new SettingsButtonEnabledStatusSignal(IsEnabled: true));
    }
}
