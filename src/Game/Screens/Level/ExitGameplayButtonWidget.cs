using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Exit;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>May want the place of the button that leads out of a level. The settings have another.</summary>
public interface IExitButtonRule
{
    bool HidesExitButton { get; }
}

/// <summary>The way from a level back to its menu.</summary>
public sealed class ExitGameplayButtonWidget : UIAnimatedButtonWidget
{
    /// <summary>Before it a lesson keeps nobody.</summary>
    const int FirstLevelWithTutorials = 4;

    /// <summary>Takes over its key when it isn't there.</summary>
    internal Button? m_standIn;

    [Inject] ILevelExitProcessor LevelExitProcessor { get; set; } = null!;
    [Inject] TutorialManager TutorialManager { get; set; } = null!;
    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;
    [Inject] IExitButtonRule[] Rules { get; set; } = [];

    bool CanExit => !TutorialManager.IsTutorialActive && !TutorialManager.HasTutorialsToShow || EndlessStorageModel.CurrentLevelNumber < FirstLevelWithTutorials;

    protected override void OnAwake()
    {
        if (!Array.Exists(Rules, rule => rule.HidesExitButton))
        {
            base.OnAwake();
            return;
        }
        Node.ActiveSelf = false;
        m_standIn?.Node.Add(new BackKey(m_standIn));
    }

    protected override void Button_OnClick()
    {
        if (!Interactable || !CanExit) return;
        base.Button_OnClick();
        LevelExitProcessor.ExitLevel(default).Forget();
    }
}
