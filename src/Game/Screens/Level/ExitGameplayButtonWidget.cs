using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Exit;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>The way from a level back to its menu.</summary>
public sealed class ExitGameplayButtonWidget : UIAnimatedButtonWidget
{
    /// <summary>From this level on, a lesson must be heard out before its level is left.</summary>
    const int FirstLevelWithTutorials = 4;

    [Inject] ILevelExitProcessor LevelExitProcessor { get; set; } = null!;
    [Inject] HintController HintController { get; set; } = null!;
    [Inject] TutorialManager TutorialManager { get; set; } = null!;
    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;
    [Inject] BaseEndgameController EndgameController { get; set; } = null!;

    bool CanExit => !TutorialManager.IsTutorialActive && !TutorialManager.HasTutorialsToShow || EndlessStorageModel.CurrentLevelNumber < FirstLevelWithTutorials;

    protected override void Button_OnClick()
    {
        // From a level that is won, the way leads through its result.
        if (!Interactable || !CanExit || EndgameController.IsSolved) return;
        base.Button_OnClick();
        // The letters that a hint has yet to reach are paid for, and may be the last ones.
        if (!HintController.FinishOpening()) LevelExitProcessor.ExitLevel(default).Forget();
    }
}
