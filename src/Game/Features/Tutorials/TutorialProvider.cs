/*
 * Answers questions about tutorials by passing them to the endless mode's provider, in some cases
 * only if the present level is endless.
 */
using Zarnock.Game.Meta;

namespace Zarnock.Game.Features.Tutorials;

public sealed class TutorialProvider(LevelModeProvider levelModeProvider, EndlessTutorialProvider endlessTutorialProvider) : ITutorialProvider
{
    bool IsEndless => levelModeProvider.GetCurrentLevelMode() == ELevelMode.Endless;

    public bool IsTutorial() => endlessTutorialProvider.IsTutorial();
    public bool IsCurrentBundleTutorial() => IsEndless && endlessTutorialProvider.IsTutorial();
    public bool NeedToStartTutorial() => endlessTutorialProvider.NeedToStartTutorial;
    public bool IsTutorialCompleted() => !endlessTutorialProvider.IsTutorial();
    /// <summary>
    /// Outside endless mode the button is allowed without asking the endless provider.
    /// </summary>
    public bool CanShowInAppShowButton() => !IsEndless || endlessTutorialProvider.CanShowInAppShowButton();
    public bool CanShowHintButton() => !IsEndless || endlessTutorialProvider.CanShowHintButton();
    public bool SelectCellAtStart() => endlessTutorialProvider.SelectCellAtStart();
}
